import { untracked } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import type { FriendsService } from '#/bridge/services';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import type { Fragment, FragmentProps } from '#/data/fragments/Fragment';
import { FragmentStore } from '#/data/fragments/FragmentStore';
import { FragmentPatience, fragmentsPromise } from '#/data/fragments/fragmentWaits';
import { OnDemandScheduler } from '#/data/fragments/schedulers';
import {
  googleTimestampToMs,
  PlayerNetworkId,
  toOrvelTovakPlayerId,
  toPlayerIdentifiers,
} from '#/data/playerIdentity';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { RequestedView } from '#/proto/common/v1/common';
import { listFriendsResponse } from '#/schema/socialGraph';
import type { Infer } from '#/schema/t';
import { signInState, type Tolva, tolvaSingleton, useTolva } from '#/state';

export interface MutualFriend {
  tovakPlayerId: string;
  /** Milliseconds since the epoch; 0 when it isn't known. */
  createTime: number;
}

function toMutualFriends({ friends }: Infer<typeof listFriendsResponse>): MutualFriend[] {
  return friends.flatMap(({ entity, createTime }) => {
    const orvelPlayerId = entity.id.playerId.id;
    if (!orvelPlayerId) return [];
    const tovakPlayerId = toOrvelTovakPlayerId({ orvelPlayerId, playerNetworkId: PlayerNetworkId.Orvel });
    return { tovakPlayerId, createTime: createTime ? googleTimestampToMs(createTime) : 0 };
  });
}

export const fetchMutualFriends = (
  friends: Pick<FriendsService, 'ListMutualFriends'>,
  targetOrvelPlayerId: string,
  userId: string,
): Promise<QueryResult<MutualFriend[]>> =>
  runQuery(
    () =>
      friends.ListMutualFriends({
        entityId: { playerId: { id: userId } },
        targetEntityId: { playerId: { id: targetOrvelPlayerId } },
        view: RequestedView.REQUESTED_VIEW_ID_ONLY,
      }),
    listFriendsResponse,
    { debugName: 'ListMutualFriends', transformResponse: toMutualFriends },
  );

/** The friends that the user shares with other players, by these players' account ids. Each list is fetched once. */
export class MutualFriendsFragmentStore extends FragmentStore<MutualFriend[]> {
  constructor(private readonly tolva: Tolva) {
    super({ debugName: 'MutualFriends', signIn: tolva.get(signInState) });
  }

  /** Fetches the lists that are asked for, until the returned function is called. */
  init(friends: Pick<FriendsService, 'ListMutualFriends'>, userId: string): Disposer {
    const fetch = (fragment: Fragment<MutualFriend[]>) => void this.fetchData(friends, fragment, userId);
    return new OnDemandScheduler(this.fragmentsList, fetch).dispose;
  }

  private async fetchData(
    friends: Pick<FriendsService, 'ListMutualFriends'>,
    fragment: Fragment<MutualFriend[]>,
    userId: string,
  ): Promise<void> {
    const isCurrent = this.tolva.get(signInState).hold();
    fragment.update({ loading: true, uninitialized: false });
    const { data, error } = await fetchMutualFriends(friends, fragment.id, userId);
    if (!isCurrent()) return;
    const shown = data && (await this.keepShownPlayers(data));
    if (!isCurrent()) return;
    fragment.update({ data: shown, error, loading: false, uninitialized: false });
  }

  private async keepShownPlayers(mutualFriends: MutualFriend[]): Promise<MutualFriend[]> {
    const players = this.tolva.get(playerInfoFragmentStoreState);
    const cards = players.getByIds(mutualFriends.map(({ tovakPlayerId }) => tovakPlayerId));
    await fragmentsPromise(cards, FragmentPatience.Page);
    return untracked(() => mutualFriends.filter((_, index) => cards[index]?.data));
  }
}

export const [mutualFriendsFragmentStoreState, useMutualFriendsFragmentStore] = tolvaSingleton({
  debugName: 'mutualFriendsFragmentStoreState',
  create: (tolva) => new MutualFriendsFragmentStore(tolva),
});

const nobody: FragmentProps<MutualFriend[]> = { loading: false };

/** Asking for a player has the list fetched. A failed fetch leaves an error and no data. */
export function getMutualFriends(tolva: Tolva, tovakPlayerId?: string): FragmentProps<MutualFriend[]> {
  const orvelPlayerId = tovakPlayerId && toPlayerIdentifiers(tovakPlayerId).orvelPlayerId;
  return orvelPlayerId ? tolva.get(mutualFriendsFragmentStoreState).get(orvelPlayerId) : nobody;
}

export const useMutualFriends = (tovakPlayerId?: string): FragmentProps<MutualFriend[]> =>
  getMutualFriends(useTolva(), tovakPlayerId);

export const followMutualFriends = (tolva: Tolva, userId: string): Disposer =>
  tolva.get(mutualFriendsFragmentStoreState).init(tolva.getUntracked(tovakBindingsState).Friends, userId);
