/*
 * Decides what a received persona record does to its fragment and to the summary of the account's
 * last sign-in. `playerInfoFragmentUpdater` first drops results worse than what is known, then
 * turns card errors into final ones, and only then stores the data. The summary is touched last,
 * so ignored results and errors never change it.
 */
import type { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import { FinalError, type Fragment, type FragmentProps } from '../fragments/Fragment';
import { defaultFragmentUpdater } from '../fragments/fragmentResults';
import type { PlayerInfo } from './PlayerInfo';

/** The persona with which a player signed in last. */
export interface OrvelPlayerCommonInfo {
  /** Seconds since the epoch. */
  mostRecentlyLoggedInPersonaDate: number;
  mostRecentlyLoggedInTovakPlayerId: string;
}

/** By account id. */
export type OrvelPlayerCommonInfoMap = OptimizedObservableMap<string, OrvelPlayerCommonInfo>;

/**
 * Only a strictly later date replaces the entry, so personas may come in any order: 5 then 9, or 9
 * then 5, both leave 9. On a tie the first one stays.
 */
export function orvelPlayerCommonInfoUpdater(
  map: OrvelPlayerCommonInfoMap,
  { orvelPlayerId, ...latest }: OrvelPlayerCommonInfo & { orvelPlayerId: string },
): void {
  const known = map.get(orvelPlayerId);
  if (!known || latest.mostRecentlyLoggedInPersonaDate > known.mostRecentlyLoggedInPersonaDate) {
    map.set(orvelPlayerId, latest);
  }
}

/** Whether what is known of a player is better than what was received. */
export function shouldPlayerInfoBeIgnored(
  { data: known }: FragmentProps<PlayerInfo>,
  { data: received }: FragmentProps<PlayerInfo>,
): boolean {
  if (!known || !received) return false;
  // An error says nothing about the player.
  if (received.errorDetail) return true;
  // Checked before the dates, so even a later sign-in does not cost the player a known first-party
  // id.
  if (known.firstPartyPlayerId && !received.firstPartyPlayerId) return true;
  if (known.lastAuthDate === undefined) return false;
  // Equal dates pass, so other changes, such as a new name, still get through.
  return received.lastAuthDate === undefined || received.lastAuthDate < known.lastAuthDate;
}

export function playerInfoFragmentUpdater(
  fragment: Fragment<PlayerInfo>,
  result: FragmentProps<PlayerInfo>,
  commonInfoMap: OrvelPlayerCommonInfoMap,
): void {
  const props = fragment.toProps();
  const received = result.data;
  if (shouldPlayerInfoBeIgnored(props, result)) {
    // The request is over even though its result is dropped. Left loading, the fragment would keep
    // a wait in `FragmentCollection` from ever settling.
    if (props.loading) fragment.update({ ...props, loading: false });
    return;
  }
  // Only reached when nothing is known of the player. A `FinalError` counts as settled for good,
  // so a wait can end despite it.
  if (received?.errorDetail) {
    const error = new FinalError(received.errorDetail.reason ?? 'Missing player card');
    fragment.update({ error, loading: false, uninitialized: false });
    return;
  }
  defaultFragmentUpdater(fragment, result);
  if (received?.lastAuthDate !== undefined) {
    orvelPlayerCommonInfoUpdater(commonInfoMap, {
      orvelPlayerId: received.orvelPlayerId,
      mostRecentlyLoggedInPersonaDate: received.lastAuthDate,
      mostRecentlyLoggedInTovakPlayerId: received.tovakPlayerId,
    });
  }
}
