import type { Disposer } from '#/base/Disposers';
import type { Tolva } from '#/state';
import { appStateStatus } from './appStatus';

const STEP_MS = 1000;

/** Calls back once the app has been in front for so long in all, unless the returned function is called before. */
export function startForegroundTimeout(tolva: Tolva, ms: number, callback: () => void): Disposer {
  let rest = ms;
  const timer = setInterval(() => {
    if (tolva.getUntracked(appStateStatus) !== 'active') return;
    rest -= STEP_MS;
    if (rest > 0) return;
    clearInterval(timer);
    callback();
  }, STEP_MS);
  return () => clearInterval(timer);
}

/** How long a sign-in may take, without the time that the person spends on a page in front of the app. */
export const LONGEST_SIGN_IN_MS = 30_000;
