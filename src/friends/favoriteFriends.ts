/*
 * Keeps the user's favourite friends by account and sends changes of them to the server. A change
 * shows at once as a decision, waits its turn behind earlier requests for the same account, and is
 * then settled as done or failed. The list itself comes with the answer about friends, which the
 * friends' store passes on to this one. As the key is the account id, the personas of a friend
 * share one mark.
 */
import { untracked } from 'mobx';
import { LOG_INTERNAL, LogStyles, WARN_INTERNAL } from '#/base/logging';
import { toError } from '#/base/toError';
import type { FavoriteFriendsService } from '#/bridge/services';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { PlayerListFragmentStore } from '#/data/decisions/PlayerListFragmentStore';
import { playerTurnsState } from '#/data/decisions/playerTurns';
import { toEntityId, toPlayerIdentifiers } from '#/data/playerIdentity';
import { getUser } from '#/data/user/userState';
import { type Tolva, tolvaSingleton, useTolva } from '#/state';
import { findFriendEntries, friendsMapState } from './friendsMap';

/** The outcome of a change, which never rejects. */
export type FavoriteChange = Promise<{ error?: Error }>;

/** The friends whom the user marked as favourites, by account id. */
export class FavoriteFriendsFragmentStore extends PlayerListFragmentStore<true> {
  constructor(tolva: Tolva) {
    super(tolva, 'FavoriteFriends');
  }

  addFavoriteFriend(tovakPlayerId: string): FavoriteChange | undefined {
    const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
    // An id that yields no account sends nothing, and the caller gets undefined instead of a
    // promise.
    if (!orvelPlayerId) return undefined;
    return this.change(orvelPlayerId, true, 'CreateFavoriteFriend', 'Failed to add favorite friend');
  }

  /** `isLocalOnly`: the server knows already. */
  removeFavoriteFriend(tovakPlayerId: string, isLocalOnly = false): FavoriteChange | undefined {
    const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
    if (!orvelPlayerId) return undefined;
    const friends = this.tolva.get(friendsMapState);
    // One entry of the account is enough, so a persona that has no entry of its own still counts
    // as a friend's.
    const isFriend = untracked(() => findFriendEntries(friends, orvelPlayerId).length > 0);
    if (isFriend && !isLocalOnly) {
      return this.change(orvelPlayerId, undefined, 'UnfavoriteFriend', 'Failed to un-favorite friend');
    }
    // Reached when the server knows already or the account is no friend's: the mark goes without a
    // request.
    this.remove(orvelPlayerId);
    if (!isFriend) {
      const message = 'Favorite Friends - Not ORVEL friend, most likely removed friend before';
      LOG_INTERNAL(message, { removeFriend: tovakPlayerId }, LogStyles.friends);
    }
    return undefined;
  }

  private async change(
    orvelPlayerId: string,
    isFavorite: true | undefined,
    method: keyof FavoriteFriendsService,
    warning: string,
  ): FavoriteChange {
    const { FavoriteFriendsService: service } = this.tolva.getUntracked(tovakBindingsState);
    const request = {
      entityId: toEntityId(getUser(this.tolva).data?.tokenInfo.userId),
      targetEntityId: toEntityId(orvelPlayerId),
    };
    // Decided before the first `await`, so the new mark shows by the time the caller has the
    // promise.
    const settle = this.decide(orvelPlayerId, isFavorite);
    try {
      // The request starts inside the turn, so taking a star back can't overtake the request that
      // gave it.
      await this.tolva.get(playerTurnsState).take(orvelPlayerId, () => service[method](request));
      settle(true);
      return {};
    } catch (error) {
      // Withdraws the decision, so that the mark falls back to what the server is known to hold.
      settle(false);
      WARN_INTERNAL(warning, { orvelPlayerId, error });
      return { error: toError(error) };
    }
  }
}

export const [favoriteFriendsFragmentStoreState] = tolvaSingleton({
  debugName: 'favoriteFriendsFragmentStoreState',
  create: (tolva) => new FavoriteFriendsFragmentStore(tolva),
});

export function getIsFavoriteFriend(tolva: Tolva, tovakPlayerId: string): boolean {
  const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
  if (!orvelPlayerId) return false;
  return tolva.get(favoriteFriendsFragmentStoreState).has(orvelPlayerId);
}

export const useIsFavoriteFriend = (tovakPlayerId: string): boolean =>
  getIsFavoriteFriend(useTolva(), tovakPlayerId);
