import { PlayerListFragmentStore } from '#/data/decisions/PlayerListFragmentStore';
import { type Tolva, tolvaSingleton } from '#/state';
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
export const [sentFriendRequestFragmentStoreState, useSentFriendRequestFragmentStore] = tolvaSingleton({
  debugName: 'sentFriendRequestFragmentStoreState',
  create: create('SentFriendRequests'),
});
