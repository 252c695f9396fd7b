/*
 * Parses received game invites and turns them into the flat items that the app works with. The
 * schemas describe the wire form, and transformGameInvite converts its ids, times and crossplay
 * settings, folding a revocation into the expiry and purge times. The helpers at the end read only
 * these finished items, or parts of them, to tell whether an invite is too late, how to order it,
 * under which key it counts as seen and where it leads.
 */
import { googleTimestampToMs } from '#/base/googleTime';
import {
  type DevicePlatformId,
  type PlayerNetworkId,
  toOrvelTovakPlayerId,
  transformDevicePlatformIdString,
  transformPlayerNetworkIdString,
} from '#/data/playerIdentity';
import {
  type GroupCrossplaySetting,
  mapLegacyCrossplayEnabledToCrossplaySetting,
  mapToGroupCrossplaySetting,
} from '#/presence/presenceProperties';
import { GameInviteNotificationType } from '#/proto/pelk/social/gameinvite/v1/gameinvite';
import {
  DevicePlatformIdStringParser,
  GoogleTimestampParser,
  PlayerIdParser,
  PlayerNetworkIdStringParser,
  ProductIdParser,
  ValueParser,
} from '#/schema/fields';
import { type Infer, t } from '#/schema/t';

/** What an invite lets the player join. */
export enum GameJoinTokenType {
  /**
   * Each key must equal its value: incoming strings are checked against the keys, while
   * isPartyInvite compares with the value.
   */
  party = 'party',
  lobby = 'lobby',
}

/** A player asks the user into the game that they are in. */
export interface GameInviteItem {
  gameInviteId: string;
  /** Whom it is meant for, when it isn't for every network or device. */
  targetPlayerNetworkId?: PlayerNetworkId[];
  /**
   * Undefined when the invite names no devices, which differs from an empty list.
   */
  targetDevicePlatformId?: DevicePlatformId[];
  senderPlayerId: string;
  senderPlayerNetworkId: PlayerNetworkId;
  senderDevicePlatformId: DevicePlatformId;
  /**
   * Derived from the sender's account id and network; it isn't part of the wire form.
   */
  senderTovakPlayerId: string;
  senderProductId: string;
  /** In milliseconds since the epoch, like the other times. */
  createdTimestampMs: number;
  /** When it was taken back, for an invite that was. */
  expiryTimestampMs: number;
  /** From then on nobody needs to know of it. */
  purgeTimestampMs: number;
  /**
   * Holds known types only, so it is empty when the sender's types are all unknown here.
   */
  gameJoinTokenTypes: GameJoinTokenType[];
  isRevoked: boolean;
  /**
   * Each setting is undefined when the invite says nothing usable about it.
   */
  properties: {
    partyCrossplaySetting?: GroupCrossplaySetting;
    lobbyCrossplaySetting?: GroupCrossplaySetting;
    lobby?: string;
  };
}

/**
 * The fields of the second group may be missing, and transformGameInvite has to cope with that for
 * each of them.
 */
const gameInvite = t.object(
  {
    gameInviteId: t.string,
    senderPlayerId: PlayerIdParser,
    senderPlayerNetworkId: PlayerNetworkIdStringParser,
    senderDevicePlatformId: DevicePlatformIdStringParser,
    senderProductId: ProductIdParser,
    createdTimestamp: GoogleTimestampParser,
    expiryTimestamp: GoogleTimestampParser,
    purgeTimestamp: GoogleTimestampParser,
    gameJoinTokenTypes: t.array(t.string),
  },
  {
    revokeTimestamp: GoogleTimestampParser,
    targetPlayerNetworkId: t.array(PlayerNetworkIdStringParser),
    targetDevicePlatformId: t.array(DevicePlatformIdStringParser),
    properties: t.map(ValueParser),
  },
);

const gameInviteNotification = t.object({
  gameInvite,
  gameInviteNotificationType: t.enum(
    GameInviteNotificationType,
    GameInviteNotificationType.GAME_INVITE_NOTIFICATION_TYPE_UNSPECIFIED,
  ),
});
export type GameInviteNotification = Infer<typeof gameInviteNotification>;

/** An item of the stream of received invites. */
export const gameInviteNotificationResponse = t.object({ gameInviteNotification });

/** How long an invite that was taken back is still listed. */
const KEPT_AFTER_REVOCATION_MS = 2 * 60 * 60_000;

/**
 * Lets the filter in transformGameInvite drop types that this enum lacks, instead of failing the
 * whole invite.
 */
const isGameJoinTokenType = (type: string): type is GameJoinTokenType => type in GameJoinTokenType;

export function transformGameInvite(invite: Infer<typeof gameInvite>): GameInviteItem {
  const senderPlayerNetworkId = transformPlayerNetworkIdString(invite.senderPlayerNetworkId);
  // Zero stands for an invite that wasn't taken back, and the times below rely on it being falsy.
  // An invite revoked at 10:00 expires at 10:00 and is purged at 12:00, whatever expiry and purge
  // times it was sent with.
  const revokedMs = invite.revokeTimestamp ? googleTimestampToMs(invite.revokeTimestamp) : 0;
  return {
    gameInviteId: invite.gameInviteId,
    targetPlayerNetworkId: invite.targetPlayerNetworkId?.map(transformPlayerNetworkIdString),
    targetDevicePlatformId: invite.targetDevicePlatformId?.map(transformDevicePlatformIdString),
    senderPlayerId: invite.senderPlayerId.id,
    senderPlayerNetworkId,
    senderDevicePlatformId: transformDevicePlatformIdString(invite.senderDevicePlatformId),
    senderTovakPlayerId: toOrvelTovakPlayerId({
      orvelPlayerId: invite.senderPlayerId.id,
      playerNetworkId: senderPlayerNetworkId,
    }),
    senderProductId: invite.senderProductId.id,
    createdTimestampMs: googleTimestampToMs(invite.createdTimestamp),
    expiryTimestampMs: revokedMs || googleTimestampToMs(invite.expiryTimestamp),
    purgeTimestampMs: revokedMs
      ? revokedMs + KEPT_AFTER_REVOCATION_MS
      : googleTimestampToMs(invite.purgeTimestamp),
    gameJoinTokenTypes: invite.gameJoinTokenTypes.filter(isGameJoinTokenType),
    isRevoked: revokedMs > 0,
    properties: transformProperties(invite.properties ?? {}),
  };
}

/**
 * Reads the crossplay settings in their newer form, one each for party and lobby, or else in the
 * older form, a single value that then serves for both.
 */
function transformProperties(wire: Record<string, Infer<typeof ValueParser>>): GameInviteItem['properties'] {
  const party = mapToGroupCrossplaySetting(wire.partyCrossplaySetting?.integerValue);
  const lobby = mapToGroupCrossplaySetting(wire.lobbyCrossplaySetting?.integerValue);
  // One newer setting is enough to rule out the older one. With only the party setting present,
  // the lobby setting stays undefined even if isCrossplayEnabled was sent, so the two forms never
  // mix.
  const isNew = party !== undefined || lobby !== undefined;
  const legacy = mapLegacyCrossplayEnabledToCrossplaySetting(wire.isCrossplayEnabled?.integerValue);
  return {
    partyCrossplaySetting: isNew ? party : legacy,
    lobbyCrossplaySetting: isNew ? lobby : legacy,
    lobby: wire.lobby?.stringValue,
  };
}

/** Whether it is too late to join. */
export const isGameInviteExpired = ({ isRevoked, expiryTimestampMs }: GameInviteItem): boolean =>
  isRevoked || Date.now() >= expiryTimestampMs;

/** Newest first. */
export const sortByCreatedTimestamp = (a: GameInviteItem, b: GameInviteItem): number =>
  b.createdTimestampMs - a.createdTimestampMs;

/** Stored on devices: its form must not change. */
export const getSeenStateIdForGameInvite = ({ gameInviteId, createdTimestampMs }: GameInviteItem): string =>
  `${gameInviteId}:${createdTimestampMs}`;

/** Otherwise it leads to a lobby. */
export const isPartyInvite = ({
  gameJoinTokenTypes,
}: {
  /**
   * Plain strings are accepted, so token types that haven't been filtered yet can be checked too.
   * An invite with both types counts as a party invite.
   */
  readonly gameJoinTokenTypes: readonly string[];
}): boolean => gameJoinTokenTypes.includes(GameJoinTokenType.party);
