/*
 * Streams changes to a player's lists of friends, blocked players and friend requests. The world
 * reports each change to the player's listener, which drops those of lists the client did not ask
 * for and turns the rest into messages. There is no starting snapshot: the current lists come from
 * the friends service.
 */
import { ListUpdate } from '#/proto/common/v1/common';
import {
  FriendsNotificationsServiceDefinition,
  SubscriptionType,
  type StreamNotificationsResponse,
} from '#/proto/pelk/friends/v2/friends';
import type { DeepPartial } from '#/proto/pelk/friends/v2/friends';
import { ownId } from '../callers';
import { eventQueue } from '../eventQueue';
import type { GrpcWebServices } from '../grpcWeb';
import type { ListChange } from '../world/social';
import type { World } from '../world/world';
import { inviteDetails } from './friends';
import { listEntry, timestamp } from './records';

/**
 * Typed by the world's list names, so a new kind of list does not compile until it has a
 * subscription type here.
 */
const SUBSCRIPTIONS: Readonly<Record<ListChange['list'], SubscriptionType>> = {
  friends: SubscriptionType.SUBSCRIPTION_TYPE_FRIEND_LIST,
  blocked: SubscriptionType.SUBSCRIPTION_TYPE_BLOCK_LIST,
  sent: SubscriptionType.SUBSCRIPTION_TYPE_SENT_INVITE_LIST,
  received: SubscriptionType.SUBSCRIPTION_TYPE_RECEIVED_INVITE_LIST,
};

export function serveNotifications(services: GrpcWebServices, world: World): void {
  services.add(FriendsNotificationsServiceDefinition, {
    streamNotifications({ entityId, subscriptionTypes }, caller) {
      const playerId = ownId(caller, entityId?.playerId);
      return eventQueue<DeepPartial<StreamNotificationsResponse>>(caller.signal, (push) =>
        world.social.onChange(playerId, (change) => {
          // With only the friend list subscribed, a received request is dropped while a new
          // friendship is sent. An empty list of types lets nothing through.
          if (subscriptionTypes.includes(SUBSCRIPTIONS[change.list])) push(toNotification(world, change));
        }),
      );
    },
  });
}

function toNotification(world: World, change: ListChange): DeepPartial<StreamNotificationsResponse> {
  // The part that is common to all four kinds of message. The time is that of building the
  // message, as the change brings none that is used here.
  const what = {
    listUpdate: change.added ? ListUpdate.LIST_UPDATE_ITEM_ADDED : ListUpdate.LIST_UPDATE_ITEM_REMOVED,
    updateTimestamp: timestamp(Date.now()),
  };
  // Each case fills a different field of the answer, and the check on list also tells the compiler
  // what kind of entry it holds. Friends and blocked players need a plain list entry, requests the
  // fuller invitation record.
  switch (change.list) {
    case 'friends':
      return { friendListNotification: { ...what, friend: listEntry(world, change.entry) } };
    case 'blocked':
      return { blockListNotification: { ...what, blockedPlayer: listEntry(world, change.entry) } };
    case 'sent':
      return {
        sentInviteListNotification: { ...what, friendInviteDetails: inviteDetails(world, change.entry) },
      };
    case 'received':
      return {
        receivedInviteListNotification: { ...what, friendInviteDetails: inviteDetails(world, change.entry) },
      };
  }
}
