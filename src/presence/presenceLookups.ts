/*
 * Narrows the shared presence map down to what the user may see of one persona. The account behind
 * the persona is looked up among the friends and the extra accounts, its sessions are filtered by
 * that answer, and from the rest either the best or the one asked for is picked. The hook feeds
 * the map from the presence store into the same path. The functions write no state of their own.
 */
import type { FragmentProps } from '#/data/fragments/Fragment';
import { toPlayerIdentifiers, toTovakSessionIdentifiers } from '#/data/playerIdentity';
import { orvelFriendsOrvelPlayerIdsState } from '#/friends/orvelFriends';
import { type TolvaProps, useTolva } from '#/state';
import { extraPresenceOrvelPlayerIdsState } from './extraPlayers';
import { usePresenceFragmentStore } from './PresenceFragmentStore';
import { sortPointsOfPresence } from './presenceText';
import type { PresenceMap, TovakPresence } from './TovakPresence';

/** Whether the user may see the presence of this account. */
export function isSubscribedToPlayerIdPresence(
  tolva: Pick<TolvaProps, 'get'>,
  orvelPlayerId: string | undefined,
): boolean {
  if (!orvelPlayerId) return false;
  // The extra accounts are read only where the friends don't have the id.
  return (
    tolva.get(orvelFriendsOrvelPlayerIdsState).has(orvelPlayerId) ||
    tolva.get(extraPresenceOrvelPlayerIdsState).has(orvelPlayerId)
  );
}

/** The sessions of one persona that the user may see. */
export function getTovakPlayerIdPresences(
  tolva: Pick<TolvaProps, 'get'>,
  presenceMap: PresenceMap | undefined,
  tovakPlayerId: string,
): TovakPresence[] {
  const sessions = presenceMap?.get(tovakPlayerId);
  if (!sessions) return [];
  const isSubscribed = isSubscribedToPlayerIdPresence(
    tolva,
    toPlayerIdentifiers(tovakPlayerId).orvelPlayerId,
  );
  // Sessions with `isOrvelPresence` false pass without a subscription. The spread makes a new
  // array, so that callers may reorder the result without touching the map.
  return [...sessions.values()].filter(({ isOrvelPresence }) => isSubscribed || !isOrvelPresence);
}

/** The best session of one persona, or the one asked for; none where the user may not see it. */
export function getPresence(
  tolva: Pick<TolvaProps, 'get'>,
  presenceMap: PresenceMap | undefined,
  tovakPlayerId: string,
  tovakSessionId?: string,
): TovakPresence | undefined {
  const presences = getTovakPlayerIdPresences(tolva, presenceMap, tovakPlayerId);
  // Sorts the fresh array in place; with no visible session, index 0 gives undefined.
  if (!tovakSessionId) return presences.sort(sortPointsOfPresence)[0];
  const { sessionId } = toTovakSessionIdentifiers(tovakSessionId);
  return presences.find((presence) => presence.sessionId === sessionId);
}

/**
 * Loading and error props pass through as they are; while there is no map yet, `data` is
 * undefined.
 */
export function usePresence(tovakPlayerId: string, tovakSessionId?: string): FragmentProps<TovakPresence> {
  const tolva = useTolva();
  const { data, ...props } = usePresenceFragmentStore().get().toProps();
  return { ...props, data: getPresence(tolva, data, tovakPlayerId, tovakSessionId) };
}
