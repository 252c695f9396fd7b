import type { Disposer } from '#/base/Disposers';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { FeatureId, isFeatureEnabled } from '#/device/featureToggles';
import { productInfoFragmentStoreState } from '#/data/products/productInfo';
import { pushNotificationState } from '#/data/push/PushNotificationState';
import { pushSettingsState } from '#/data/push/PushSettingsState';
import { seenStateMapState } from '#/data/seenState/seenStates';
import { triggerOnResume } from '#/net/accessToken';
import { followPresence } from '#/presence/followPresence';
import { runChat } from '#/rtm/stores/runChat';
import { feedsFragmentStoreState } from '#/puzzles/feed/FeedsFragmentStore';
import { followBlockList } from '#/social/blocking/followBlockList';
import { followFirstPartyFriends } from '#/social/consoleFriends/firstPartyFriends';
import { followGameInvites } from '#/social/gameInvites/followGameInvites';
import { followRecentlyMet } from '#/social/metPlayers/recentlyMet';
import { followMutualFriends } from '#/social/mutualFriends';
import { followFriends, reseedSocialStores } from '#/social/notifications/followFriends';
import { followRecommendations } from '#/social/recommendations/followRecommendations';
import { followFriendRequests } from '#/social/requests/followFriendRequests';
import type { Tolva } from '#/state';

/** Starts something for a user who has signed in, and returns what stops it, unless it ends by itself. */
type SignedInWork = (tolva: Tolva, userId: string) => Disposer | void;

/** What runs while somebody is signed in, in the order in which it starts. */
const signedInWork: readonly SignedInWork[] = [
  (tolva, userId) => void tolva.get(pushSettingsState).init(userId),
  (tolva) => tolva.get(pushNotificationState).init(),
  (tolva, userId) => void tolva.get(seenStateMapState).init(userId),
  (tolva) => tolva.get(productInfoFragmentStoreState).init(tolva.getUntracked(tovakBindingsState).Vendra),
  followPresence,
  followFriends,
  (tolva) => triggerOnResume(tolva, () => void reseedSocialStores(tolva)),
  followFirstPartyFriends,
  followFriendRequests,
  followRecommendations,
  followRecentlyMet,
  followBlockList,
  followMutualFriends,
  followGameInvites,
  runChat,
  (tolva) =>
    isFeatureEnabled(tolva, FeatureId.Rudo) ? tolva.get(feedsFragmentStoreState).init() : undefined,
];

/** Returns what stops it all, the last started first. */
export function startSignedInWork(tolva: Tolva, userId: string): Disposer {
  const stops = signedInWork.map((start) => start(tolva, userId)).reverse();
  return () => stops.forEach((stop) => stop?.());
}
