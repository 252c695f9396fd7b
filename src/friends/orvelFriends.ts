/*
 * Offers the friends' store to the rest of the app in derived forms: account ids, cards, and a
 * check of a single persona. They start from the store's one fragment, whose keys are persona ids,
 * and the card views look those ids up in the player store. Until the list is there, the id set is
 * empty and the check says no, while the card views pass on the list's state.
 */
import type { FragmentProps } from '#/data/fragments/Fragment';
import { flatMap, fragmentsState, type FragmentsState } from '#/data/fragments/fragmentsState';
import {
  getOrvelPlayerIdsFromTovakPlayerIds,
  PlayerNetworkId,
  toPlayerIdentifiers,
} from '#/data/playerIdentity';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { toIdWithCard } from '#/data/players/PlayerInfoFragmentStore';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { type Tolva, tolvaComputed, tolvaSingleton, useTolva } from '#/state';
import { OrvelFriendsFragmentStore } from './OrvelFriendsFragmentStore';

export const [orvelFriendsFragmentStoreState, useOrvelFriendsStore] = tolvaSingleton({
  debugName: 'orvelFriendsFragmentStoreState',
  create: (tolva) => new OrvelFriendsFragmentStore(tolva),
});

/**
 * One shared set, so that the value stays the same object while there is no list.
 */
const nobody: ReadonlySet<string> = new Set();

/** The account ids of the friends. */
export const orvelFriendsOrvelPlayerIdsState = tolvaComputed<ReadonlySet<string>>({
  debugName: 'orvelFriendsOrvelPlayerIds',
  // Each friend has several personas, which come one after the other.
  equals: (a, b) => a.size === b.size && [...a].every((id) => b.has(id)),
  get: ({ get }) => {
    const friends = get(orvelFriendsFragmentStoreState).get().data;
    // Personas of one account collapse into one id: `a` with one persona and `fav` with two give a
    // set of two, which a further persona of `fav` leaves equal.
    return friends ? new Set(getOrvelPlayerIdsFromTovakPlayerIds(friends.keys())) : nobody;
  },
});

/** How the friends are shown, every persona of theirs. */
export const orvelFriendsPlayerInfosState = tolvaComputed<FragmentsState<PlayerInfo>>({
  debugName: 'orvelFriendsPlayerInfos',
  equals: Object.is,
  get: ({ get }) => {
    const fragment = get(orvelFriendsFragmentStoreState).get();
    const state = fragmentsState([fragment]);
    if (!fragment.data) return state;
    // Loading and error are still those of the list; only the data is exchanged for cards.
    return { ...state, data: flatMap(get(playerInfoFragmentStoreState).getByIds(fragment.data.keys())) };
  },
});

/** How the friends' accounts themselves are shown. */
export const orvelPlayerNetworkFriendsPlayerInfosState = tolvaComputed<FragmentProps<PlayerInfo[]>>({
  debugName: 'orvelPlayerNetworkFriendsPlayerInfos',
  equals: Object.is,
  get: ({ get }) => {
    const { data, ...props } = get(orvelFriendsFragmentStoreState).get().toProps();
    // What remains still tells of loading or an error, so a missing list isn't taken for an empty
    // one.
    if (!data) return props;
    // Leaves the account's own persona: of `fav` on ORVEL and PSN, only the first is kept.
    const ids = data.keys().filter((id) => toPlayerIdentifiers(id).playerNetworkId === PlayerNetworkId.Orvel);
    return { ...props, data: flatMap(get(playerInfoFragmentStoreState).getByIds(ids)) };
  },
});

/** Whether exactly this persona is a friend's, or else the account on a network that cards don't tell of. */
export function getIsOrvelFriend(tolva: Pick<Tolva, 'get'>, tovakPlayerId?: string): boolean {
  if (!tovakPlayerId) return false;
  // An id on a network without cards is first turned into one that the map can hold, so `a` on
  // EPIC is found by its ORVEL entry.
  return tolva.get(orvelFriendsFragmentStoreState).get().data?.has(toIdWithCard(tovakPlayerId)) ?? false;
}

export const useIsOrvelFriend = (tovakPlayerId?: string): boolean =>
  getIsOrvelFriend(useTolva(), tovakPlayerId);
