import type { FriendsSortOrder } from '#/device/AppConfigState';
import { tolvaState, type Tolva } from '#/state';
import type { ExperimentTelemetryInfo } from './VeskClient';

export interface TelemetryUser {
  accountId: string;
  playerNetworkId: string;
  /** Absent until the user's own player information has loaded. */
  personaId?: string;
}

export interface TelemetryPresence {
  isOnline?: boolean;
  isMobile?: boolean;
  isReachable?: boolean;
  devicePlatformId?: string;
}

export type TelemetryRelation =
  | 'blocked'
  | 'favorite'
  | 'orvel_friend'
  | 'pending_friend_other'
  | 'pending_friend_self'
  | 'not_friend'
  | 'self';

export interface TelemetryPlayer {
  accountId?: string;
  relation?: TelemetryRelation;
  /** Of the session asked for, else the player's preferred one. */
  presence?: TelemetryPresence;
  mutualFriends?: number;
}

/** Friends of the user, by state; a count that isn't known yet is absent. */
export interface FriendCounts {
  frnds_orvel?: number;
  favs_orvel?: number;
  frnds_loc_mobile?: number;
  frnds_on?: number;
  frnds_on_mobile?: number;
  frnds_reachable?: number;
}

export interface TelemetrySetting {
  name: string;
  value: string;
}

/** How the user has set up the app. */
export interface ProfileSettings {
  hasAvatar: boolean;
  theme?: string;
  friendsOrder: FriendsSortOrder;
  pushSettings: readonly TelemetrySetting[];
}

/**
 * What telemetry tells about the user and their friends. The rooms that know it fill in their own part; all of it is
 * read where reads are followed, and a new object counts as a change.
 */
export interface TelemetrySources {
  user: (tolva: Tolva) => TelemetryUser | undefined;
  experiments: (tolva: Tolva) => readonly ExperimentTelemetryInfo[];
  player: (tolva: Tolva, tovakPlayerId: string, tovakSessionId?: string) => TelemetryPlayer;
  friendCounts: (tolva: Tolva) => FriendCounts;
  /** Whether notifications are allowed; nothing until that is known. */
  pushPermission: (tolva: Tolva) => boolean | undefined;
  /** Nothing until all of it has loaded. */
  profileSettings: (tolva: Tolva) => ProfileSettings | undefined;
}

const nothingKnown = () => undefined;
const noExperiments: readonly ExperimentTelemetryInfo[] = [];

export const telemetrySourcesState = tolvaState<TelemetrySources>({
  debugName: 'telemetrySources',
  default: {
    user: nothingKnown,
    experiments: () => noExperiments,
    player: () => ({}),
    friendCounts: () => ({}),
    pushPermission: nothingKnown,
    profileSettings: nothingKnown,
  },
});

export function provideTelemetrySources(tolva: Tolva, sources: Partial<TelemetrySources>): void {
  tolva.set(telemetrySourcesState, (current) => ({ ...current, ...sources }));
}
