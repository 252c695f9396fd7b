/*
 * Puts friends, favourites, friend requests and blocks on gRPC-Web. The rules live in
 * world.social: the methods here pick the player ids out of a request, call it and shape its
 * entries into records. The acting player goes through ownId together with the caller, and the
 * simple actions share the wrapper between. A Refusal from the world normally leaves the method as
 * it is; only the batch of invitations turns it into a status per player.
 */
import { FavoritesDefinition, FriendsDefinition, InvitesDefinition } from '#/proto/pelk/friends/v1/friends';
import type { EntityId } from '#/proto/common/v1/common';
import { BlockDefinition } from '#/proto/pelk/social/privacy/v1/privacy';
import { ownId } from '../callers';
import type { Caller, GrpcWebServices } from '../grpcWeb';
import { Refusal } from '../world/refusal';
import type { FriendRequest } from '../world/social';
import type { World } from '../world/world';
import { listEntry } from './records';

interface Pair {
  entityId?: EntityId | undefined;
  targetEntityId?: EntityId | undefined;
}

/** A method that does something between the caller and one other player, and answers nothing. */
function between(act: (playerId: string, targetId: string) => void) {
  return ({ entityId, targetEntityId }: Pair, caller: Caller) => {
    // A request without a target still reaches the world, with an empty id.
    act(ownId(caller, entityId?.playerId), targetEntityId?.playerId?.id ?? '');
    return {};
  };
}

/**
 * Also used for the notification stream, so an invitation looks the same there as in the lists. It
 * is a list entry with networks and tags added. The sender's network is always given as ORVEL;
 * only the target's is taken from the request.
 */
export function inviteDetails(world: World, request: FriendRequest) {
  return {
    ...listEntry(world, request),
    sourcePlayerNetworkId: { id: 'ORVEL' },
    targetPlayerNetworkId: { id: request.targetNetwork },
    inviteTags: request.tags,
  };
}

export function serveFriends(services: GrpcWebServices, world: World): void {
  const { social } = world;

  services.add(FriendsDefinition, {
    listFriends({ entityId }, caller) {
      const playerId = ownId(caller, entityId?.playerId);
      // The favourite mark is looked up for each friend from the side of the player whose list it
      // is.
      return {
        friends: [...social.list(playerId, 'friends').values()].map((friend) => ({
          ...listEntry(world, friend),
          isFavorite: { value: social.isFavourite(playerId, friend.playerId) },
        })),
      };
    },
    listMutualFriends({ entityId, targetEntityId }, caller) {
      const friends = social.mutualFriends(
        ownId(caller, entityId?.playerId),
        targetEntityId?.playerId?.id ?? '',
      );
      return { friends: friends.map((friend) => listEntry(world, friend)) };
    },
    deleteFriend: between((playerId, friendId) => social.unfriend(playerId, friendId)),
  });

  services.add(FavoritesDefinition, {
    createFavoriteFriend: between((playerId, friendId) => social.setFavourite(playerId, friendId, true)),
    unfavoriteFriend: between((playerId, friendId) => social.setFavourite(playerId, friendId, false)),
  });

  // Makes the handler for one of the two lists. They differ only in the name handed to
  // social.list.
  const listInvites =
    (list: 'sent' | 'received') =>
    ({ entityId }: Pair, caller: Caller) => {
      const requests = social.list(ownId(caller, entityId?.playerId), list);
      return { invites: [...requests.values()].map((request) => inviteDetails(world, request)) };
    };
  services.add(InvitesDefinition, {
    listSentFriendInvites: listInvites('sent'),
    listReceivedFriendInvites: listInvites('received'),
    // Each invitation succeeds or fails by itself. If "a" is accepted and "b" refused, the call
    // still succeeds, with success true under "a" and success false with the reason under "b". The
    // answer is keyed by target, so for a player named twice the later result stands.
    batchSendFriendInvites({ entityId, invites }, caller) {
      const playerId = ownId(caller, entityId?.playerId);
      const inviteStatus: Record<string, { success: boolean; errorDetail?: { reason: string } }> = {};
      for (const { entityId: target, targetPlayerNetworkId, inviteTags } of invites) {
        const targetId = target?.playerId?.id ?? '';
        try {
          social.sendRequest(playerId, targetId, {
            tags: inviteTags,
            targetNetwork: targetPlayerNetworkId?.id ?? 'ORVEL',
          });
          inviteStatus[targetId] = { success: true };
        } catch (error) {
          // Only refusals by the rules of the world become a status. Any other error ends the
          // call, though invitations sent before it stay sent.
          if (!(error instanceof Refusal)) throw error;
          inviteStatus[targetId] = { success: false, errorDetail: { reason: error.message } };
        }
      }
      return { inviteStatus };
    },
    cancelSentFriendInvite: between((playerId, to) => social.cancelRequest(playerId, to)),
    acceptReceivedFriendInvite: between((playerId, from) => social.acceptRequest(playerId, from)),
    declineReceivedFriendInvite: between((playerId, from) => social.declineRequest(playerId, from)),
  });

  services.add(BlockDefinition, {
    // Blocked players come in the same record as friends, without the favourite mark.
    listBlockedPlayers({ entityId }, caller) {
      const blocked = social.list(ownId(caller, entityId?.playerId), 'blocked');
      return { blockedPlayers: [...blocked.values()].map((entry) => listEntry(world, entry)) };
    },
    blockPlayer: between((playerId, targetId) => social.block(playerId, targetId)),
    unblockPlayer: between((playerId, targetId) => social.unblock(playerId, targetId)),
  });
}
