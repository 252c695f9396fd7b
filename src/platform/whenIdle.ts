/** Keeps something from happening that has not happened yet. */
type Cancel = () => void;

/** After which the first screen usually has its data. */
const FIRST_SCREEN_MS = 1000;
/** A busy app has to find the time as well. */
const LONGEST_WAIT_MS = 1000;

const idle = (act: () => void): Cancel => {
  if (typeof requestIdleCallback === 'undefined') {
    const timer = setTimeout(act, 0);
    return () => clearTimeout(timer);
  }
  const request = requestIdleCallback(act, { timeout: LONGEST_WAIT_MS });
  return () => cancelIdleCallback(request);
};

/** Does what no first screen needs, when that has had its time and the app has nothing better to do. */
export function whenIdle(act: () => void): Cancel {
  let cancel: Cancel;
  const timer = setTimeout(() => (cancel = idle(act)), FIRST_SCREEN_MS);
  cancel = () => clearTimeout(timer);
  return () => cancel();
}

/** Does one thing after the other, so that a tap comes in between. */
export function eachWhenIdle(acts: Iterable<() => Promise<unknown>>): Cancel {
  const rest = [...acts];
  const next = () => {
    const act = rest.shift();
    if (act) void act().finally(() => (cancel = idle(next)));
  };
  let cancel = whenIdle(next);
  return () => {
    rest.length = 0;
    cancel();
  };
}
