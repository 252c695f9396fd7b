/*
 * Tells from the sizes of the two request stores whether the user is at the limit in either
 * direction. A list without data counts as 0, so neither limit is reached before loading.
 */
import { tolvaComputed } from '#/state';
import {
  receivedFriendRequestFragmentStoreState,
  sentFriendRequestFragmentStoreState,
} from './friendRequests';

/** What the servers allow each player. */
export const limits = { orvelFriends: 2000, pendingFriendRequests: 1000, sentFriendRequests: 1000 } as const;

export const hasReachedSentFriendInviteCeiling = tolvaComputed({
  debugName: 'hasReachedSentFriendInviteCeiling',
  // The limit itself counts as reached: 999 sent requests give false, 1000 give true.
  get: ({ get }) =>
    (get(sentFriendRequestFragmentStoreState).get().data?.size ?? 0) >= limits.sentFriendRequests,
});

export const hasReachedReceivedFriendInviteCeiling = tolvaComputed({
  debugName: 'hasReachedReceivedFriendInviteCeiling',
  get: ({ get }) =>
    (get(receivedFriendRequestFragmentStoreState).get().data?.size ?? 0) >= limits.pendingFriendRequests,
});
