/*
 * Watches the user's own presence in an autorun and sends what has changed through the
 * PresenceSession binding, at a limited rate. A failed call clears the cached state and asks for
 * another attempt, which reports the atom as changed and so wakes the autorun again.
 */
import { createAtom } from 'mobx';
import { Disposable } from '#/base/Disposable';
import type { Disposer } from '#/base/Disposers';
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { askAgain } from '#/data/askAgain';
import type { Tolva } from '#/state';
import {
  getPresenceUpdatedState,
  hasPresenceUpdateChanged,
  type PartialPresenceUpdate,
  presenceStateCacheState,
} from './ownPresence';
import { presenceSessionInitializedState } from './presenceSession';
import { RateLimiter } from './RateLimiter';

/** Tells the presence service whatever changes about the user, and everything again when that fails. */
export function sendPresenceChanges(tolva: Tolva): Disposer {
  const limiter = new RateLimiter({ maxRequests: 20, milliseconds: 60_000 });
  // Holds both the autorun and the wait for another attempt, so one dispose ends them together.
  const sending = new Disposable();
  const nextAttempt = createAtom('PresenceUpdate');
  let failures = 0;

  const send = async (presenceUpdate: PartialPresenceUpdate) => {
    const { PresenceSession } = tolva.getUntracked(tovakBindingsState);
    try {
      await PresenceSession.partialUpdatePresence({ presenceUpdate });
      failures = 0;
    } catch (error) {
      LOG_ERROR_INTERNAL('partialUpdatePresenceError', error);
      tolva.getUntracked(presenceStateCacheState).clearCachedState();
      failures += 1;
      sending.addDisposer(
        askAgain(tolva, failures, (hasReturned) => {
          if (hasReturned) failures = 0;
          nextAttempt.reportChanged();
        }),
      );
    }
  };

  sending.addDisposer(
    tolva.autorun(
      ({ get }) => {
        // Observed ahead of the early return, so that a run which stops at the gate still depends
        // on the atom.
        nextAttempt.reportObserved();
        if (!get(presenceSessionInitializedState)) return;
        // Read only once the limiter has let the run go, so the update reflects that moment and
        // not the one of the change.
        const update = getPresenceUpdatedState(tolva);
        if (hasPresenceUpdateChanged(update)) void send(update);
      },
      { scheduler: (run) => void limiter.check().then(run) },
    ),
  );
  return sending.dispose;
}
