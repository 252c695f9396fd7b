import { computed, untracked } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import type { Fragment } from '../fragments/Fragment';
import { FragmentStore } from '../fragments/FragmentStore';
import type { FragmentsList } from '../fragments/schedulers';
import {
  isOrvelTovakPlayerId,
  isTovakPlayerId,
  PlayerNetworkId,
  toAccountPlayerId,
  toOrvelTovakPlayerId,
  toPlayerIdentifiers,
  toTovakPlayerId,
} from '../playerIdentity';
import {
  OnDemandStreamStrategyExecutor,
  type OnDemandStreamStrategyOptions,
} from '../strategies/OnDemandStreamStrategyExecutor';
import { FragmentCollection } from './FragmentCollection';
import type { PlayerInfo } from './PlayerInfo';

/** The networks whose personas come with every card, in the order in which an account's personas are looked up. */
export const supportedPlayerInfoNetworks: readonly PlayerNetworkId[] = [
  PlayerNetworkId.Orvel,
  PlayerNetworkId.Steam,
  PlayerNetworkId.Psn,
  PlayerNetworkId.Xbox,
  PlayerNetworkId.Nintendo,
];

/** The persona whose card shows a player: the account's own where cards don't tell of the network. */
export function toIdWithCard(id: string): string {
  if (!isOrvelTovakPlayerId(id) || !isTovakPlayerId(id)) return id;
  const player = toPlayerIdentifiers(id);
  if (supportedPlayerInfoNetworks.includes(player.playerNetworkId)) return id;
  return toOrvelTovakPlayerId({ ...player, playerNetworkId: PlayerNetworkId.Orvel });
}

/** How players are shown, by `tovakPlayerId`. Friends' cards and everyone else's are fetched by separate calls. */
export class PlayerInfoFragmentStore extends FragmentStore<PlayerInfo> {
  private readonly orvelFriendsFragments = new FragmentCollection<PlayerInfo>(this);

  private readonly orvelFriendsFragmentsList = computed(() =>
    this.orvelFriendsFragments.keys().flatMap((id) => this.fragments.get(id) ?? []),
  );

  /** Only those still to be fetched: there may be thousands, and reading every id takes long. */
  private readonly generalFragmentsList = computed(() => {
    const friendIds = new Set(this.orvelFriendsFragments.keys());
    return this.fragments
      .getItems()
      .filter(
        ({ id, uninitialized }) =>
          uninitialized && !friendIds.has(id) && isOrvelTovakPlayerId(id) && isTovakPlayerId(id),
      );
  });

  override get(id: string): Fragment<PlayerInfo> {
    return this.getMaybeUntracked(id) ?? super.get(toIdWithCard(id));
  }

  setOrvelFriendsStrategy(options: OnDemandStreamStrategyOptions<PlayerInfo>): Disposer {
    return this.setCardStrategy('BatchGetFriendsPlayerCards', options, this.orvelFriendsFragmentsList);
  }

  setGeneralStrategy(options: OnDemandStreamStrategyOptions<PlayerInfo>): Disposer {
    return this.setCardStrategy('BatchGetPlayerCards', options, this.generalFragmentsList);
  }

  /** The personas of an account that are known so far. */
  findByOrvelPlayerId(orvelPlayerId: string): Fragment<PlayerInfo>[] {
    return supportedPlayerInfoNetworks
      .map((playerNetworkId) => this.fragments.get(toTovakPlayerId({ orvelPlayerId, playerNetworkId })))
      .filter((fragment) => fragment !== undefined);
  }

  findByOrvelPlayerIds(orvelPlayerIds: readonly string[]): Fragment<PlayerInfo>[] {
    return orvelPlayerIds.flatMap((id) => this.findByOrvelPlayerId(id));
  }

  /**
   * Fetches the cards of friends anew. The callback gets every persona of theirs that is known, each time that more
   * is: the last time once all cards have settled.
   */
  fetchPlayerInfosForFriends(
    orvelPlayerIds: readonly string[],
    callback: (personas: Fragment<PlayerInfo>[]) => void,
  ): void {
    const ids = orvelPlayerIds.map(toAccountPlayerId);
    this.orvelFriendsFragments.waitForFragments(ids, () => {
      callback(untracked(() => this.findByOrvelPlayerIds(orvelPlayerIds)));
    });
  }

  override dispose(): void {
    super.dispose();
    this.orvelFriendsFragments.dispose();
  }

  private setCardStrategy(
    slot: string,
    options: OnDemandStreamStrategyOptions<PlayerInfo>,
    fragmentsList: FragmentsList<PlayerInfo>,
  ): Disposer {
    return this.useStrategy(
      slot,
      new OnDemandStreamStrategyExecutor(
        this.getStrategyOptions(options),
        this.applyFragmentResults,
        this.updateFragments,
        fragmentsList,
      ),
    );
  }
}
