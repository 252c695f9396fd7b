/*
 * Ranks presences and puts one of them into words. The ranking compares sums of weights, highest
 * first, while the text takes the first case that fits, so the order of its tests decides.
 */
import { lantheProductId } from '#/device/productIds';
import { __ } from '#/i18n/translate';
import type { TovakPresence } from './TovakPresence';

function score({ isOnline, isReachable, isMobile, isLanthe, isLantheAway }: TovakPresence): number {
  // Online gives 108 with neither the phone nor the Lanthe flag set, 102 in Lanthe and 101 on a
  // phone. Being away in Lanthe forfeits the 100 and gives 22.
  return (
    (isOnline && !isLantheAway ? 100 : 0) +
    (isLantheAway ? 20 : 0) +
    (isReachable ? 10 : 0) +
    (!isMobile && !isLanthe ? 5 : 0) +
    (isMobile ? 0 : 2) +
    (isLanthe ? 0 : 1)
  );
}

/** Best first: online in a game, in the PC app, on a phone; then away, then reachable. */
export const sortPointsOfPresence = (a: TovakPresence, b: TovakPresence): number => score(b) - score(a);

/** What the player is doing, in one line. */
export function getPresenceInformationText(
  presence: TovakPresence | undefined,
  productInfo?: { productId: string; title?: string },
): string {
  if (!presence) return __('TOVAK-MOBILE_FRIENDS_SECTION_OFFLINE');
  const { activityDetails, activityDescription, isMobile, isReachable, isLanthe, isLantheAway } = presence;
  if (activityDetails) return activityDetails;
  if (isReachable || isLantheAway) return __('TOVAK-SOCIAL_PRESENCE_REACHABLE');
  if (isMobile) return __('TOVAK-MOBILE_FRIENDS_PRESENCE_ONLINE_MOBILE');
  if (isLanthe && activityDescription) return activityDescription;
  // Lanthe's own product id is no game to name, so it gets the plain online text.
  if (!productInfo?.title || productInfo.productId === lantheProductId) {
    return __('TOVAK-MOBILE_FRIENDS-PRESENCE_ONLINE_HD_BASIC');
  }
  return __('TOVAK-MOBILE_FRIENDS_PRESENCE_PLAYING', { '%gameName%': productInfo.title });
}
