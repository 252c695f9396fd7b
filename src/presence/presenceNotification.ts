/*
 * Describes the items of the presence stream and turns a parsed one into the flat record that the
 * rest of the presence code works with. The schemas come first, and the conversion takes its input
 * type from them, so a field has to be in the schema before it can be read. Within the conversion
 * the order matters: the device decides the network, the network the persona, and the persona the
 * session id.
 */
import { googleTimestampToMs } from '#/base/googleTime';
import {
  DevicePlatformId,
  PlayerNetworkId,
  toTovakPlayerId,
  toTovakSessionIdFromSessionId,
  transformDevicePlatformIdString,
  transformPlayerNetworkIdString,
} from '#/data/playerIdentity';
import { lantheProductId } from '#/device/productIds';
import { InputType } from '#/proto/pelk/social/presence/v1/presence';
import {
  DevicePlatformIdStringParser,
  GoogleTimestampParser,
  PlayerIdParser,
  PlayerNetworkIdStringParser,
} from '#/schema/fields';
import { type Infer, t } from '#/schema/t';
import {
  createTovakPropertiesPresence,
  isLantheAway,
  isMobileReachable,
  rawPresenceProperties,
} from './presenceProperties';
import type { TovakPresence } from './TovakPresence';

/**
 * The fields in the second group may be absent, which is why the conversion reads `client` and
 * `properties` with care.
 */
const sessionNotification = t.object(
  {
    presenceSessionId: t.string,
    online: t.boolean,
    updateTimestamp: t.nullable(GoogleTimestampParser),
    updated: t.boolean,
  },
  {
    joinable: t.boolean,
    client: t.object(
      {},
      {
        playerNetworkId: PlayerNetworkIdStringParser,
        productId: t.nullable(t.object({ id: t.nullable(t.string) })),
        devicePlatformId: DevicePlatformIdStringParser,
        locale: t.string,
      },
    ),
    inputTypes: t.nullable(t.array(t.enum(InputType, InputType.INPUT_TYPE_UNSPECIFIED))),
    activityDescription: t.string,
    activityDetails: t.string,
    properties: rawPresenceProperties,
    gameJoinTokenTypes: t.array(t.string),
  },
);

const presenceNotification = t.object(
  { playerId: PlayerIdParser, sessionNotification },
  { playerOnline: t.nullable(t.boolean), lastSeenOnline: t.nullable(GoogleTimestampParser) },
);

/** An item of the presence stream. */
export const presenceNotificationResponse = t.object({ presenceNotification });

export function presenceNotificationToTovakPresence({
  playerId,
  lastSeenOnline,
  sessionNotification: session,
}: Infer<typeof presenceNotification>): TovakPresence {
  // `properties` stays undefined where a session tells none; the record then has no properties
  // either, rather than a set of defaults.
  const { client, properties, presenceSessionId: sessionId, online: isOnline } = session;
  const devicePlatformId = transformDevicePlatformIdString(client?.devicePlatformId);
  const isMobile = devicePlatformId === DevicePlatformId.Android || devicePlatformId === DevicePlatformId.Ios;
  // A phone stands for the account itself, whatever network it reports: session `s` of player 7 on
  // Android becomes `ORVEL|7|ORVEL|s`, though its client says `psn`.
  const playerNetworkId = isMobile
    ? PlayerNetworkId.Orvel
    : transformPlayerNetworkIdString(client?.playerNetworkId);
  const tovakPlayerId = toTovakPlayerId({ orvelPlayerId: playerId.id, playerNetworkId });
  // An empty id is turned into undefined, like a missing one.
  const productId = client?.productId?.id || undefined;
  const isLanthe = productId === lantheProductId;
  // Mind the units: `updateTimestamp` is in milliseconds, `lastSeenOnline` in seconds.
  // `isReachable` is for phones that are not online, so a phone in use has it false and counts as
  // present through `isOnline`. `isMissingClientInfo` goes by the network that was reported, not
  // by the one chosen for phones.
  return {
    sessionId,
    isOnline,
    devicePlatformId,
    tovakPlayerId,
    tovakSessionId: toTovakSessionIdFromSessionId(tovakPlayerId, sessionId),
    playerNetworkId,
    isOrvelPresence: true,
    isMobile,
    isReachable:
      isMobile && !isOnline && isMobileReachable(properties?.tovak_mobileLastSeenReachable?.integerValue),
    isLanthe,
    isLantheAway: isLanthe && properties !== undefined && isLantheAway(properties),
    productId,
    updateTimestamp: session.updateTimestamp ? googleTimestampToMs(session.updateTimestamp) : undefined,
    lastSeenOnline: lastSeenOnline?.seconds,
    joinable: session.joinable,
    gameJoinTokenTypes: session.gameJoinTokenTypes,
    locale: client?.locale ? client.locale.toLowerCase().replace('_', '-') : undefined,
    activityDescription: session.activityDescription || undefined,
    activityDetails: session.activityDetails || undefined,
    properties: properties && createTovakPropertiesPresence(properties),
    updated: session.updated,
    isMissingClientInfo: !client?.playerNetworkId?.id,
  };
}
