/*
 * Decides whether an unfinished feature is on, from the build's environment, the ids listed in the
 * local configuration and a static table of toggles. The table alone turns nothing on: an id has
 * to be listed first, and its entry can only restrict it further.
 */
import { type Tolva, useTolva } from '#/state';
import { appLocalConfigState, isIntegrationBuild, isProductionStoreBuild } from './environment';

/**
 * The list in the configuration is matched against these strings exactly, so changing one turns
 * the feature off wherever the old string is still listed.
 */
export enum FeatureId {
  AvatarCustomization = 'avatar-customization',
  FriendRecommendations = 'friend-recos',
  Rudo = 'bite',
  Gif = 'gif',
  GroupChat = 'group-chat',
}

/** How far a feature has come. */
export enum Status {
  POC = 'POC',
  InDevelopment = 'In Development',
  Testing = 'Testing',
}

/**
 * Of these fields, `isFeatureEnabled` reads just `id` and `intBuildOnly`; the status switches
 * nothing.
 */
export interface FeatureToggle {
  id: FeatureId;
  name: string;
  status: Status;
  description: string;
  /** On in integration builds only. */
  intBuildOnly?: boolean;
}

/** Names and descriptions are for developers and never translated. */
export const featureToggles: readonly FeatureToggle[] = [
  {
    id: FeatureId.AvatarCustomization,
    name: 'Avatar Customization',
    status: Status.POC,
    description: 'The edit avatar button will open the edit avatar sheet instead of the redirect modal',
  },
  {
    id: FeatureId.FriendRecommendations,
    name: 'Friend Recommendations',
    status: Status.POC,
    description: 'Friend recos will show up in Find Friends tab',
  },
  {
    id: FeatureId.Rudo,
    name: 'Rudo',
    status: Status.POC,
    description: 'Only available for DEVS on local machines right now, not ready for testing',
  },
  {
    id: FeatureId.Gif,
    name: 'GIF Support',
    status: Status.POC,
    description: 'Send + receive GIFs in chat, a GIF icon will show in the chat input field',
    intBuildOnly: true,
  },
  {
    id: FeatureId.GroupChat,
    name: 'Group Chat',
    status: Status.POC,
    description: 'Not ready for testing',
    intBuildOnly: true,
  },
];

/** Follows the list that the app started with: a change counts after a restart. */
export function isFeatureEnabled(tolva: Tolva, featureId: FeatureId): boolean {
  const { enabledFeatures } = tolva.getUntracked(appLocalConfigState).jsConfig;
  // A production store build stops here, whatever is listed.
  if (isProductionStoreBuild(tolva) || !enabledFeatures.includes(featureId)) return false;
  // An id without an entry in the table counts as unrestricted. Once listed, Gif gives false in
  // Cert and true in Dev, and Rudo gives true in both.
  return isIntegrationBuild(tolva) || !featureToggles.find(({ id }) => id === featureId)?.intBuildOnly;
}

export const useIsFeatureEnabled = (featureId: FeatureId): boolean => isFeatureEnabled(useTolva(), featureId);
