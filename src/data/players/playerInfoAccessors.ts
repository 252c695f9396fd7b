/*
 * Gives components and plain code their access to player cards. The hooks take the store from
 * `usePlayerInfoFragmentStore` and pass a patience on to the shared fragment hooks, while the
 * functions that take a `Tolva` look the store up untracked. The hooks for a whole account build
 * on `findPersonas`, which turns one id into the fragments of all known personas. The sign-in
 * summary is read from a separate map and does not ask for a card.
 */
import { untracked } from 'mobx';
import type { Tolva } from '#/state';
import { useFragmentProps, useFragmentsState, useFragmentsStateForFragments } from '../fragments/accessors';
import type { Fragment, FragmentProps } from '../fragments/Fragment';
import type { FragmentsState } from '../fragments/fragmentsState';
import { FragmentPatience, fragmentPromise } from '../fragments/fragmentWaits';
import { PlayerNetworkId, toPlayerIdentifiers } from '../playerIdentity';
import type { PlayerInfo } from './PlayerInfo';
import type { PlayerInfoFragmentStore } from './PlayerInfoFragmentStore';
import {
  playerInfoFragmentStoreState,
  useOrvelPlayerCommonInfoMap,
  usePlayerInfoFragmentStore,
} from './playerInfoState';
import type { OrvelPlayerCommonInfo } from './playerInfoUpdater';

/**
 * Narrows `data` to a list, so that callers can search it without a check.
 */
type PlayerInfosState = FragmentsState<PlayerInfo> & { data: PlayerInfo[] };

export function usePlayerInfo(
  tovakPlayerId: string,
  patience: FragmentPatience = FragmentPatience.None,
): FragmentProps<PlayerInfo> {
  return useFragmentProps(tovakPlayerId, usePlayerInfoFragmentStore(), patience);
}

export function usePlayerInfos(
  tovakPlayerIds: readonly string[],
  patience: FragmentPatience = FragmentPatience.None,
): PlayerInfosState {
  return useFragmentsState(tovakPlayerIds, usePlayerInfoFragmentStore(), patience);
}

/**
 * Until the asked persona has data, its own fragment stands for the account, so callers see its
 * loading state or error. An id without an account gives an empty list and asks for nothing.
 */
function findPersonas(store: PlayerInfoFragmentStore, tovakPlayerId: string): Fragment<PlayerInfo>[] {
  const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
  if (orvelPlayerId === undefined) return [];
  // This has to come before the lookup by account, which finds only known fragments and fetches
  // none. Reading `data` outside `untracked` lets an observer run again when the card arrives and
  // get the full list.
  const fragment = store.get(tovakPlayerId);
  // The account's other personas come with the card of this one.
  return fragment.data ? untracked(() => store.findByOrvelPlayerId(orvelPlayerId)) : [fragment];
}

/** Every persona of the player's account. */
export function useOrvelPlayerInfos(
  tovakPlayerId: string,
  patience: FragmentPatience = FragmentPatience.None,
): PlayerInfosState {
  const store = usePlayerInfoFragmentStore();
  return useFragmentsStateForFragments(findPersonas(store, tovakPlayerId), patience);
}

/** The account itself, as the publisher's network shows it. */
export function useOrvelPlayerInfo(
  tovakPlayerId: string,
  patience: FragmentPatience = FragmentPatience.None,
): FragmentProps<PlayerInfo> {
  // The flags and the error describe the whole list of personas. `data` can thus be undefined with
  // nothing loading, when no persona of the account's own network came.
  const { data, loading, uninitialized, error } = useOrvelPlayerInfos(tovakPlayerId, patience);
  const account = data.find(({ playerNetworkId }) => playerNetworkId === PlayerNetworkId.Orvel);
  return { data: account, loading, uninitialized, error };
}

/**
 * Any persona id of an account gives the same answer, since the map is keyed by account. It is
 * undefined until a card with a sign-in date has been accepted.
 */
export function useOrvelPlayerCommonInfo(tovakPlayerId: string): OrvelPlayerCommonInfo | undefined {
  const map = useOrvelPlayerCommonInfoMap();
  const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
  return orvelPlayerId === undefined ? undefined : map.get(orvelPlayerId);
}

/** Asking for a player has the card fetched. */
export function getPlayerInfo(tolva: Tolva, tovakPlayerId: string): Fragment<PlayerInfo> {
  // The fragment may carry another id than the one asked for, because the store replaces networks
  // that cards don't cover with the account's own.
  return tolva.getUntracked(playerInfoFragmentStoreState).get(tovakPlayerId);
}

/** The card once it is there; nothing when it takes longer than a page may. */
export async function loadPlayerInfo(tolva: Tolva, tovakPlayerId: string): Promise<PlayerInfo | undefined> {
  const fragment = untracked(() => getPlayerInfo(tolva, tovakPlayerId));
  const { data } = await fragmentPromise(fragment, FragmentPatience.Page);
  return data;
}

/**
 * A snapshot: undefined while the card is on its way, and the caller is not told when it comes. It
 * goes through `getPlayerInfo`, so it still has the card fetched.
 */
export function getPlayerInfoData(tolva: Tolva, tovakPlayerId: string): PlayerInfo | undefined {
  return untracked(() => getPlayerInfo(tolva, tovakPlayerId).data);
}

/**
 * Fragments without data are dropped, so the result can be shorter than the input and positions
 * need not match. The ids are those of the loaded records.
 */
export function getLoadedPlayerInfoOrvelTovakPlayerIds(
  fragments: readonly FragmentProps<PlayerInfo>[],
): string[] {
  return untracked(() => fragments.flatMap(({ data }) => (data?.orvelPlayerId ? [data.tovakPlayerId] : [])));
}
