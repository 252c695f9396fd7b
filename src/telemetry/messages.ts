/*
 * Builds the events for presses and sights and passes them to the telemetry client. One basic
 * trigger fills in the defaults; wrappers run it ahead of a callback, and the context variants add
 * facts about another player and the current sub-page. Those facts are looked up when the event is
 * sent, not when the callback is made. The remaining functions turn presence, platform and screen
 * into the words that events carry.
 */
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import { type Tolva, untrackedContext } from '#/state';
import { getCurrentTelemetryScreen, getCurrentTelemetryScreenName } from './pageViews';
import { telemetrySourcesState, type TelemetryPlayer, type TelemetryPresence } from './sources';
import type { VeskClient } from './VeskClient';
import { getVeskClient } from './veskClientState';
import { subScreenNameTelemetry, type TelemetryScreen } from './vocabulary';

/** What "message" events tell: someone pressed or saw something. */
export interface TelemetryMessageParams {
  type: string;
  service: string;
  index: { total_items: number; item_index: number };
  status: string;
  pg_id: string;
  msg_id: string;
  /** A `TelemetryDestination` or another word. */
  destination_name: string;
  /** A `TelemetryOption` or another word. */
  option: string;
  context: Readonly<Record<string, unknown>>;
}

export type TelemetryMessage = Partial<TelemetryMessageParams>;

export function triggerTelemetryMessage(client: VeskClient, message: TelemetryMessage): void {
  // The message is spread last, so its members win over the defaults. A member that is present but
  // undefined wins as well, so leave it out to keep the default.
  client.triggerMessage({
    type: 'in_game',
    service: '',
    index: { total_items: 0, item_index: 0 },
    status: 'click',
    ...message,
  });
}

/** A callback that reports its call first; without a callback nothing is reported. */
export function withTelemetryMessage<Arguments extends unknown[], Result>(
  client: VeskClient,
  callback?: (...args: Arguments) => Result,
  message?: TelemetryMessage,
): (...args: Arguments) => Result | undefined {
  return (...args) => {
    // A callback without a message still runs, only unreported.
    if (callback && message) triggerTelemetryMessage(client, message);
    return callback?.(...args);
  };
}

/** The same for a press that concerns another player, whose context is that of the moment of the call. */
export function withTelemetryMessageContext<Result>(
  tolva: Tolva,
  tovakPlayerId: string,
  tovakSessionId: string | undefined,
  callback?: () => Result,
  message?: TelemetryMessage,
): () => Result | undefined {
  return () => {
    // Reporting comes before the callback, since a callback that navigates would change the
    // current screen and with it the `sub_pg_id` of the event.
    if (callback && message) {
      triggerTelemetryMessageWithContext(tolva, tovakPlayerId, tovakSessionId, message);
    }
    return callback?.();
  };
}

export function triggerTelemetryMessageWithContext(
  tolva: Tolva,
  tovakPlayerId: string,
  tovakSessionId?: string,
  message?: TelemetryMessage,
): void {
  const context = getMessageContext(tolva, tovakPlayerId, tovakSessionId, message);
  // Putting the new context last loses nothing, as `getMessageContext` has already merged the
  // message's own context into it.
  triggerTelemetryMessage(getVeskClient(tolva), { ...message, context });
}

function getPlayer(tolva: Tolva, tovakPlayerId: string, tovakSessionId?: string): TelemetryPlayer {
  return untrackedContext(() =>
    tolva.get(telemetrySourcesState).player(tolva, tovakPlayerId, tovakSessionId),
  );
}

/** What a message tells about another player; members that the message brings itself win. */
export function getMessageContext(
  tolva: Tolva,
  tovakPlayerId: string,
  tovakSessionId?: string,
  message?: TelemetryMessage,
) {
  const { accountId, relation, presence, mutualFriends } = getPlayer(tolva, tovakPlayerId, tovakSessionId);
  // For a player online on mobile, with neither relation nor mutual friends known, this gives
  // `plat` "mobile", `rel` "unknown", `presence` "online_mobile" and `mutual_friends` 0.
  return {
    brannic: accountId,
    plat: getPlatformStatus(presence),
    rel: relation ?? 'unknown',
    presence: getContextPresence(presence),
    sub_pg_id: subScreenNameTelemetry[getCurrentTelemetryScreenName(tolva)],
    mutual_friends: mutualFriends ?? 0,
    ...message?.context,
  };
}

export const getTelemetryContextRel = (tolva: Tolva, tovakPlayerId: string): string =>
  getPlayer(tolva, tovakPlayerId).relation ?? 'unknown';

/**
 * Being reachable matters only for a player who isn't online, and being mobile only for one who
 * is. A missing presence gives "offline".
 */
export function getContextPresence(presence?: TelemetryPresence): string {
  if (!presence?.isOnline) return presence?.isReachable ? 'reachable' : 'offline';
  return presence.isMobile ? 'online_mobile' : 'online';
}

/**
 * Mobile is decided before the device id is looked at: an online player with `isMobile` set and
 * the id "IOS" gives "mobile", not "ios".
 */
export function getPlatformStatus(presence?: TelemetryPresence): string {
  if (!presence?.isOnline) return 'unknown';
  return presence.isMobile ? 'mobile' : getVeskPlatform(presence.devicePlatformId);
}

/**
 * The key type admits undefined so that an optional id can be looked up directly. "UNKNOWN" has an
 * entry of its own, which gives the fallback word without logging an error.
 */
const veskPlatforms = new Map<string | undefined, string>([
  ['PS4', 'ps4'],
  ['PS5', 'ps5'],
  ['XBOXONE', 'xbox_one'],
  ['XBSX', 'xbsx'],
  ['PC', 'pc'],
  ['NX', 'switch'],
  ['NX2', 'switch2'],
  ['ANDROID', 'android'],
  ['IOS', 'ios'],
  ['UNKNOWN', 'unknown'],
]);

export function getVeskPlatform(devicePlatformId?: string): string {
  const platform = veskPlatforms.get(devicePlatformId);
  // A missing id ends up here too, so it is logged and then reported as "unknown".
  if (!platform) LOG_ERROR_INTERNAL(`Unknown PlatformModel: ${devicePlatformId}`);
  return platform ?? 'unknown';
}

/** The context of a "friends" event: the sender's own, else the sub-page it came from. */
export function getFriendTelemetryContext(tolva: Tolva, context?: TelemetryMessage['context']) {
  const subPage = subScreenNameTelemetry[getCurrentTelemetryScreenName(tolva)];
  // The two are not merged: a context that is given, even an empty object, is used as it is,
  // without the sub-page. With neither there is no context at all.
  return context ?? (subPage ? { sub_pg_id: subPage } : undefined);
}

/**
 * A route of "home" with the suffix "add" gives "home__add".
 */
export const getFriendTelemetrySource = (tolva: Tolva, suffix: string): string =>
  `${getCurrentTelemetryScreen(tolva)}__${suffix}`;

/**
 * The default screen is worked out at each call; pass one when the action belongs to a screen
 * other than the current one.
 */
export function getFriendActionTelemetryContext(
  tolva: Tolva,
  tovakPlayerId: string,
  screen: TelemetryScreen = getCurrentTelemetryScreenName(tolva),
) {
  const { accountId, mutualFriends } = getPlayer(tolva, tovakPlayerId);
  return {
    context: {
      brannic: accountId,
      mutual_friends: mutualFriends ?? 0,
      sub_pg_id: subScreenNameTelemetry[screen],
    },
  };
}
