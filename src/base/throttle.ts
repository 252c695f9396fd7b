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

  return Object.assign(throttled, {
    cancel() {
      clearTimeout(timer);
      timer = undefined;
      isPending = false;
    },
  });
}
