/**
 * Turns pushed items into an iteration that ends when the signal aborts. `listen` starts the pushing and
 * hands back what stops it.
 */
export async function* eventQueue<T>(
  signal: AbortSignal,
  listen: (push: (item: T) => void) => () => void,
): AsyncGenerator<T> {
  let waiting: T[] = [];
  let wake = () => {};
  const wakeUp = () => wake();
  signal.addEventListener('abort', wakeUp);
  const stop = listen((item) => {
    waiting.push(item);
    wake();
  });
  try {
    while (!signal.aborted) {
      const batch = waiting;
      waiting = [];
      yield* batch;
      if (waiting.length === 0 && !signal.aborted) await new Promise<void>((resolve) => (wake = resolve));
    }
  } finally {
    signal.removeEventListener('abort', wakeUp);
    stop();
  }
}
