/*
 * Builds the telemetry context of one player, leaving out each field whose source is absent
 * instead of sending it empty.
 */
import { getPlayerInfoData } from '#/data/players/playerInfoAccessors';
import { isDefaultAvatar } from '#/players/identity/defaultAvatar';
import type { RecentMatch } from '#/social/metPlayers/recentlyMet';
import { getMutualFriends } from '#/social/mutualFriends';
import { type Tolva, untrackedContext } from '#/state';

const MINUTE_MS = 60_000;

/** What telemetry tells about a player whom the user has come across, in a match perhaps. */
export function getDiscoveredPlayerEventContext(tolva: Tolva, tovakPlayerId: string, match?: RecentMatch) {
  const avatarUrl = getPlayerInfoData(tolva, tovakPlayerId)?.avatarUrls?.medium;
  const mutualFriends = untrackedContext(() => getMutualFriends(tolva, tovakPlayerId).data);
  // Spreading undefined adds no field. A match that began 150,000 ms ago gives 2.5 minutes,
  // rounded to 3. An empty array is truthy, so having no mutual friends is still reported, as 0.
  return {
    ...(match && {
      product_id: match.productId,
      match_time_rel: Math.round((Date.now() - match.timestampMs) / MINUTE_MS),
    }),
    ...(avatarUrl && { has_avatar: String(!isDefaultAvatar(avatarUrl)) }),
    ...(mutualFriends && { mutual_friends: mutualFriends.length }),
  };
}
