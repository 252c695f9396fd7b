/*
 * Lets a player see and reject invitations to games. The subscription first reports the
 * invitations that are already there and then follows the changes, while getReceivedGameInvites
 * gives the present list once. Both build their records with inviteRecord, and the world's
 * gameInvites keeps the invitations themselves.
 */
import {
  GameInviteNotificationType,
  GameInviteServiceDefinition,
  type DeepPartial,
  type SubscribeToReceivedGameInviteNotificationsResponse,
} from '#/proto/pelk/social/gameinvite/v1/gameinvite';
import { ownId } from '../callers';
import { eventQueue } from '../eventQueue';
import type { GrpcWebServices } from '../grpcWeb';
import type { GameInvite } from '../world/gameInvites';
import type { World } from '../world/world';
import { timestamp } from './records';

/**
 * The keys other than existing are the change types of the world, which the subscription passes on
 * unchanged. A new type there needs an entry here.
 */
const types = {
  existing: GameInviteNotificationType.GAME_INVITE_NOTIFICATION_TYPE_EXISTING,
  added: GameInviteNotificationType.GAME_INVITE_NOTIFICATION_TYPE_ADDED,
  removed: GameInviteNotificationType.GAME_INVITE_NOTIFICATION_TYPE_REMOVED,
  revoked: GameInviteNotificationType.GAME_INVITE_NOTIFICATION_TYPE_REVOKED,
} as const;

export function serveGameInvites(services: GrpcWebServices, { gameInvites }: World): void {
  services.add(GameInviteServiceDefinition, {
    subscribeToReceivedGameInviteNotifications({ playerId }, caller) {
      const id = ownId(caller, playerId);
      return eventQueue<DeepPartial<SubscribeToReceivedGameInviteNotificationsResponse>>(
        caller.signal,
        (push) => {
          const tell = (type: keyof typeof types, invite: GameInvite) =>
            push({
              gameInviteNotification: {
                gameInvite: inviteRecord(invite),
                gameInviteNotificationType: types[type],
              },
            });
          // The present invitations go first, so a client can build its list from this stream
          // alone. Nothing is awaited before onChange, so no change can slip in between the two
          // steps.
          for (const invite of gameInvites.received(id)) tell('existing', invite);
          // The result of onChange goes back to the queue that asked for the subscription.
          return gameInvites.onChange(id, ({ type, invite }) => tell(type, invite));
        },
      );
    },
    getReceivedGameInvites: ({ playerId }, caller) =>
      gameInvites.received(ownId(caller, playerId)).map((invite) => ({ gameInvite: inviteRecord(invite) })),
    // The answer is empty whatever the invitation was; a rejection that is not allowed has to come
    // from the world as an error.
    rejectGameInvite({ playerId, gameInviteId }, caller) {
      gameInvites.reject(ownId(caller, playerId), gameInviteId);
      return {};
    },
  });
}

/**
 * Names the fields one by one, so what the world keeps besides them does not leak into the record
 * by itself.
 */
function inviteRecord({
  id,
  from,
  kind,
  productId,
  network,
  device,
  created,
  expires,
  purged,
  revoked,
}: GameInvite) {
  return {
    gameInviteId: id,
    senderPlayerId: { id: from },
    senderPlayerNetworkId: { id: network },
    senderDevicePlatformId: { id: device },
    senderProductId: { id: productId },
    createdTimestamp: timestamp(created),
    expiryTimestamp: timestamp(expires),
    purgeTimestamp: timestamp(purged),
    revokeTimestamp: revoked === undefined ? undefined : timestamp(revoked),
    gameJoinTokenTypes: [kind],
    // Everybody may join, whatever they play on.
    properties: { [`${kind}CrossplaySetting`]: { integerValue: 0 } },
  };
}
