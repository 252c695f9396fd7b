import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import { type Tolva, tolvaSingleton } from '#/state';
import type { FriendRequests } from './FriendRequest';

export class FriendRequestFragmentStore extends SingletonFragmentStore<FriendRequests> {}

const create = (debugName: string) => (tolva: Tolva) => new FriendRequestFragmentStore(tolva, { debugName });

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
