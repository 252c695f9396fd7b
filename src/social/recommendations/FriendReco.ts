import { DevicePlatformId, toAccountPlayerId } from '#/data/playerIdentity';
import { PlayerIdParser } from '#/schema/fields';
import { type Infer, t } from '#/schema/t';
import { FriendInviteSurface } from '../requests/FriendRequest';
import { contextTexts, type InviteContext, toInviteContext } from './InviteContext';

/** A player whom the user may know. */
export interface FriendReco extends InviteContext {
  tovakPlayerId: string;
  /** Those who stay anonymous included. */
  mutualFriendsCount: number;
  mutualFriendsTopOrvelPlayerId?: string;
}

const entityId = t.object({ playerId: PlayerIdParser });

/** An answer of the stream. */
export const friendRecommendationParser = t.object({
  friendRecommendation: t.object(
    {
      entityId,
      recommendationReason: t.object({
        mutualFriends: t.array(entityId),
        additionalContext: t.object({}, contextTexts),
      }),
    },
    { recommendationTracking: t.object({}, { trackingTag: t.string }) },
  ),
});
type Answers = Infer<typeof friendRecommendationParser>[];

const ANONYMOUS = 'ANONYMOUS';

/** Shuffled, so that not always the same players come first, but nobody moves further than by half of the list. */
export function transformFriendRecommendationsResponse(answers: Answers): FriendReco[] {
  return answers
    .map((answer, index) => ({ answer, place: index / answers.length + Math.random() / 2 }))
    .sort((a, b) => a.place - b.place)
    .map(({ answer }) => toFriendReco(answer));
}

function toFriendReco({ friendRecommendation }: Answers[number]): FriendReco {
  const { recommendationReason, recommendationTracking } = friendRecommendation;
  const { mutualFriends, additionalContext } = recommendationReason;
  const orvelPlayerId = friendRecommendation.entityId.playerId.id;
  const friendIds = mutualFriends.map(({ playerId }) => playerId.id);
  return {
    ...toInviteContext(orvelPlayerId, additionalContext, recommendationTracking?.trackingTag),
    tovakPlayerId: toAccountPlayerId(orvelPlayerId),
    mutualFriendsCount: friendIds.length,
    mutualFriendsTopOrvelPlayerId: friendIds.find((id) => id.toUpperCase() !== ANONYMOUS),
  };
}

/** What a friend request tells of the recommendation that it was made from. */
export const getFriendRecoInviteTags = ({
  trackingTag,
  mutualFriendsCount,
  mutualFriendsTopOrvelPlayerId,
}: FriendReco): Record<string, string> => ({
  invite_surface: FriendInviteSurface.FriendRecommendations,
  ...(trackingTag && { tracking_tag: trackingTag }),
  mf_count: String(mutualFriendsCount),
  ...(mutualFriendsTopOrvelPlayerId && { mf_top_list: mutualFriendsTopOrvelPlayerId }),
});

/** The names that the recommendation engine has for devices. */
export const deviceTypeIdToRecommendationPlatform: Readonly<Record<DevicePlatformId, string>> = {
  [DevicePlatformId.XboxOne]: 'xbox_one',
  [DevicePlatformId.Xbsx]: 'xbsx',
  [DevicePlatformId.Ps4]: 'ps4',
  [DevicePlatformId.Ps5]: 'ps5',
  [DevicePlatformId.Pc]: 'pc',
  [DevicePlatformId.Web]: 'web',
  [DevicePlatformId.Ios]: 'ios',
  [DevicePlatformId.Android]: 'android',
  [DevicePlatformId.Nx]: 'switch',
  [DevicePlatformId.Nx2]: 'switch',
  [DevicePlatformId.Unknown]: 'pc',
};
