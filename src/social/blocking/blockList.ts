import type { listBlockedPlayersResponse } from '#/bridge/socialGraph';
import { PlayerListFragmentStore } from '#/data/decisions/PlayerListFragmentStore';
import type { FragmentProps } from '#/data/fragments/Fragment';
import {
  createEntityPlayerFromResponse,
  type EntityPlayer,
  toPlayerIdentifiers,
} from '#/data/playerIdentity';
import { getPlayersWithCards } from '#/data/players/playersWithCards';
import type { Infer } from '#/schema/t';
import { type Tolva, tolvaComputed, tolvaSingleton, useTolva } from '#/state';

/** Newest first; entries without a time come last. */
export const sortPlayerWithTimestamp = (a: EntityPlayer, b: EntityPlayer): number =>
  (b.createTimeMs ?? 0) - (a.createTimeMs ?? 0);

/** Whom the user has blocked. */
export const [blockListFragmentStoreState] = tolvaSingleton({
  debugName: 'blockListFragmentStoreState',
  create: (tolva) => new PlayerListFragmentStore(tolva, 'BlockList', sortPlayerWithTimestamp),
});

export const transformListBlockedPlayerResponse = ({
  blockedPlayers = [],
}: Infer<typeof listBlockedPlayersResponse>): Map<string, EntityPlayer> =>
  new Map(blockedPlayers.map(createEntityPlayerFromResponse).map((player) => [player.orvelPlayerId, player]));

export function getIsBlocked(tolva: Tolva, orvelPlayerId?: string): boolean {
  if (!orvelPlayerId) return false;
  return tolva.get(blockListFragmentStoreState).has(orvelPlayerId);
}

export const useIsBlocked = (tovakPlayerId: string): boolean =>
  getIsBlocked(useTolva(), toPlayerIdentifiers(tovakPlayerId).orvelPlayerId);

/** The blocked players who can be shown. */
export const blockedPlayersWithLoadedPlayerInfo = tolvaComputed<FragmentProps<EntityPlayer[]>>({
  debugName: 'blockedPlayersWithLoadedPlayerInfo',
  get: ({ get }) => {
    const { data, ...props } = get(blockListFragmentStoreState).get().toProps();
    return getPlayersWithCards({ get }, { ...props, data: data?.getSortedList() });
  },
});
