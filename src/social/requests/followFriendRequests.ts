/*
 * Keeps the lists of sent and received friend requests loaded for one user. Each store is given a
 * loader, and both loaders go through fetchRequests, which asks the server for one direction and
 * then has the players' cards loaded. The received list also supplies the ids by which new
 * requests are told from seen ones.
 */
import { type Disposer, stopAll } from '#/base/Disposers';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { toEntityId, toTovakPlayerId } from '#/data/playerIdentity';
import { getPlayerInfo } from '#/data/players/playerInfoAccessors';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { followSeenItems, SeenStateSection } from '#/data/seenState/seenStates';
import { RequestedView } from '#/proto/common/v1/common';
import { signInState, type Tolva, untrackedContext } from '#/state';
import {
  type FriendRequest,
  getSeenStateIdForFriendRequest,
  listFriendInvitesResponse,
  transformFriendInviteResponse,
} from './FriendRequest';
import {
  receivedFriendRequestFragmentStoreState,
  sentFriendRequestFragmentStoreState,
} from './friendRequests';

type ListMethod = 'ListReceivedFriendInvites' | 'ListSentFriendInvites';

/** Loads the requests in both directions and keeps track of which received ones are new to the user. */
export function followFriendRequests(tolva: Tolva, userId: string): Disposer {
  const sent = tolva.get(sentFriendRequestFragmentStoreState);
  const received = tolva.get(receivedFriendRequestFragmentStoreState);
  return stopAll(
    sent.follow(() => fetchRequests(tolva, 'ListSentFriendInvites', userId)),
    received.follow(() => fetchRequests(tolva, 'ListReceivedFriendInvites', userId)),
    followSeenItems(tolva, SeenStateSection.FriendRequests, () =>
      received.get().data?.getSortedList().map(getSeenStateIdForFriendRequest),
    ),
  );
}

async function fetchRequests(
  tolva: Tolva,
  method: ListMethod,
  userId: string,
): Promise<QueryResult<ReadonlyMap<string, FriendRequest>>> {
  const { Invites } = tolva.getUntracked(tovakBindingsState);
  // Taken before the call, so that isCurrent speaks of the session that asked. Taken after the
  // await, it would speak of whoever is signed in by then.
  const isCurrent = tolva.get(signInState).hold();
  const result = await runQuery(
    () =>
      Invites[method]({
        entityId: toEntityId(userId),
        view: RequestedView.REQUESTED_VIEW_DETAILED,
      }),
    listFriendInvitesResponse,
    { debugName: `Invites${method}`, transformResponse: transformFriendInviteResponse },
  );
  // The result goes back to the store in any case; a sign-in that has ended only stops the cards
  // from being requested.
  if (isCurrent()) requestCards(tolva, result.data);
  return result;
}

/** Has the cards of the players loaded before a list shows them. */
function requestCards(tolva: Tolva, requests?: ReadonlyMap<string, FriendRequest>) {
  // The results are dropped, as the calls are made for the loading they start. Without data, as
  // after an error, nothing is requested.
  untrackedContext(() =>
    requests?.forEach(({ orvelPlayerId, sourcePlayerNetworkId: playerNetworkId }) =>
      getPlayerInfo(tolva, toTovakPlayerId({ orvelPlayerId, playerNetworkId })),
    ),
  );
}
