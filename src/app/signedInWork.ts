import type { Disposer } from '#/base/Disposers';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { productInfoFragmentStoreState } from '#/data/products/productInfo';
import { seenStateMapState } from '#/data/seenState/seenStates';
import { FeatureId, isFeatureEnabled } from '#/device/featureToggles';
import { triggerOnResume } from '#/net/accessToken';
import { whenIdle } from '#/platform/whenIdle';
import { followPresence } from '#/presence/followPresence';
import { pushNotificationState } from '#/push/PushNotificationState';
import { pushSettingsState } from '#/push/PushSettingsState';
import { feedsFragmentStoreState } from '#/puzzles/feed/FeedsFragmentStore';
import { runChat } from '#/rtm/stores/runChat';
import { followBlockList } from '#/social/blocking/followBlockList';
import { followFirstPartyFriends } from '#/social/consoleFriends/firstPartyFriends';
import { friendsListState } from '#/social/friendsList/friendsListState';
import { followGameInvites } from '#/social/gameInvites/followGameInvites';
import { followRecentlyMet } from '#/social/metPlayers/recentlyMet';
import { followMutualFriends } from '#/social/mutualFriends';
import { followFriends, reseedSocialStores } from '#/social/notifications/followFriends';
import { followRecommendations } from '#/social/recommendations/followRecommendations';
import { followFriendRequests } from '#/social/requests/followFriendRequests';
import { type Tolva, whenTruthy } from '#/state';

/** Starts something for a user who has signed in, and returns what stops it, unless it ends by itself. */
type SignedInWork = (tolva: Tolva, userId: string) => Disposer | void;

/** What runs while somebody is signed in, in the order in which it starts. */
const signedInWork: readonly SignedInWork[] = [
  (tolva) => tolva.get(pushNotificationState).init(),
  (tolva) => tolva.get(productInfoFragmentStoreState).init(tolva.getUntracked(tovakBindingsState).Vendra),
  followPresence,
  followFriends,
  (tolva) => triggerOnResume(tolva, () => void reseedSocialStores(tolva)),
  followFirstPartyFriends,
  followBlockList,
];

/** The rest starts when the friends have their place on the screen, which a slow phone would otherwise show later. */
const laterWork: readonly SignedInWork[] = [
  (tolva, userId) => void tolva.get(pushSettingsState).init(userId),
  (tolva, userId) => void tolva.get(seenStateMapState).init(userId),
  followFriendRequests,
  followRecommendations,
  followRecentlyMet,
  followMutualFriends,
  followGameInvites,
  runChat,
  (tolva) =>
    isFeatureEnabled(tolva, FeatureId.Rudo) ? tolva.get(feedsFragmentStoreState).init() : undefined,
];

const LONGEST_WAIT_MS = 3000;

/** Returns what stops it all, the last started first. */
export function startSignedInWork(tolva: Tolva, userId: string): Disposer {
  const stopFirst = startAll(signedInWork, tolva, userId);
  const startLater = () => whenIdle(() => startAll(laterWork, tolva, userId), 0);
  let stopLater = whenTruthy(() => tolva.get(friendsListState).data, startLater, {
    timeout: LONGEST_WAIT_MS,
    onError: () => (stopLater = startLater()),
  });
  return () => {
    stopLater();
    stopFirst();
  };
}

function startAll(works: readonly SignedInWork[], tolva: Tolva, userId: string): Disposer {
  const stops = works.map((start) => start(tolva, userId)).reverse();
  return () => stops.forEach((stop) => stop?.());
}
