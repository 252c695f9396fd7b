import { type ObservableSet, observable, runInAction, untracked } from 'mobx';
import { LOG_INTERNAL, LogStyles, WARN_INTERNAL } from '#/base/logging';
import type { FavoriteFriendsService } from '#/bridge/services';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { loadedProps } from '#/data/fragments/fragmentResults';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import { toError } from '#/data/runQuery';
import { getUser } from '#/data/user/userState';
import { signInState, type Tolva, tolvaSingleton, useTolva } from '#/state';
import { findFriendEntries, friendsMapState } from './friendsMap';

/** The outcome of a change, which never rejects. */
export type FavoriteChange = Promise<{ error?: Error }>;

/** The friends whom the user marked as favourites, by account id. */
export class FavoriteFriendsFragmentStore extends SingletonFragmentStore<ObservableSet<string>> {
  /** The favourites that the server knows of. */
  private known = new Set<string>();
  /** What the user has decided and the server hasn't answered yet: whether each account is to be a favourite. */
  private readonly pending = new Map<string, { isFavorite: boolean }>();
  private knownChanges = 0;

  constructor(tolva: Tolva) {
    super(tolva, { debugName: 'FavoriteFriends' });
  }

  /** Take it before asking for the list: the returned function tells whether the answer is out of date by then. */
  watchChanges(): () => boolean {
    const { knownChanges } = this;
    return () => knownChanges !== this.knownChanges;
  }

  init(orvelPlayerIds: ReadonlySet<string>): void {
    this.known = new Set(orvelPlayerIds);
    this.get().update(loadedProps(observable.set([...orvelPlayerIds])));
    for (const [orvelPlayerId, { isFavorite }] of this.pending) this.apply(orvelPlayerId, isFavorite);
  }

  override reset(): void {
    super.reset();
    this.known.clear();
    this.pending.clear();
  }

  addFavoriteFriend(tovakPlayerId: string): FavoriteChange | undefined {
    const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
    if (!orvelPlayerId) return undefined;
    return this.change(orvelPlayerId, true, 'CreateFavoriteFriend', 'Failed to add favorite friend');
  }

  /** `isLocalOnly`: the server knows already. */
  removeFavoriteFriend(tovakPlayerId: string, isLocalOnly = false): FavoriteChange | undefined {
    const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
    if (!orvelPlayerId) return undefined;
    const friends = this.tolva.get(friendsMapState);
    const isFriend = untracked(() => findFriendEntries(friends, orvelPlayerId).length > 0);
    if (isFriend && !isLocalOnly) {
      return this.change(orvelPlayerId, false, 'UnfavoriteFriend', 'Failed to un-favorite friend');
    }
    this.pending.delete(orvelPlayerId);
    this.learn(orvelPlayerId, false);
    this.apply(orvelPlayerId, false);
    if (!isFriend) {
      const message = 'Favorite Friends - Not ORVEL friend, most likely removed friend before';
      LOG_INTERNAL(message, { removeFriend: tovakPlayerId }, LogStyles.friends);
    }
    return undefined;
  }

  private async change(
    orvelPlayerId: string,
    isFavorite: boolean,
    method: keyof FavoriteFriendsService,
    warning: string,
  ): FavoriteChange {
    const { FavoriteFriendsService: service } = this.tolva.getUntracked(tovakBindingsState);
    const isCurrent = this.tolva.get(signInState).hold();
    const decision = { isFavorite };
    this.pending.set(orvelPlayerId, decision);
    this.apply(orvelPlayerId, isFavorite);

    try {
      await service[method]({
        entityId: { playerId: { id: getUser(this.tolva).data?.tokenInfo.userId } },
        targetEntityId: { playerId: { id: orvelPlayerId } },
      });
      if (isCurrent()) this.learn(orvelPlayerId, isFavorite);
      return {};
    } catch (error) {
      WARN_INTERNAL(warning, { orvelPlayerId, error });
      return { error: toError(error) };
    } finally {
      // A later decision, a removal or a sign-out takes this one's place.
      if (this.pending.get(orvelPlayerId) === decision) {
        this.pending.delete(orvelPlayerId);
        this.apply(orvelPlayerId, this.known.has(orvelPlayerId));
      }
    }
  }

  private learn(orvelPlayerId: string, isFavorite: boolean) {
    this.knownChanges += 1;
    if (isFavorite) this.known.add(orvelPlayerId);
    else this.known.delete(orvelPlayerId);
  }

  private apply(orvelPlayerId: string, isFavorite: boolean) {
    const ids = untracked(() => this.get().data);
    runInAction(() => (isFavorite ? ids?.add(orvelPlayerId) : ids?.delete(orvelPlayerId)));
  }
}

export const [favoriteFriendsFragmentStoreState, useFavoriteFriendsFragmentStore] = tolvaSingleton({
  debugName: 'favoriteFriendsFragmentStoreState',
  create: (tolva) => new FavoriteFriendsFragmentStore(tolva),
});

export function getIsFavoriteFriend(tolva: Tolva, tovakPlayerId: string): boolean {
  const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
  if (!orvelPlayerId) return false;
  return tolva.get(favoriteFriendsFragmentStoreState).get().data?.has(orvelPlayerId) ?? false;
}

export const useIsFavoriteFriend = (tovakPlayerId: string): boolean =>
  getIsFavoriteFriend(useTolva(), tovakPlayerId);
