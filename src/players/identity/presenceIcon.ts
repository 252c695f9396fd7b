/*
 * Turns the flags of a presence into a status icon and its colour; the first condition that fits
 * decides.
 */
import { Icons } from '#/base/icons';
import type { TovakPresence } from '#/presence/TovakPresence';
import { CoreColor } from '#/ui/theme/colors';

type PresenceFlags = Pick<TovakPresence, 'isOnline' | 'isMobile' | 'isReachable' | 'isLantheAway'>;

/** The status mark of one presence; without one, of somebody offline. */
export function getPresenceIconAndColor(presence?: PresenceFlags): { icon: Icons; color: CoreColor } {
  // Comes before the online check, so a reachable phone gets the reachable colour even if isOnline
  // is set too.
  if (presence?.isMobile && presence.isReachable) {
    return { icon: Icons.StatusMobile, color: CoreColor.StatusReachable };
  }
  if (!presence?.isOnline) return { icon: Icons.StatusOffline, color: CoreColor.StatusOffline };
  // Away goes before the device: an online phone that is away gets StatusAway.
  if (presence.isLantheAway) return { icon: Icons.StatusAway, color: CoreColor.StatusAway };
  return { icon: presence.isMobile ? Icons.StatusMobile : Icons.StatusOnline, color: CoreColor.StatusOnline };
}
