/*
 * Gathers what telemetry wants to know about a player and about the user's friends from the stores
 * that hold it. Both functions only read the present state, and what isn't known is left undefined
 * or left out, so that it can't be mistaken for a zero.
 */
import { toPlayerIdentifiers, toTovakPlayerIdWithoutPresence } from '#/data/playerIdentity';
import { favoriteFriendsFragmentStoreState } from '#/friends/favoriteFriends';
import { orvelFriendsPlayerInfosState } from '#/friends/orvelFriends';
import { presenceFragmentStoreState } from '#/presence/PresenceFragmentStore';
import { getPresence } from '#/presence/presenceLookups';
import type { Tolva } from '#/state';
import type { FriendCounts, TelemetryPlayer, TelemetryRelation } from '#/telemetry/sources';
import { firstPartyFriendCountsState } from './consoleFriends/firstPartyFriends';
import { relevantFriendsWithPresenceState } from './friendsList/friendsListState';
import { getMutualFriends } from './mutualFriends';
import { playerState, PlayerStateActionType } from './playerState';

/**
 * The record must name each member of the enum, so a new relation without a telemetry name doesn't
 * compile. The pending names tell who has to answer: the other player for a sent request, the user
 * for a received one.
 */
const relations: Readonly<Record<PlayerStateActionType, TelemetryRelation>> = {
  [PlayerStateActionType.Blocked]: 'blocked',
  [PlayerStateActionType.Friend]: 'orvel_friend',
  [PlayerStateActionType.FavoriteFriend]: 'favorite',
  [PlayerStateActionType.FriendRequestSent]: 'pending_friend_other',
  [PlayerStateActionType.FriendRequestReceived]: 'pending_friend_self',
  [PlayerStateActionType.Self]: 'self',
  [PlayerStateActionType.NotFriend]: 'not_friend',
};

export function getTelemetryPlayer(
  tolva: Tolva,
  playerOrSessionId: string,
  tovakSessionId?: string,
): TelemetryPlayer {
  // Relation, account and mutual friends are looked up by the player id alone, so a session id is
  // reduced to it first.
  const tovakPlayerId = toTovakPlayerIdWithoutPresence(playerOrSessionId);
  const relation = tolva.getItem(playerState, tovakPlayerId);
  const presences = tolva.get(presenceFragmentStoreState).get().data;
  return {
    accountId: toPlayerIdentifiers(tovakPlayerId).orvelPlayerId,
    relation: relation === undefined ? undefined : relations[relation],
    presence: getPresence(tolva, presences, tovakPlayerId, tovakSessionId),
    mutualFriends: getMutualFriends(tolva, tovakPlayerId).data?.length,
  };
}

/**
 * The two groups of counts are added separately, each once its own data is there. Friends can be
 * reported while presences are still loading.
 */
export function getFriendCounts(tolva: Tolva): FriendCounts {
  const friends = tolva.get(orvelFriendsPlayerInfosState).data;
  const favorites = tolva.get(favoriteFriendsFragmentStoreState).get().data;
  const { data: points, loading, uninitialized } = tolva.get(relevantFriendsWithPresenceState);
  // Friends without a presence are not counted.
  const count = (
    isCounted: (presence: { isOnline: boolean; isMobile: boolean; isReachable: boolean }) => boolean,
  ) => points?.filter(({ presence }) => presence && isCounted(presence)).length ?? 0;
  // Accounts are counted, not personas: entries for 'a', 'a' and 'b' make 2 friends. The three
  // presence counts don't overlap, as a friend who is online is either on mobile or not, and
  // reachable ones are counted only when they are not online.
  return {
    ...(friends &&
      favorites && {
        frnds_orvel: new Set(friends.map(({ orvelPlayerId }) => orvelPlayerId)).size,
        favs_orvel: favorites.size,
      }),
    ...(!loading &&
      !uninitialized && {
        frnds_loc_mobile: tolva.get(firstPartyFriendCountsState).total,
        frnds_on: count(({ isOnline, isMobile }) => isOnline && !isMobile),
        frnds_on_mobile: count(({ isOnline, isMobile }) => isOnline && isMobile),
        frnds_reachable: count(({ isOnline, isReachable }) => !isOnline && isReachable),
      }),
  };
}
