/*
 * Keeps a notification stream open for one user and applies what it delivers to the social stores.
 * Each stream is validated, then batched, and the batches go to a single `SocialNotifications`.
 * Once the app is idle after a stream has come up, `reseedSocialStores` fetches the lists again to
 * close the gap before it. The returned function ends the loading of friends, the stream and the
 * pending removals, in that order.
 */
import type { Disposer } from '#/base/Disposers';
import { LOG_INTERNAL, LogStyles } from '#/base/logging';
import { streamNotificationsResponse, type StreamNotification } from '#/bridge/socialGraph';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { toEntityId } from '#/data/playerIdentity';
import { handleStream } from '#/data/strategies/handleStream';
import { orvelFriendsFragmentStoreState } from '#/friends/orvelFriends';
import { whenIdle } from '#/platform/whenIdle';
import { keepStreamAttached } from '#/presence/streamAttachment';
import { SubscriptionType } from '#/proto/pelk/friends/v2/friends';
import type { Tolva } from '#/state';
import { BatchedStream } from '#/streams/BatchedStream';
import { ValidatedStream } from '#/streams/ValidatedStream';
import { devLogState, DevLogType } from '#/telemetry/devLog';
import { blockListFragmentStoreState } from '../blocking/blockList';
import {
  receivedFriendRequestFragmentStoreState,
  sentFriendRequestFragmentStoreState,
} from '../requests/friendRequests';
import { SocialNotifications } from './SocialNotifications';

const BATCH_DURATION = 500;

const subscriptionTypes = [
  SubscriptionType.SUBSCRIPTION_TYPE_BLOCK_LIST,
  SubscriptionType.SUBSCRIPTION_TYPE_FRIEND_LIST,
  SubscriptionType.SUBSCRIPTION_TYPE_MUTE_LIST,
  SubscriptionType.SUBSCRIPTION_TYPE_RECEIVED_INVITE_LIST,
  SubscriptionType.SUBSCRIPTION_TYPE_SENT_INVITE_LIST,
];

/** Keeps the user's friends, requests and blocks as the server has them, until the returned function is called. */
export function followFriends(tolva: Tolva, userId: string): Disposer {
  const { FriendsNotificationsService } = tolva.getUntracked(tovakBindingsState);
  // Shared by all streams of this call, so delayed removals and the record of newest notices
  // outlast a reconnect.
  const notifications = new SocialNotifications(tolva);
  const log = (message: string) => tolva.get(devLogState).addLog({ type: DevLogType.FriendStream, message });

  // The order within a batch has to be kept, because a later notice about a player overrides an
  // earlier one.
  const applyBatch = (items: StreamNotification[]) => {
    log(`Got ${items.length} notifications`);
    items.forEach((item) => notifications.apply(item));
  };

  const detach = keepStreamAttached(tolva, {
    name: 'FriendsNotificationsService.StreamNotifications',
    attach: () =>
      FriendsNotificationsService.StreamNotifications({
        entityId: toEntityId(userId),
        subscriptionTypes,
      }),
    onStream: (stream, { isReconnect }) => {
      if (isReconnect) log('Reconnected!');
      log('Subscribed to friends notifications stream');
      const valid = new ValidatedStream(stream, streamNotificationsResponse);
      const batches = new BatchedStream(valid, (item) => item, { batchDuration: BATCH_DURATION });
      const release = handleStream(batches, { onStreamData: applyBatch });
      // What changed before the stream was there is told by no notice.
      const reseed = () => void reseedSocialStores(tolva, { refreshCards: false });
      const stopWaiting = whenIdle(reseed);
      return () => {
        // If the stream ends before the app is idle, its fetch is dropped; the next stream plans
        // its own.
        stopWaiting();
        release();
      };
    },
  });
  const stopLoading = tolva.get(orvelFriendsFragmentStoreState).init(userId);
  // Detaching comes before disposing, so that no late batch starts new timers on an instance
  // already disposed.
  return () => {
    stopLoading();
    detach();
    notifications.dispose();
  };
}

/** Fetches the lists anew, for changes that no notification has told. */
export async function reseedSocialStores(tolva: Tolva, options?: { refreshCards: boolean }): Promise<void> {
  // The four fetches run side by side, and `options` reaches the friend store alone. If one
  // rejects, so does the returned promise, and the success messages below are not logged.
  await Promise.all([
    tolva.get(orvelFriendsFragmentStoreState).reseed(options),
    tolva.get(blockListFragmentStoreState).reseed(),
    tolva.get(receivedFriendRequestFragmentStoreState).reseed(),
    tolva.get(sentFriendRequestFragmentStoreState).reseed(),
  ]);
  tolva.get(devLogState).addLog({ type: DevLogType.FriendStream, message: 'Store data refreshed.' });
  LOG_INTERNAL('Notifications Stream', 'Successfully reseeded stores', LogStyles.network);
}
