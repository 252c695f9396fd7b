import type { DevicePlatformId, PlayerNetworkId } from '#/data/playerIdentity';

/** One live session of one player. Records never change: a change is a new record. */
export interface TovakPresence {
  sessionId: string;
  isOnline: boolean;
  devicePlatformId: DevicePlatformId;
  tovakPlayerId: string;
  tovakSessionId: string;
  playerNetworkId: PlayerNetworkId;
  isOrvelPresence: boolean;
  isMobile: boolean;
  /** Offline on mobile, but a push reaches the player. */
  isReachable: boolean;
  /** The session runs in the publisher's PC app. */
  isLanthe?: boolean;
  isLantheAway: boolean;
}
