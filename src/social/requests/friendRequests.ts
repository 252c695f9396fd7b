/*
 * Keeps received and sent friend requests in a store each and derives from both the lists that the
 * screen shows. A derived list takes the sorted requests of its store, works out the other
 * player's persona for each and passes them through getPlayersWithCards, which leaves out players
 * that can't be shown yet.
 */
import { PlayerListFragmentStore } from '#/data/decisions/PlayerListFragmentStore';
import type { FragmentProps } from '#/data/fragments/Fragment';
import { type PlayerNetworkId, toTovakPlayerId } from '#/data/playerIdentity';
import { getPlayersWithCards } from '#/data/players/playersWithCards';
import { type Tolva, tolvaComputed, tolvaSingleton } from '#/state';
import { type FriendRequest, sortByCreateTime } from './FriendRequest';

const create = (debugName: string) => (tolva: Tolva) =>
  new PlayerListFragmentStore<FriendRequest>(tolva, debugName, sortByCreateTime);

/** Who asked the user. */
export const [receivedFriendRequestFragmentStoreState, useReceivedFriendRequestFragmentStore] =
  tolvaSingleton({
    debugName: 'receivedFriendRequestFragmentStoreState',
    create: create('ReceivedFriendRequests'),
  });

/** Whom the user asked. */
export const [sentFriendRequestFragmentStoreState] = tolvaSingleton({
  debugName: 'sentFriendRequestFragmentStoreState',
  create: create('SentFriendRequests'),
});

/** A request with the persona by which the other player is shown. */
interface ListedFriendRequest {
  tovakPlayerId: string;
  request: FriendRequest;
}

/**
 * The two directions differ only in getNetwork: the other player is the source of a received
 * request and the target of a sent one.
 */
const listRequests = (
  store: typeof receivedFriendRequestFragmentStoreState,
  getNetwork: (request: FriendRequest) => PlayerNetworkId,
) =>
  tolvaComputed<FragmentProps<ListedFriendRequest[]>>({
    debugName: 'listedFriendRequests',
    get: ({ get }) => {
      const { data, ...props } = get(store).get().toProps();
      // Without data this stays undefined and doesn't become an empty list, so a list that hasn't
      // loaded can be told from one with no requests.
      const listed = data?.getSortedList().map((request) => ({
        tovakPlayerId: toTovakPlayerId({ ...request, playerNetworkId: getNetwork(request) }),
        request,
      }));
      return getPlayersWithCards({ get }, { ...props, data: listed });
    },
  });

/** Those whose players can be shown, newest first. */
export const listedReceivedRequestsState = listRequests(
  receivedFriendRequestFragmentStoreState,
  ({ sourcePlayerNetworkId }) => sourcePlayerNetworkId,
);
export const listedSentRequestsState = listRequests(
  sentFriendRequestFragmentStoreState,
  ({ targetPlayerNetworkId }) => targetPlayerNetworkId,
);
