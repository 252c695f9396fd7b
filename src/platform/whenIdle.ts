/** Keeps from happening what has not happened yet, and undoes what has, where that is possible. */
type Cancel = () => void;

/** After which the first screen usually has its data. */
const FIRST_SCREEN_MS = 1000;
/** A busy app has to find the time as well. */
const LONGEST_WAIT_MS = 3000;

const requestIdle = (act: () => void): Cancel => {
  if (typeof requestIdleCallback === 'undefined') {
    const timer = setTimeout(act, 0);
    return () => clearTimeout(timer);
  }
  const request = requestIdleCallback(act, { timeout: LONGEST_WAIT_MS });
  return () => cancelIdleCallback(request);
};

/** Does what no first screen needs, when that has had its time and the app has nothing better to do. */
export function whenIdle(act: () => Cancel | void, delayMs = FIRST_SCREEN_MS): Cancel {
  let cancel: Cancel | void;
  const timer = setTimeout(() => {
    cancel = requestIdle(() => (cancel = act()));
  }, delayMs);
  cancel = () => clearTimeout(timer);
  return () => cancel?.();
}

/** Does one thing after the other, so that a tap comes in between. */
export function eachWhenIdle(acts: Iterator<() => unknown, void>): Cancel {
  let isWanted = true;
  const next = async () => {
    const step = acts.next();
    if (step.done) return;
    await step.value();
    if (!isWanted) return;
    cancel = requestIdle(() => void next());
  };
  let cancel = whenIdle(() => void next());
  return () => {
    isWanted = false;
    cancel();
  };
}
