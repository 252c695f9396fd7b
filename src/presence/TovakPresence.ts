import type { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import type { DevicePlatformId, PlayerNetworkId } from '#/data/playerIdentity';
import type { PresenceProperties } from './presenceProperties';

/** One live session of one player. Records never change: a change is a new record. */
export interface TovakPresence {
  sessionId: string;
  isOnline: boolean;
  devicePlatformId: DevicePlatformId;
  tovakPlayerId: string;
  tovakSessionId: string;
  playerNetworkId: PlayerNetworkId;
  /** Reported by the publisher's presence service, which tells only about players who were asked for. */
  isOrvelPresence: boolean;
  isMobile: boolean;
  /** Offline on mobile, but a push reaches the player. */
  isReachable: boolean;
  /** The session runs in the publisher's PC app. */
  isLanthe?: boolean;
  isLantheAway: boolean;
  productId?: string;
  /** When the session changed last, in milliseconds since the epoch. */
  updateTimestamp?: number;
  /** Seconds since the epoch. */
  lastSeenOnline?: number;
  joinable?: boolean;
  gameJoinTokenTypes?: readonly string[];
  locale?: string;
  activityDescription?: string;
  activityDetails?: string;
  properties?: PresenceProperties;
  updated: boolean;
  isMissingClientInfo: boolean;
}

/** The sessions of one player by session id. Replaced whole, so that whoever reads a player sees every change. */
export type PointsOfPresence = ReadonlyMap<string, TovakPresence>;

/** By `tovakPlayerId`; a player without sessions has no entry. */
export type PresenceMap = OptimizedObservableMap<string, PointsOfPresence>;
