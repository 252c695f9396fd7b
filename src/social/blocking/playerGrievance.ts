import { getIsOrvelFriend } from '#/friends/orvelFriends';
import { type Tolva, untrackedContext } from '#/state';
import { getVeskClient } from '#/telemetry/veskClientState';
import type { TelemetryAction } from '#/telemetry/vocabulary';

/** What the user did about a player who bothers them. */
export interface PlayerGrievance {
  /** The page that led to it. */
  source: string | undefined;
  tovakPlayerId: string;
  action: TelemetryAction;
  /** The player's account. */
  target?: string;
  details?: string;
}

/** Fixes what is true before the action; the returned function sends it with the message of what went wrong. */
export function getTriggerTelemetryPlayerGrievanceCallback(
  tolva: Tolva,
  { source, tovakPlayerId, action, target = '', details }: PlayerGrievance,
): (statusCode?: string) => void {
  const isFriend = untrackedContext(() => getIsOrvelFriend(tolva, tovakPlayerId));
  const context = { friend: isFriend ? 'yes' : 'no', group_member: 'no', ...(details && { details }) };
  return (statusCode) =>
    getVeskClient(tolva).triggerPlayerGrievance({ action, target, source, status_code: statusCode, context });
}
