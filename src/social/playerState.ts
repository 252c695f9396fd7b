/*
 * Reduces the friend, favorite, block and request stores to one relation between the user and
 * another player. The checks run from top to bottom and the first match wins, so their order
 * decides what is shown when several hold.
 */
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import { userState } from '#/data/user/userState';
import { favoriteFriendsFragmentStoreState } from '#/friends/favoriteFriends';
import { getIsOrvelFriend, orvelFriendsFragmentStoreState } from '#/friends/orvelFriends';
import { tolvaComputedMap } from '#/state';
import { blockListFragmentStoreState } from './blocking/blockList';
import {
  receivedFriendRequestFragmentStoreState,
  sentFriendRequestFragmentStoreState,
} from './requests/friendRequests';

/** How the user stands to another player. */
export enum PlayerStateActionType {
  Blocked = 0,
  Friend = 1,
  FavoriteFriend = 2,
  FriendRequestSent = 3,
  FriendRequestReceived = 4,
  Self = 5,
  NotFriend = 6,
}

/** By `tovakPlayerId`. Nothing while it can't be told: for players without an account, and before friends have loaded. */
export const playerState = tolvaComputedMap<PlayerStateActionType | undefined>({
  debugName: 'playerRowActionState',
  get: (tovakPlayerId, { get }) => {
    const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
    const friends = get(orvelFriendsFragmentStoreState).get().data;
    // Of the lists, just the friends are required to have loaded; the later checks merely ask
    // whether the player is listed.
    if (!orvelPlayerId || !friends) return undefined;
    if (getIsOrvelFriend({ get }, tovakPlayerId)) {
      const isFavorite = get(favoriteFriendsFragmentStoreState).has(orvelPlayerId);
      return isFavorite ? PlayerStateActionType.FavoriteFriend : PlayerStateActionType.Friend;
    }
    // Comes after the friend check, so someone on both lists counts as a friend. Likewise, a sent
    // request hides a received one.
    if (get(blockListFragmentStoreState).has(orvelPlayerId)) return PlayerStateActionType.Blocked;
    if (get(sentFriendRequestFragmentStoreState).has(orvelPlayerId)) {
      return PlayerStateActionType.FriendRequestSent;
    }
    if (get(receivedFriendRequestFragmentStoreState).has(orvelPlayerId)) {
      return PlayerStateActionType.FriendRequestReceived;
    }
    // While the user is unknown, the left side is undefined and can't equal the non-empty id, so
    // the result is `NotFriend`.
    return get(userState).data?.tokenInfo.userId === orvelPlayerId
      ? PlayerStateActionType.Self
      : PlayerStateActionType.NotFriend;
  },
});
