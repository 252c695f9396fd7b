/*
 * Defines the properties that sessions carry and turns their raw form, in which each value sits in
 * a small wrapper object, into typed values. Unknown settings, statuses and networks become
 * undefined instead of being passed on. Newer crossplay settings come first, with the older on/off
 * flags as their fallback. Two further checks read raw values directly to tell whether the PC
 * app's user is away and whether a phone can still be reached.
 */
import { LOG_INTERNAL, LogStyles } from '#/base/logging';
import { PlayerNetworkId } from '#/data/playerIdentity';
import { type Infer, t } from '#/schema/t';

export enum PresenceStatus {
  ONLINE = 'ONLINE',
  APPEAR_OFFLINE = 'APPEAR_OFFLINE',
  DOWN_TO_PLAY = 'DOWN_TO_PLAY',
  DO_NOT_DISTURB = 'DO_NOT_DISTURB',
  /** Told by games; nobody chooses it. */
  IDLE = 'IDLE',
}

/**
 * Runs against the older flags, where 0 is off and 1 is on. Never copy one into the other;
 * `mapLegacyCrossplayEnabledToCrossplaySetting` translates.
 */
export enum GroupCrossplaySetting {
  Enabled = 0,
  Automatic = 1,
  Disabled = 2,
}

export enum MessagingSupport {
  None = 0,
  QM = 1,
  QMAndFreeform = 2,
}

const integerProperty = t.object({ integerValue: t.number });
const textProperty = t.object({ stringValue: t.string });

/** What games and apps tell about their sessions. */
export const rawPresenceProperties = t.object(
  {},
  {
    tovak_maxPartySize: integerProperty,
    tovak_currentPartySize: integerProperty,
    tovak_partyJoinable: integerProperty,
    tovak_partyCrossplayEnabled: integerProperty,
    tovak_partyCrossplaySetting: integerProperty,
    tovak_maxLobbySize: integerProperty,
    tovak_currentLobbySize: integerProperty,
    tovak_lobbyJoinable: integerProperty,
    tovak_lobbyCrossplayEnabled: integerProperty,
    tovak_lobbyCrossplaySetting: integerProperty,
    tovak_crossplayEnabled: integerProperty,
    tovak_messagingSupport: integerProperty,
    tovak_mobileLastSeenReachable: integerProperty,
    tovak_status: textProperty,
    tovak_wrappedNetworkId: textProperty,
    'lanthe.presenceAvailability': integerProperty,
    'lanthe.gameTitle': textProperty,
  },
);
export type RawPresenceProperties = Infer<typeof rawPresenceProperties>;

/**
 * An optional field that is undefined was not told, or not understood, which differs from false or
 * 0. `crossplayEnabled` has no such third state: it is true unless the session says 0.
 */
export interface PresenceProperties {
  currentPartySize?: number;
  maxPartySize?: number;
  partyJoinable?: boolean;
  currentLobbySize?: number;
  maxLobbySize?: number;
  lobbyJoinable?: boolean;
  crossplayEnabled: boolean;
  lobbyCrossplaySetting?: GroupCrossplaySetting;
  partyCrossplaySetting?: GroupCrossplaySetting;
  status?: PresenceStatus;
  messagingSupport?: MessagingSupport;
  /** When a push last reached the player's phone, in seconds since the epoch. */
  mobileLastSeenReachable?: number;
  /** The store through which a PC game runs. */
  wrappedNetworkId?: PlayerNetworkId;
}

const crossplaySetting = t.enum(GroupCrossplaySetting);
const presenceStatus = t.enum(PresenceStatus);

/**
 * Undefined passes without a log entry, since a session need not tell the setting. An unknown
 * number, say 7, is logged and becomes undefined, so that the caller can fall back.
 */
export function mapToGroupCrossplaySetting(value: number | undefined): GroupCrossplaySetting | undefined {
  if (value === undefined || crossplaySetting.validate(value)) return value;
  LOG_INTERNAL('Crossplay settings', `Unrecognized enum value: ${value}`, LogStyles.warning);
  return undefined;
}

/** For games that know only on and off. */
export function mapLegacyCrossplayEnabledToCrossplaySetting(
  value: number | undefined,
): GroupCrossplaySetting | undefined {
  // The meaning flips here: 0 gives Disabled (2) and 1 gives Enabled (0). Other numbers give
  // undefined, as does a missing flag.
  if (value === 0) return GroupCrossplaySetting.Disabled;
  return value === 1 ? GroupCrossplaySetting.Enabled : undefined;
}

/**
 * Keeps "not told" apart from "no": undefined stays undefined, 0 is false, and other numbers are
 * true.
 */
const isSet = (value: number | undefined) => (value === undefined ? undefined : value !== 0);

export function createTovakPropertiesPresence(raw: RawPresenceProperties): PresenceProperties {
  // The key type also admits the text properties, so the `in` check is needed before
  // `integerValue` can be read; for a text property the result is undefined.
  const integer = (key: Extract<keyof RawPresenceProperties, `tovak_${string}`>) => {
    const property = raw[key];
    return property && 'integerValue' in property ? property.integerValue : undefined;
  };
  const status = raw.tovak_status?.stringValue;
  const network = raw.tovak_wrappedNetworkId?.stringValue;
  // The crossplay fallbacks need `??`, because Enabled is 0. With a setting of 0 and an older flag
  // of 0, `??` keeps Enabled, where `||` would go on to the flag and give Disabled.
  return {
    currentPartySize: integer('tovak_currentPartySize'),
    maxPartySize: integer('tovak_maxPartySize'),
    partyJoinable: isSet(integer('tovak_partyJoinable')),
    currentLobbySize: integer('tovak_currentLobbySize'),
    maxLobbySize: integer('tovak_maxLobbySize'),
    lobbyJoinable: isSet(integer('tovak_lobbyJoinable')),
    crossplayEnabled: integer('tovak_crossplayEnabled') !== 0,
    lobbyCrossplaySetting:
      mapToGroupCrossplaySetting(integer('tovak_lobbyCrossplaySetting')) ??
      mapLegacyCrossplayEnabledToCrossplaySetting(integer('tovak_lobbyCrossplayEnabled')),
    partyCrossplaySetting:
      mapToGroupCrossplaySetting(integer('tovak_partyCrossplaySetting')) ??
      mapLegacyCrossplayEnabledToCrossplaySetting(integer('tovak_partyCrossplayEnabled')),
    status: presenceStatus.validate(status) ? status : undefined,
    messagingSupport: integer('tovak_messagingSupport'),
    mobileLastSeenReachable: integer('tovak_mobileLastSeenReachable'),
    wrappedNetworkId: isWrappedNetworkId(network) ? network : undefined,
  };
}

/**
 * Also narrows the type, so that the text can be stored as a `PlayerNetworkId` without a cast.
 */
export function isWrappedNetworkId(
  network: string | undefined,
): network is PlayerNetworkId.Steam | PlayerNetworkId.Epic {
  return network === PlayerNetworkId.Steam || network === PlayerNetworkId.Epic;
}

/** The availabilities of the PC app at which its user is away from it. */
const LANTHE_AWAY: readonly (number | undefined)[] = [3, 4];

/**
 * A session that doesn't tell its availability looks up undefined, which is not in the list, so it
 * is not away.
 */
export const isLantheAway = (raw: RawPresenceProperties): boolean =>
  LANTHE_AWAY.includes(raw['lanthe.presenceAvailability']?.integerValue);

/**
 * In seconds: 30 days are 2,592,000.
 */
const REACHABLE_WINDOW_S = 30 * 24 * 60 * 60;

/**
 * The comparison is strict, so a push exactly 30 days ago no longer counts. The answer holds for
 * the moment of the call; the conversion of a notification stores it in the record.
 */
export const isMobileReachable = (lastSeenReachable: number | undefined): boolean =>
  lastSeenReachable !== undefined && lastSeenReachable > Date.now() / 1000 - REACHABLE_WINDOW_S;
