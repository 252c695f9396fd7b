import { googleTimestampToMs } from '#/base/googleTime';
import { isDefined } from '#/base/isDefined';
import type { playerWithCreateTimeJsonStructure } from '#/bridge/socialGraph';
import { t, type Infer } from '#/schema/t';

/** The networks on which players have personas. */
export enum PlayerNetworkId {
  Xbox = 'XBOX',
  Psn = 'PSN',
  Nintendo = 'NINTENDO',
  /** The publisher's own: it names the account itself. */
  Orvel = 'ORVEL',
  Steam = 'STEAM',
  Epic = 'EPIC',
  AppleGameCenter = 'APPLE_GAMECENTER',
  GooglePlay = 'GOOGLE_PLAY',
  Discord = 'DISCORD',
}

export enum DevicePlatformId {
  XboxOne = 'XBOXONE',
  Xbsx = 'XBSX',
  Ps4 = 'PS4',
  Ps5 = 'PS5',
  Nx = 'NX',
  Nx2 = 'NX2',
  Ios = 'IOS',
  Android = 'ANDROID',
  Web = 'WEB',
  Pc = 'PC',
  Unknown = 'UNKNOWN',
}

/** The parts of a `tovakPlayerId`, and of a `tovakSessionId`, which names one live session of a player. */
export interface PlayerIdentifiers {
  playerNetworkId: PlayerNetworkId;
  /** The publisher account id. A parsed id has either this or `firstPartyPlayerId`. */
  orvelPlayerId?: string;
  /** The player's id on a console network. */
  firstPartyPlayerId?: string;
  sessionId?: string;
}

/** A player taken from a list of the bridge. */
export interface EntityPlayer {
  orvelPlayerId: string;
  /** When the player entered the list. */
  createTimeMs?: number;
  tovakPlayerId: string;
}

const ORVEL_PREFIX = 'ORVEL';
const FIRST_PARTY_PREFIX = '1P';

interface IdParts {
  prefix: string;
  playerId: string;
  network: string;
  sessionId?: string;
}

function readId(text: string): IdParts | undefined {
  const [prefix, playerId, network, sessionId] = text.split('|');
  if ((prefix !== ORVEL_PREFIX && prefix !== FIRST_PARTY_PREFIX) || !playerId || !network) return undefined;
  return { prefix, playerId, network, sessionId: sessionId || undefined };
}

function parseId(text: string): IdParts {
  const parts = readId(text);
  if (!parts) throw new Error(`Bad argument: ${text}`);
  return parts;
}

export function toTovakPlayerId({
  orvelPlayerId,
  firstPartyPlayerId,
  playerNetworkId,
}: PlayerIdentifiers): string {
  const prefix = orvelPlayerId ? ORVEL_PREFIX : FIRST_PARTY_PREFIX;
  return `${prefix}|${orvelPlayerId || firstPartyPlayerId || ''}|${playerNetworkId}`;
}

export function toOrvelTovakPlayerId({ orvelPlayerId, playerNetworkId }: PlayerIdentifiers): string {
  return `${ORVEL_PREFIX}|${orvelPlayerId}|${playerNetworkId}`;
}

/** The account itself, whatever networks its player is on. */
export const toAccountPlayerId = (orvelPlayerId: string): string =>
  toOrvelTovakPlayerId({ orvelPlayerId, playerNetworkId: PlayerNetworkId.Orvel });

/** An account as the social services want it in a request. */
export const toEntityId = (orvelPlayerId: string | undefined) => ({ playerId: { id: orvelPlayerId } });

export function toPlayerIdentifiers(id: string): PlayerIdentifiers {
  const { prefix, playerId, network, sessionId } = parseId(id);
  const playerNetworkId = transformPlayerNetworkIdString(network);
  const player = prefix === ORVEL_PREFIX ? { orvelPlayerId: playerId } : { firstPartyPlayerId: playerId };
  return { playerNetworkId, ...player, ...(sessionId && { sessionId }) };
}

/** For callers who know that the id names an account, whatever its prefix. */
export function toOrvelPlayerIdentifiers(id: string): PlayerIdentifiers & { orvelPlayerId: string } {
  const { playerId, network, sessionId } = parseId(id);
  const playerNetworkId = transformPlayerNetworkIdString(network);
  return { playerNetworkId, orvelPlayerId: playerId, ...(sessionId && { sessionId }) };
}

export const toTovakSessionIdentifiers = toPlayerIdentifiers;

export function toTovakSessionIdFromSessionId(player: string | PlayerIdentifiers, sessionId: string): string {
  return `${typeof player === 'string' ? player : toTovakPlayerId(player)}|${sessionId}`;
}

export function isTovakPlayerId(text: string): boolean {
  const parts = readId(text);
  return parts !== undefined && parts.sessionId === undefined;
}

/** The player of a session id. A player id stays as it is. */
export function toTovakPlayerIdWithoutPresence(id: string): string {
  return isTovakPlayerId(id) ? id : toTovakPlayerId(toPlayerIdentifiers(id));
}

export function isOrvelTovakPlayerId(text: string): boolean {
  return text.startsWith(ORVEL_PREFIX);
}

type WireId = string | { readonly id?: string } | undefined;

const toText = (value: WireId) => (typeof value === 'string' ? value : value?.id);

const playerNetworkIds = new Map<string | undefined, PlayerNetworkId>(
  Object.values(PlayerNetworkId).map((network) => [network, network]),
);

export function transformPlayerNetworkIdString(value: WireId): PlayerNetworkId {
  return playerNetworkIds.get(toText(value)?.toUpperCase()) ?? PlayerNetworkId.Orvel;
}

export function transformPlayerNetworkId(value: WireId): { id: PlayerNetworkId } {
  return { id: transformPlayerNetworkIdString(value) };
}

const devicePlatformId = t.enum(DevicePlatformId);

export function transformDevicePlatformIdString(value: WireId): DevicePlatformId {
  const text = toText(value);
  return devicePlatformId.validate(text) ? text : DevicePlatformId.Unknown;
}

/** The networks that add "#" and a number to names. */
const networksWithSuffix: readonly PlayerNetworkId[] = [
  PlayerNetworkId.Nintendo,
  PlayerNetworkId.Steam,
  PlayerNetworkId.Discord,
];

export function stripPlatformIdSuffixFromDisplayName(displayName: string, network: PlayerNetworkId): string {
  const suffix = displayName.lastIndexOf('#');
  return suffix >= 0 && networksWithSuffix.includes(network) ? displayName.slice(0, suffix) : displayName;
}

/** The decimal digits of a hexadecimal number of any size; other texts stay as they are. */
export function hexToStringInt(text: string): string {
  return /^[0-9a-f]+$/i.test(text) ? BigInt(`0x${text}`).toString() : text;
}

export function createEntityPlayerFromResponse({
  entity,
  createTime,
}: Infer<typeof playerWithCreateTimeJsonStructure>): EntityPlayer {
  const orvelPlayerId = entity.id.playerId.id;
  return {
    orvelPlayerId,
    createTimeMs: createTime ? googleTimestampToMs(createTime) : undefined,
    tovakPlayerId: toAccountPlayerId(orvelPlayerId),
  };
}

/** The accounts of the players that have one. */
export function getOrvelPlayerIdsFromTovakPlayerIds(ids: Iterable<string> = []): string[] {
  return Array.from(ids, (id) => toPlayerIdentifiers(id).orvelPlayerId).filter(isDefined);
}
