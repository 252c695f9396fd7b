import { transaction, untracked } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { googleTimestampToMs } from '#/base/googleTime';
import { listFriendsResponse } from '#/bridge/socialGraph';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { FinalError, initialFragmentProps } from '#/data/fragments/Fragment';
import { loadedProps } from '#/data/fragments/fragmentResults';
import { OnDemandScheduler } from '#/data/fragments/schedulers';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import { toEntityId, toPlayerIdentifiers } from '#/data/playerIdentity';
import { getLoadedPlayerInfoOrvelTovakPlayerIds } from '#/data/players/playerInfoAccessors';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { ListedPlayers } from '#/data/decisions/ListedPlayers';
import { runQuery } from '#/data/runQuery';
import { RequestedView } from '#/proto/common/v1/common';
import type { Infer } from '#/schema/t';
import { signInState, type Tolva } from '#/state';
import { favoriteFriendsFragmentStoreState } from './favoriteFriends';
import { findFriendEntries, friendsMapState, type FriendEntry, type FriendsMap } from './friendsMap';

/** When each friendship began, by account id, and which friends are favourites. */
export function getOrvelPlayerDataFromResult(answer?: Infer<typeof listFriendsResponse>) {
  const orvelPlayerIdData = new Map<string, number>();
  const favoriteFriends = new Map<string, true>();
  for (const { entity, createTime, isFavorite } of answer?.friends ?? []) {
    const { id } = entity.id.playerId;
    if (!id) continue;
    orvelPlayerIdData.set(id, createTime ? googleTimestampToMs(createTime) : 0);
    if (isFavorite?.value) favoriteFriends.set(id, true);
  }
  return { orvelPlayerIdData, favoriteFriends };
}

/** The user's friends. The server's answer says which accounts they are; each appears once its card has loaded. */
export class OrvelFriendsFragmentStore extends SingletonFragmentStore<FriendsMap> {
  private readonly friendsMap: FriendsMap;
  private userId?: string;
  /** The friends' accounts, also those whose cards haven't loaded, with the time at which the friendship began. */
  private readonly accounts: ListedPlayers<number>;
  private latestLoad?: symbol;

  constructor(tolva: Tolva) {
    super(tolva, { debugName: 'OrvelFriends' });
    this.friendsMap = tolva.get(friendsMapState);
    this.accounts = new ListedPlayers(tolva.get(signInState), (id, createTime) =>
      transaction(() => {
        for (const { tovakPlayerId } of untracked(() => findFriendEntries(this.friendsMap, id)))
          this.showPersona(tovakPlayerId, createTime);
      }),
    );
  }

  /** Starts with the friends of a user who has just become known, and follows them until the returned function is called. */
  init(userId: string): Disposer {
    this.userId = userId;
    this.accounts.clear();
    this.friendsMap.clear();
    this.get().update(initialFragmentProps);
    return this.useStrategy('Friends', new OnDemandScheduler(this.fragmentsList, () => void this.loadData()));
  }

  /** Without `refreshCards`, only the cards of friends who aren't shown yet are fetched. */
  override reseed({ refreshCards = true } = {}): Promise<void> {
    return this.loadData(refreshCards);
  }

  override reset(): void {
    super.reset();
    this.userId = undefined;
    this.latestLoad = undefined;
    this.accounts.clear();
  }

  async loadData(refreshCards = true): Promise<void> {
    const { userId } = this;
    if (!userId) throw new Error('UserId is missing');
    const readAgain = () => void this.loadData(false);
    const applyAccounts = this.accounts.expectList(readAgain);
    const load = (this.latestLoad = Symbol('load'));
    const fragment = this.get();
    this.updateFragments([fragment], {
      uninitialized: false,
      // A list that is asked for again is on its way too: one that counted as there would end the growing pauses.
      loading: untracked(() => fragment.uninitialized || fragment.data === undefined),
    });
    const favorites = this.tolva.get(favoriteFriendsFragmentStoreState);
    const applyFavorites = favorites.expectList(readAgain);
    const { Friends } = this.tolva.getUntracked(tovakBindingsState);
    const { data, error } = await runQuery(
      () =>
        Friends.ListFriends({
          entityId: toEntityId(userId),
          view: RequestedView.REQUESTED_VIEW_DETAILED,
          pageInfo: { pageSize: 0 },
        }),
      listFriendsResponse,
      { debugName: 'Friends.ListFriends', transformResponse: getOrvelPlayerDataFromResult },
    );
    if (data) {
      if (!applyAccounts(data.orvelPlayerIdData)) return;
      favorites.get().update(loadedProps(applyFavorites(data.favoriteFriends)));
      this.showAccounts(refreshCards);
    } else if (load === this.latestLoad) {
      this.updateFragments([fragment], { error, loading: false });
    }
  }

  /** Shows whom the user accepts as a friend. The returned function takes whether they have become one. */
  acceptFriend(orvelPlayerId: string, entry: FriendEntry): (isDone: boolean) => void {
    const settle = this.accounts.decide(orvelPlayerId, entry.createTime);
    this.friendsMap.set(entry.tovakPlayerId, entry);
    return settle;
  }

  /** Adds a friend of whom only the account is known, once their card has loaded. */
  addAccount(orvelPlayerId: string, createTime: number, onAdded: () => void): void {
    this.accounts.learn(orvelPlayerId, createTime);
    this.loadPersonas([orvelPlayerId], (personaIds) => {
      if (personaIds.length > 0 && this.accounts.get(orvelPlayerId) !== undefined) onAdded();
    });
  }

  /** Removes every persona of the account. */
  removeFriend(orvelPlayerId: string): void {
    this.accounts.remove(orvelPlayerId);
  }

  private showAccounts(refreshCards: boolean) {
    const accounts = this.accounts.getAll();
    const cardsToLoad = new Set(accounts.keys());
    transaction(() => {
      for (const { tovakPlayerId, createTime } of untracked(() => this.friendsMap.values())) {
        const { orvelPlayerId = '' } = toPlayerIdentifiers(tovakPlayerId);
        if (!accounts.has(orvelPlayerId)) this.friendsMap.delete(tovakPlayerId);
        // An accepted request shows the friend with one persona and a time of its own until the card adds the others.
        const isComplete =
          createTime === accounts.get(orvelPlayerId) && !this.accounts.isDecided(orvelPlayerId);
        if (!refreshCards && isComplete) cardsToLoad.delete(orvelPlayerId);
      }
    });
    this.loadPersonas([...cardsToLoad], () => this.showFriends());
  }

  private showFriends() {
    const players = this.tolva.get(playerInfoFragmentStoreState);
    // Friends whose cards can't be had are not "no friends"; those who have no card any more are nobody.
    const isUnknown = untracked(
      () =>
        this.friendsMap.size === 0 &&
        players
          .findByOrvelPlayerIds([...this.accounts.getAll().keys()])
          .some(({ error }) => !(error instanceof FinalError)),
    );
    if (isUnknown) {
      // The cards are asked for again, not the list.
      const error = new FinalError('No player card of a friend has loaded');
      this.updateFragments([this.get()], { error, loading: false });
    } else {
      this.get().update(loadedProps(this.friendsMap));
    }
  }

  /** Adds the accounts' personas as their cards load, and tells each time. */
  private loadPersonas(orvelPlayerIds: string[], onLoaded: (personaIds: string[]) => void) {
    this.tolva.get(playerInfoFragmentStoreState).fetchPlayerInfosForFriends(orvelPlayerIds, (personas) =>
      transaction(() => {
        const ids = getLoadedPlayerInfoOrvelTovakPlayerIds(personas);
        // The friendship may have ended while the card was loading.
        for (const id of ids)
          this.showPersona(id, this.accounts.get(toPlayerIdentifiers(id).orvelPlayerId ?? ''));
        onLoaded(ids);
      }),
    );
  }

  private showPersona(tovakPlayerId: string, createTime?: number) {
    const known = untracked(() => this.friendsMap.get(tovakPlayerId));
    if (createTime === undefined) this.friendsMap.delete(tovakPlayerId);
    else if (known?.createTime !== createTime)
      this.friendsMap.set(tovakPlayerId, { tovakPlayerId, createTime });
  }
}
