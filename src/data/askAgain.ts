import type { Disposer } from '#/base/Disposers';
import { isAppConnectedState } from '#/device/appStatus';
import type { Tolva } from '#/state';

const FIRST_PAUSE_MS = 3000;
const PAUSE_GROWTH = 1.6;
const LONGEST_PAUSE_MS = 60_000;

/** Chance shortens it by up to half, so that phones that lost a server together don't return together. */
function pauseAfter(failures: number): number {
  const longest = Math.min(FIRST_PAUSE_MS * PAUSE_GROWTH ** (failures - 1), LONGEST_PAUSE_MS);
  return longest * (1 - Math.random() / 2);
}

/**
 * What failed is asked for again: soon, then after growing pauses, and at once when the app or the network returns.
 * Stores of fragments do so by themselves; whoever else waits for a server counts the failures in a row and calls this.
 * `hasReturned` tells that what follows is a new beginning.
 */
export function askAgain(tolva: Tolva, failures: number, ask: (hasReturned: boolean) => void): Disposer {
  const run = (hasReturned: boolean) => {
    stop();
    ask(hasReturned);
  };
  const timer = setTimeout(() => run(false), pauseAfter(failures));
  const unsubscribe = tolva.subscribeToUpdates(isAppConnectedState, (isConnected) => {
    if (isConnected) run(true);
  });
  const stop = () => {
    clearTimeout(timer);
    unsubscribe();
  };
  return stop;
}

/**
 * Repeats the attempt, which tells whether it succeeded, in the same way for as long as it is wanted. The pauses of an
 * urgent one don't grow.
 */
export async function keepTrying(
  tolva: Tolva,
  isWanted: () => boolean,
  attempt: () => Promise<boolean>,
  isUrgent = false,
): Promise<void> {
  for (let failures = 1; isWanted() && !(await attempt()); failures += 1) {
    const hasReturned = await new Promise<boolean>((resolve) => askAgain(tolva, failures, resolve));
    if (hasReturned || isUrgent) failures = 0;
  }
}
