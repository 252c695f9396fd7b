import { observable } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import { TimeoutHandler } from '#/base/TimeoutHandler';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import type { Tolva } from '#/state';
import { getPresenceUpdatedState, hasPresenceUpdateChanged, presenceStateCacheState } from './ownPresence';
import { getRetryDelayMs, presenceSessionInitializedState } from './presenceSession';
import { RateLimiter } from './RateLimiter';

/** Tells the presence service whatever changes about the user, and everything again when that fails. */
export function sendPresenceChanges(tolva: Tolva): Disposer {
  const limiter = new RateLimiter({ maxRequests: 20, milliseconds: 60_000 });
  const timers = new TimeoutHandler();
  const attempt = observable.box(1);

  const send = async (presenceUpdate: ReturnType<typeof getPresenceUpdatedState>, count: number) => {
    try {
      await tolva.getUntracked(tovakBindingsState).PresenceSession.partialUpdatePresence({ presenceUpdate });
      attempt.set(1);
    } catch (error) {
      LOG_ERROR_INTERNAL('partialUpdatePresenceError', error);
      tolva.getUntracked(presenceStateCacheState).clearCachedState();
      timers.timeout('retry', () => attempt.set(count + 1), getRetryDelayMs(count));
    }
  };

  const stop = tolva.autorun(
    ({ get }) => {
      const count = attempt.get();
      if (!get(presenceSessionInitializedState)) return;
      const update = getPresenceUpdatedState(tolva);
      if (hasPresenceUpdateChanged(update)) void send(update, count);
    },
    { scheduler: (run) => void limiter.check().then(run) },
  );
  return () => {
    stop();
    timers.destroy();
  };
}
