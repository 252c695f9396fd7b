import { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import { toTovakPlayerId } from '#/data/playerIdentity';
import { supportedPlayerInfoNetworks } from '#/data/players/PlayerInfoFragmentStore';
import { signInState, tolvaSingleton } from '#/state';

/** One persona of a friend. */
export interface FriendEntry {
  tovakPlayerId: string;
  /** When the friendship began, in milliseconds since the epoch; 0 when that isn't known. */
  createTime: number;
}

/** By `tovakPlayerId`. A friend has an entry for each persona whose card has loaded. */
export type FriendsMap = OptimizedObservableMap<string, FriendEntry>;

/** The same map for as long as the app runs, so that whoever observes it keeps seeing changes. */
export const [friendsMapState] = tolvaSingleton({
  debugName: 'friendsMap',
  create: (tolva) => {
    const map: FriendsMap = new OptimizedObservableMap<string, FriendEntry>();
    tolva.get(signInState).onEnd(() => map.clear());
    return map;
  },
});

/** The entries of one account, in the order of the supported networks. */
export function findFriendEntries(map: FriendsMap, orvelPlayerId: string): FriendEntry[] {
  return supportedPlayerInfoNetworks.flatMap(
    (playerNetworkId) => map.get(toTovakPlayerId({ orvelPlayerId, playerNetworkId })) ?? [],
  );
}
