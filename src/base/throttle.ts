interface ThrottleOptions {
  /** Milliseconds between two runs. */
  wait: number;
  /** Run at the first call of a window too, not only at its end. */
  leading?: boolean;
}

export function throttle<T>(run: () => T, { wait, leading = false }: ThrottleOptions) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isPending = false;

  function throttled(): T | undefined {
    if (wait === 0) return run();
    if (timer !== undefined) {
      isPending = true;
      return undefined;
    }
    isPending = !leading;
    timer = setTimeout(() => {
      timer = undefined;
      if (!isPending) return;
      if (leading) throttled();
      else run();
    }, wait);
    if (leading) run();
    return undefined;
  }

  function cancel() {
    clearTimeout(timer);
    timer = undefined;
    isPending = false;
  }

  /** Runs at once what waits for the end of its window. */
  function flush() {
    const wasPending = isPending;
    cancel();
    if (wasPending) run();
  }

  return Object.assign(throttled, { cancel, flush });
}
