/*
 * Looks up the friends whom the user shares with another player. followMutualFriends gives the
 * store its fetch strategy; getMutualFriends then reads the fragment under the other player's
 * account id and passes on what getPlayersWithCards makes of it. There is one fragment per player,
 * so each list has its own loading state and error.
 */
import type { Disposer } from '#/base/Disposers';
import { googleTimestampToMs } from '#/base/googleTime';
import type { FriendsService } from '#/bridge/services';
import { listFriendsResponse } from '#/bridge/socialGraph';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import type { FragmentProps } from '#/data/fragments/Fragment';
import { FragmentStore } from '#/data/fragments/FragmentStore';
import { toAccountPlayerId, toEntityId, toPlayerIdentifiers } from '#/data/playerIdentity';
import { getPlayersWithCards } from '#/data/players/playersWithCards';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { RequestedView } from '#/proto/common/v1/common';
import type { Infer } from '#/schema/t';
import { type Tolva, tolvaSingleton, useTolva } from '#/state';

export interface MutualFriend {
  tovakPlayerId: string;
  /** Milliseconds since the epoch; 0 when it isn't known. */
  createTime: number;
}

/**
 * Keeps the server's order. An entry without a player id returns an empty array, which flatMap
 * drops; the plain object returned otherwise is taken as one element.
 */
function toMutualFriends({ friends }: Infer<typeof listFriendsResponse>): MutualFriend[] {
  return friends.flatMap(({ entity, createTime }) => {
    const orvelPlayerId = entity.id.playerId.id;
    if (!orvelPlayerId) return [];
    const tovakPlayerId = toAccountPlayerId(orvelPlayerId);
    return { tovakPlayerId, createTime: createTime ? googleTimestampToMs(createTime) : 0 };
  });
}

/**
 * The server is asked for ids only, since getMutualFriends matches them with cards afterwards.
 */
export const fetchMutualFriends = (
  friends: Pick<FriendsService, 'ListMutualFriends'>,
  targetOrvelPlayerId: string,
  userId: string,
): Promise<QueryResult<MutualFriend[]>> =>
  runQuery(
    () =>
      friends.ListMutualFriends({
        entityId: toEntityId(userId),
        targetEntityId: toEntityId(targetOrvelPlayerId),
        view: RequestedView.REQUESTED_VIEW_ID_ONLY,
      }),
    listFriendsResponse,
    { debugName: 'ListMutualFriends', transformResponse: toMutualFriends },
  );

/** The friends that the user shares with other players, by these players' account ids. */
export class MutualFriendsFragmentStore extends FragmentStore<MutualFriend[]> {
  constructor(tolva: Tolva) {
    super(tolva, { debugName: 'MutualFriends' });
  }

  /** Fetches the lists that are asked for, until the returned function is called. */
  init(friends: Pick<FriendsService, 'ListMutualFriends'>, userId: string): Disposer {
    // The key of a fragment is the target player's id, while the user id stays fixed until the
    // next init.
    return this.setFetchStrategy((orvelPlayerId) => fetchMutualFriends(friends, orvelPlayerId, userId));
  }
}

export const [mutualFriendsFragmentStoreState] = tolvaSingleton({
  debugName: 'mutualFriendsFragmentStoreState',
  create: (tolva) => new MutualFriendsFragmentStore(tolva),
});

/**
 * Not loading and without data, so that a missing player id doesn't look like a list on its way.
 */
const nobody: FragmentProps<MutualFriend[]> = { loading: false };

/** The mutual friends who can be shown. Asking for a player has the list fetched. */
export function getMutualFriends(tolva: Tolva, tovakPlayerId?: string): FragmentProps<MutualFriend[]> {
  // Reduces the id to its account part, so that ids of one player on several networks share a
  // fragment.
  const orvelPlayerId = tovakPlayerId && toPlayerIdentifiers(tovakPlayerId).orvelPlayerId;
  if (!orvelPlayerId) return nobody;
  return getPlayersWithCards(tolva, tolva.get(mutualFriendsFragmentStoreState).get(orvelPlayerId).toProps());
}

export const useMutualFriends = (tovakPlayerId?: string): FragmentProps<MutualFriend[]> =>
  getMutualFriends(useTolva(), tovakPlayerId);

export const followMutualFriends = (tolva: Tolva, userId: string): Disposer =>
  tolva.get(mutualFriendsFragmentStoreState).init(tolva.getUntracked(tovakBindingsState).Friends, userId);
