/*
 * Puts groups and the invitations to them on gRPC-Web, split into a service for the groups and one
 * for their members. Each method takes the acting player through ownId and unwraps the nested ids,
 * then leaves the decision to world.groups. Ids that are absent from a request are passed on as
 * empty strings, so it is up to the world to turn them down.
 */
import {
  GroupInstanceServiceDefinition,
  GroupMembershipServiceDefinition,
  type EntityId,
} from '#/proto/pelk/social/groups/v1/groups';
import { ownId } from '../callers';
import type { GrpcWebServices } from '../grpcWeb';
import type { World } from '../world/world';
import { timestamp } from './records';

/**
 * Wraps a player id the way the messages want it; idOf below does the reverse.
 */
const entity = (playerId: string) => ({ playerId: { id: playerId } });
const idOf = (entityId: EntityId | undefined) => entityId?.playerId?.id ?? '';

export function serveGroups(services: GrpcWebServices, world: World): void {
  const { groups } = world;

  services.add(GroupInstanceServiceDefinition, {
    // The new group belongs to the type named in the request, and the answer holds nothing but its
    // id.
    createGroup: ({ playerEntityId, groupTypeId }, caller) => ({
      groupId: { id: groups.create(ownId(caller, playerEntityId?.playerId), groupTypeId?.typeId ?? '') },
    }),
    deleteGroup({ playerEntityId, groupId }, caller) {
      groups.delete(ownId(caller, playerEntityId?.playerId), groupId?.id ?? '');
      return {};
    },
  });

  services.add(GroupMembershipServiceDefinition, {
    batchCreateInviteToJoinGroup({ inviterId, inviteeIds, groupId }, caller) {
      // All invitees go to the world in one call, so this method does not report on them one by
      // one.
      groups.invite(ownId(caller, inviterId?.playerId), groupId?.id ?? '', inviteeIds.map(idOf));
      return {};
    },
    // The status is whatever the world answers, passed on as it is.
    acceptInviteToJoinGroup: ({ playerEntityId, groupId }, caller) => ({
      joinStatus: groups.accept(ownId(caller, playerEntityId?.playerId), groupId?.id ?? ''),
    }),
    rejectInviteToJoinGroup({ playerEntityId, groupId }, caller) {
      groups.decline(ownId(caller, playerEntityId?.playerId), groupId?.id ?? '');
      return {};
    },
    removeMember({ playerEntityId, targetEntityId, groupId }, caller) {
      // The acting player comes first, then the group, then the member to remove. All three are
      // strings, so swapped arguments would go unnoticed by the compiler.
      groups.remove(ownId(caller, playerEntityId?.playerId), groupId?.id ?? '', idOf(targetEntityId));
      return {};
    },
    getPendingInvitesForPlayer({ playerEntityId, groupTypeId }, caller) {
      // Only invitations to groups of the listed types are returned. With invitations of types A
      // and B, a request for A gets just the first, and a request that lists no types gets none.
      const typeIds = groupTypeId.map(({ typeId }) => typeId);
      const invitations = groups
        .invitationsOf(ownId(caller, playerEntityId?.playerId))
        .filter(({ groupTypeId: typeId }) => typeIds.includes(typeId));
      return {
        pendingInvitesForPlayer: invitations.map(({ groupId, from, time }) => ({
          groupId: { id: groupId },
          id: entity(from),
          inviteTime: timestamp(time),
        })),
      };
    },
    getGroupMembershipDetails({ playerEntityId, groupId }, caller) {
      // The world is asked in the name of the acting player, so it can judge whether that player
      // may see the group. The invite details below are read the same way.
      const { channel } = groups.read(ownId(caller, playerEntityId?.playerId), groupId?.id ?? '');
      // The group id is sent back just as it came in the request.
      return { groupId, members: [...channel.members].map((id) => ({ playerEntityId: entity(id) })) };
    },
    getGroupInviteDetails({ playerEntityId, groupId }, caller) {
      const { invitations } = groups.read(ownId(caller, playerEntityId?.playerId), groupId?.id ?? '');
      return {
        groupId,
        invitePlayers: [...invitations.values()].map(({ from, to, time }) => ({
          inviteeId: entity(to),
          inviterId: entity(from),
          invitedDate: timestamp(time),
        })),
      };
    },
  });
}
