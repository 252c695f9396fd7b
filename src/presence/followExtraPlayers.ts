/*
 * Compares the extra players who are wanted with those of the previous run whenever that set or
 * the presence session changes, then asks the service for the difference. Leaving comes first, and
 * the sessions of those who were left are removed from the presence store. Following comes after
 * it and is retried, with the ids looked up anew at each attempt.
 */
import type { Disposer } from '#/base/Disposers';
import type { PresenceSessionService } from '#/bridge/services';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { keepTrying } from '#/data/askAgain';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { runQuery } from '#/data/runQuery';
import { emptyResponse } from '#/schema/fields';
import { type Tolva, untrackedContext } from '#/state';
import { extraPresenceOrvelPlayerIdsState } from './extraPlayers';
import { presenceFragmentStoreState } from './PresenceFragmentStore';
import { isSubscribedToPlayerIdPresence } from './presenceLookups';
import { presenceSessionInitializedState } from './presenceSession';

type SubscriptionCall = 'subscribeToPlayersPresence' | 'unsubscribeFromPlayersPresence';

function call(service: PresenceSessionService, method: SubscriptionCall, orvelPlayerIds: readonly string[]) {
  const targetPlayerIds = orvelPlayerIds.map((id) => ({ id }));
  return runQuery(() => service[method]({ targetPlayerIds }), emptyResponse, {
    debugName: `PresenceSession.${method}`,
  });
}

/** Keeps the presence session subscribed to whom the user sees besides their friends. */
export function followExtraPlayers(tolva: Tolva): Disposer {
  // Kept when the session ends, so that the first run of the next one still finds who is no longer
  // wanted and forgets them.
  let followed: ReadonlySet<string> = new Set();
  // A bare object serves as the identity of a session: a run from an earlier one sees that its
  // object is no longer the current one.
  let session: object | undefined;

  return tolva.autorun(({ get }) => {
    if (!get(presenceSessionInitializedState)) {
      session = undefined;
      return;
    }
    // A session that has just started may know nothing of what an earlier one followed.
    const isNewSession = !session;
    const current = (session ??= {});
    const wanted = get(extraPresenceOrvelPlayerIdsState);
    // With 7 followed and 7 and 8 wanted, a running session asks for 8 alone, a new one for both.
    const added = [...wanted].filter((id) => isNewSession || !followed.has(id));
    const removed = [...followed].filter((id) => !wanted.has(id));
    followed = wanted;
    // Looked up at each attempt and not once, so that a retry skips whoever is no longer wanted.
    // After the session has changed it gives nobody, which ends the retries of the older run.
    const findWanted = () => (session === current ? added.filter((id) => followed.has(id)) : []);
    // What is read inside must not become a dependency of the reaction, or unrelated changes would
    // run it again.
    void untrackedContext(() => follow(tolva, findWanted, removed));
  });
}

async function follow(
  tolva: Tolva,
  findWanted: () => readonly string[],
  removed: readonly string[],
): Promise<void> {
  const { PresenceSession } = tolva.get(tovakBindingsState);
  const hasSession = () => PresenceSession.hasPresenceSession({}).hasSession;
  // Whoever is still subscribed to in another way, or again, is neither left nor forgotten. It is
  // a function because the answer can change during the request below.
  const findStrangers = () => removed.filter((id) => !isSubscribedToPlayerIdPresence(tolva, id));
  const strangers = findStrangers();
  if (strangers.length > 0) {
    if (hasSession()) {
      await call(PresenceSession, 'unsubscribeFromPlayersPresence', strangers);
    }
    // Who is wanted again by now has been asked for anew.
    untrackedContext(() => forget(tolva, findStrangers()));
  }
  await keepTrying(
    tolva,
    // A sign-out elsewhere ends the session before the app is told.
    () => findWanted().length > 0 && hasSession(),
    async () => !(await call(PresenceSession, 'subscribeToPlayersPresence', findWanted())).error,
  );
}

function forget(tolva: Tolva, orvelPlayerIds: readonly string[]): void {
  const presences = tolva.get(presenceFragmentStoreState);
  for (const { id } of tolva.get(playerInfoFragmentStoreState).findByOrvelPlayerIds(orvelPlayerIds)) {
    // Sessions from other sources don't depend on this subscription and stay.
    presences.removeSelectPointsOfPresence(id, ({ isOrvelPresence }) => isOrvelPresence);
  }
}
