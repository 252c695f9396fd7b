import { Disposers, type Disposer } from '#/base/Disposers';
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
  const received = tolva.get(receivedFriendRequestFragmentStoreState);
  const disposers = new Disposers();
  disposers.add(
    tolva
      .get(sentFriendRequestFragmentStoreState)
      .follow(() => fetchRequests(tolva, 'ListSentFriendInvites', userId)),
  );
  disposers.add(received.follow(() => fetchRequests(tolva, 'ListReceivedFriendInvites', userId)));
  disposers.add(
    followSeenItems(tolva, SeenStateSection.FriendRequests, () =>
      received.get().data?.getSortedList().map(getSeenStateIdForFriendRequest),
    ),
  );
  return disposers.disposeAll;
}

async function fetchRequests(
  tolva: Tolva,
  method: ListMethod,
  userId: string,
): Promise<QueryResult<ReadonlyMap<string, FriendRequest>>> {
  const { Invites } = tolva.getUntracked(tovakBindingsState);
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
  if (isCurrent()) requestCards(tolva, result.data);
  return result;
}

/** Has the cards of the players loaded before a list shows them. */
function requestCards(tolva: Tolva, requests?: ReadonlyMap<string, FriendRequest>) {
  untrackedContext(() =>
    requests?.forEach(({ orvelPlayerId, sourcePlayerNetworkId: playerNetworkId }) =>
      getPlayerInfo(tolva, toTovakPlayerId({ orvelPlayerId, playerNetworkId })),
    ),
  );
}
