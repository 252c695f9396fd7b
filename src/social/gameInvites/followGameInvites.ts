/*
 * Feeds the store of received invites from a notification stream and, on each attachment, from one
 * query for the whole list. The stream delivers the invites themselves; the query only settles
 * whether there are none and which known ones are gone. Beside that, an autorun schedules a
 * refresh for the moments when a listed invite expires or is due for purging, and the seen state
 * follows the invites that haven't expired. The returned function ends all of it.
 */
import { untracked } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import { ANSWER_MS } from '#/base/withDeadline';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { ExpirationDate } from '#/data/fragments/ExpirationDate';
import { FragmentPatience } from '#/data/fragments/fragmentWaits';
import { followSeenItems, SeenStateSection } from '#/data/seenState/seenStates';
import { handleStream } from '#/data/strategies/handleStream';
import { keepStreamAttached } from '#/presence/streamAttachment';
import type { Tolva } from '#/state';
import { getBoundedStreamData } from '#/streams/getBoundedStreamData';
import { ValidatedStream } from '#/streams/ValidatedStream';
import {
  gameInviteNotificationResponse,
  getSeenStateIdForGameInvite,
  isGameInviteExpired,
} from './GameInvite';
import { gameInvitesFragmentStore, isBlockListOverdueState, listedGameInvitesState } from './gameInvites';

/** Keeps the invites that the user has received, and which of them are new to them. */
export function followGameInvites(tolva: Tolva, userId: string): Disposer {
  const { GameInvite } = tolva.getUntracked(tovakBindingsState);
  const store = tolva.get(gameInvitesFragmentStore);

  const detach = keepStreamAttached(tolva, {
    name: 'GameInvite.SubscribeToReceivedGameInviteNotifications',
    attach: () => GameInvite.SubscribeToReceivedGameInviteNotifications({ playerId: { id: userId } }),
    onStream: (stream) => {
      // Taken before the stream is handled, so it holds just what was known until now. forget
      // compares these very objects, so an invite that is told again in the meantime has been
      // replaced in the store and stays.
      const known = untracked(() => store.get().data?.values() ?? []);
      const release = handleStream(new ValidatedStream(stream, gameInviteNotificationResponse), {
        onStreamData: ({ gameInviteNotification }) => store.apply(gameInviteNotification),
      });
      // The stream tells of each invite, but not that there are none, nor what was dismissed while it was away.
      const received = GameInvite.GetReceivedGameInvites({ playerId: { id: userId } });
      getBoundedStreamData(received, (invites) => {
        // A non-empty answer creates no map, as the stream is still to bring those invites and an
        // empty list would show until then.
        if (!invites.length) store.getOrCreateGameInvitesMap();
        const ids = new Set(invites.map(({ gameInvite }) => gameInvite?.gameInviteId));
        // An expired invite may be absent from the answer and still stays listed until its purge
        // time.
        store.forget(known.filter((invite) => !ids.has(invite.gameInviteId) && !isGameInviteExpired(invite)));
      }).catch((error: unknown) => LOG_ERROR_INTERNAL('Failed to ask for game invites', error));
      // Without any answer the list would count as loading for good; after ANSWER_MS it becomes an
      // empty one, unless the store has data.
      const timer = setTimeout(() => store.getOrCreateGameInvitesMap(), ANSWER_MS);
      return () => {
        clearTimeout(timer);
        received.close();
        release();
      };
    },
    onFailure: (error) => store.fail(error),
  });

  const patience = setTimeout(() => tolva.set(isBlockListOverdueState, true), FragmentPatience.Page);
  const nextEnd = new ExpirationDate(() => store.refresh());
  const stopWatching = tolva.autorun(({ get }) => {
    for (const { expiryTimestampMs, purgeTimestampMs } of get(listedGameInvitesState).data ?? []) {
      nextEnd.expireOn(expiryTimestampMs);
      nextEnd.expireOn(purgeTimestampMs);
    }
  });
  const stopFollowingSeen = followSeenItems(tolva, SeenStateSection.GameInvites, () =>
    tolva
      .get(listedGameInvitesState)
      .data?.filter((invite) => !isGameInviteExpired(invite))
      .map(getSeenStateIdForGameInvite),
  );
  return () => {
    detach();
    clearTimeout(patience);
    stopFollowingSeen();
    stopWatching();
    nextEnd.dispose();
  };
}
