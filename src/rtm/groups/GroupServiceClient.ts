/*
 * Translates between plain account ids and the entity messages of the group service. Callers pass
 * strings; toEntityId and inGroup wrap them for a request, and idsOf unwraps the replies. Nothing
 * is stored between calls, and failures reach the caller as rejections, except when the cleanup
 * after a failed creation fails too. Listing invitations takes one request for the list and one
 * more per invitation for the group's members.
 */
import { googleTimestampToMs } from '#/base/googleTime';
import { toEntityId } from '#/data/playerIdentity';
import type { TovakMobileGrpcApi } from '#/net/TovakMobileGrpcApi';
import { type EntityId, JoinStatus } from '#/proto/pelk/social/groups/v1/groups';
import { GoogleTimestampParser, PlayerIdParser } from '#/schema/fields';
import { t } from '#/schema/t';

/** The kind of group that has a chat here. */
const groupTypeId = { typeId: 'TovakGroup' };

/** A group to which the user is invited. Players are named by their publisher account ids. */
export interface GroupInvite {
  /** Also the id of the group's chat channel. */
  groupId: string;
  inviterId: string;
  /**
   * Together with groupId it identifies an invitation that was answered, so a later invitation to
   * the same group shows again.
   */
  inviteTimeMs: number;
  members: readonly string[];
}

const pendingInviteResponse = t.object({
  pendingInvitesForPlayer: t.array(
    t.object({
      groupId: t.object({ id: t.string }),
      id: t.object({ playerId: PlayerIdParser }),
      inviteTime: GoogleTimestampParser,
    }),
  ),
});

/**
 * An entity without a player id yields an empty array, which flatMap drops, so the result may be
 * shorter than the input.
 */
const idsOf = (entities: readonly (EntityId | undefined)[]): string[] =>
  entities.flatMap((entityId) => entityId?.playerId?.id ?? []);

/** Who belongs to which group. Each call is made in the name of the user, whose account id comes first. */
export class GroupServiceClient {
  constructor(private readonly api: Pick<TovakMobileGrpcApi, 'Group' | 'GroupMembership'>) {}

  /** Gives the new group's id. Leaves no group behind when the players can't be invited. */
  async createGroup(userId: string, inviteeIds: readonly string[]): Promise<string> {
    const { groupId } = await this.api.Group.CreateGroup({
      groupTypeId,
      playerEntityId: toEntityId(userId),
      groupName: { name: 'group', shortName: 'group' },
      regularGroupConfig: { groupJoinConfig: {} },
    });
    // Without an id there is nothing that could be deleted, so this check stands outside the try.
    if (!groupId?.id) throw new Error('Missing group id for created group');
    try {
      await this.inviteToGroup(userId, groupId.id, inviteeIds);
    } catch (error) {
      // A failed deletion is swallowed so that the caller still learns why inviting failed.
      await this.deleteGroup(userId, groupId.id).catch(() => {});
      throw error;
    }
    return groupId.id;
  }

  async inviteToGroup(userId: string, groupId: string, inviteeIds: readonly string[]): Promise<void> {
    await this.api.GroupMembership.BatchCreateInviteToJoinGroup({
      groupId: { id: groupId },
      inviterId: toEntityId(userId),
      inviteeIds: inviteeIds.map(toEntityId),
    });
  }

  async deleteGroup(userId: string, groupId: string): Promise<void> {
    await this.api.Group.DeleteGroup(inGroup(userId, groupId));
  }

  async fetchInvites(userId: string): Promise<GroupInvite[]> {
    const reply = await this.api.GroupMembership.GetPendingInvitesForPlayer({
      playerEntityId: toEntityId(userId),
      groupTypeId: [groupTypeId],
    });
    const { pendingInvitesForPlayer } = pendingInviteResponse.parse(reply);
    // The member requests run in parallel, and a single failure rejects the whole list. The
    // results keep the order of the reply.
    return Promise.all(
      pendingInvitesForPlayer.map(async ({ groupId, id, inviteTime }) => ({
        groupId: groupId.id,
        inviterId: id.playerId.id,
        inviteTimeMs: googleTimestampToMs(inviteTime),
        members: await this.getMembers(userId, groupId.id),
      })),
    );
  }

  /** Who has joined already may do so again. */
  async acceptInvite(userId: string, groupId: string): Promise<void> {
    const { joinStatus } = await this.api.GroupMembership.AcceptInviteToJoinGroup(inGroup(userId, groupId));
    const { JOIN_STATUS_JOINED, JOIN_STATUS_ALREADY_A_MEMBER } = JoinStatus;
    // A call that succeeds isn't enough: any other status counts as a failure too, so that the
    // caller doesn't go on to open the chat.
    if (joinStatus === JOIN_STATUS_JOINED || joinStatus === JOIN_STATUS_ALREADY_A_MEMBER) return;
    throw new Error(`Failed to join group ${groupId} with status ${joinStatus}`);
  }

  async declineInvite(userId: string, groupId: string): Promise<void> {
    await this.api.GroupMembership.RejectInviteToJoinGroup(inGroup(userId, groupId));
  }

  async getMembers(userId: string, groupId: string): Promise<string[]> {
    const { members } = await this.api.GroupMembership.GetGroupMembershipDetails(inGroup(userId, groupId));
    return idsOf(members.map(({ playerEntityId }) => playerEntityId));
  }

  async getInvitees(userId: string, groupId: string): Promise<string[]> {
    const { invitePlayers } = await this.api.GroupMembership.GetGroupInviteDetails(inGroup(userId, groupId));
    return idsOf(invitePlayers.map(({ inviteeId }) => inviteeId));
  }

  async leaveGroup(userId: string, groupId: string): Promise<void> {
    // Leaving is removing oneself: the user is both the one who asks and the target.
    await this.api.GroupMembership.RemoveMember({
      ...inGroup(userId, groupId),
      targetEntityId: toEntityId(userId),
    });
  }
}

const inGroup = (userId: string, groupId: string) => ({
  playerEntityId: toEntityId(userId),
  groupId: { id: groupId },
});
