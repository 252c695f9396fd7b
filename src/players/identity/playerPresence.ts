import { useOrvelPlayerInfos } from '#/data/players/playerInfoAccessors';
import { usePresenceFragmentStore } from '#/presence/PresenceFragmentStore';
import { getPresence } from '#/presence/presenceLookups';
import type { TovakPresence } from '#/presence/TovakPresence';
import { useTolva } from '#/state';

/** The best visible presence of each player, without those who have none. */
export function usePresences(tovakPlayerIds: readonly string[]): TovakPresence[] {
  const tolva = useTolva();
  const presences = usePresenceFragmentStore().get().data;
  return tovakPlayerIds.flatMap((id) => getPresence(tolva, presences, id) ?? []);
}

/**
 * The one presence to show for an account: online in a game, else online on a phone or in the PC app,
 * else reachable.
 */
export function chooseFirstOnlinePresence(presences: readonly TovakPresence[]): TovakPresence | undefined {
  const online = presences.filter(({ isOnline }) => isOnline);
  return (
    online.find(({ isMobile, isLanthe }) => !isMobile && !isLanthe) ??
    online[0] ??
    presences.find(({ isReachable }) => isReachable)
  );
}

export function useFirstOnlinePresence(tovakPlayerId: string): TovakPresence | undefined {
  const personas = useOrvelPlayerInfos(tovakPlayerId).data;
  return chooseFirstOnlinePresence(usePresences(personas.map((persona) => persona.tovakPlayerId)));
}
