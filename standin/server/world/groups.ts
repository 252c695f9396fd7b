/*
 * Keeps groups and their open invitations in memory, while the members themselves live in the
 * channel that shares the group's id. Joining, leaving and kicking therefore go through Channels,
 * and only invitations are changed here. Calls on an existing group first pass a check: being a
 * member or invited is enough to read, accept or decline, whereas inviting and removing need a
 * member, and deleting needs the owner.
 */
import { GrpcStatus } from '#/net/GrpcError';
import { GroupMembershipChangeType } from '#/proto/rtm/chat/chat';
import { JoinStatus } from '#/proto/pelk/social/groups/v1/groups';
import type { Channel, Channels } from './channels';
import { Listeners } from './listeners';
import { Refusal } from './refusal';
import type { SocialGraph } from './social';

export interface Invitation {
  groupId: string;
  groupTypeId: string;
  from: string;
  to: string;
  /** Milliseconds since the epoch. */
  time: number;
}
export interface Group {
  typeId: string;
  /** The first of its members owns the group. */
  channel: Channel;
  /** By the invited player. */
  invitations: Map<string, Invitation>;
}

/** Groups of players, each with a channel of the same id. */
export class Groups {
  private readonly groups = new Map<string, Group>();
  private readonly listeners = new Listeners<Invitation>();
  private groupCount = 0;

  constructor(
    private readonly social: SocialGraph,
    private readonly channels: Channels,
  ) {}

  /** Calls back when the player is invited. */
  onInvitation(playerId: string, listener: (invitation: Invitation) => void): () => void {
    return this.listeners.add(playerId, listener);
  }

  create(ownerId: string, typeId: string): string {
    const id = `group-${++this.groupCount}`;
    this.groups.set(id, { typeId, channel: this.channels.openGroup(id, ownerId), invitations: new Map() });
    return id;
  }

  /** The group, for its members and those invited to it. */
  read(playerId: string, groupId: string): Group {
    const group = this.groups.get(groupId);
    // An unknown group fails both tests through the optional chaining, so it gets the same refusal
    // as a group the player has no part in. Past this check the group is known to exist.
    if (!group?.channel.members.has(playerId) && !group?.invitations.has(playerId)) {
      throw new Refusal(GrpcStatus.NOT_FOUND, `GROUP_NOT_FOUND: ${groupId}`);
    }
    return group;
  }

  invitationsOf(playerId: string): Invitation[] {
    // The empty array makes flatMap drop groups that hold no invitation for the player.
    return [...this.groups.values()].flatMap(({ invitations }) => invitations.get(playerId) ?? []);
  }

  invite(playerId: string, groupId: string, inviteeIds: readonly string[]): void {
    const { typeId, channel, invitations } = this.ofMember(playerId, groupId);
    // Checks the whole list before the first invitation is stored, so a refusal here leaves nobody
    // invited.
    for (const inviteeId of inviteeIds) this.social.requireOther(playerId, inviteeId);
    for (const to of inviteeIds) {
      // These are passed over without an error. An id listed twice is invited once, because the
      // first round has already stored its invitation.
      if (channel.members.has(to) || invitations.has(to) || this.social.isBlockBetween(playerId, to))
        continue;
      const invitation = { groupId, groupTypeId: typeId, from: playerId, to, time: Date.now() };
      invitations.set(to, invitation);
      this.listeners.tell(to, invitation);
    }
  }

  accept(playerId: string, groupId: string): JoinStatus {
    const { channel, invitations } = this.read(playerId, groupId);
    // Members pass read as well, so they are sorted out here before a second join.
    if (channel.members.has(playerId)) return JoinStatus.JOIN_STATUS_ALREADY_A_MEMBER;
    invitations.delete(playerId);
    this.channels.changeMembership(groupId, GroupMembershipChangeType.JOIN, playerId, playerId);
    return JoinStatus.JOIN_STATUS_JOINED;
  }

  decline(playerId: string, groupId: string): void {
    this.read(playerId, groupId).invitations.delete(playerId);
  }

  /** Everybody may leave; only the owner may make others leave. */
  remove(playerId: string, groupId: string, targetId: string): void {
    // Ownership is asked for only when the target is somebody else.
    const { channel } = this.ofMember(playerId, groupId, playerId !== targetId);
    const { LEAVE, KICKED } = GroupMembershipChangeType;
    this.channels.changeMembership(groupId, playerId === targetId ? LEAVE : KICKED, targetId, playerId);
    if (channel.members.size === 0) this.forget(groupId);
  }

  delete(playerId: string, groupId: string): void {
    // Works on a copy, because kicking may change the members while the loop runs. The owner is
    // checked once, before the first kick, and is kicked along with the rest.
    for (const member of [...this.ofMember(playerId, groupId, true).channel.members]) {
      this.channels.changeMembership(groupId, GroupMembershipChangeType.KICKED, member, playerId);
    }
    this.forget(groupId);
  }

  private ofMember(playerId: string, groupId: string, isOwner = false): Group {
    const group = this.read(playerId, groupId);
    // A Set keeps the order of insertion, so the first member is the owner. When the owner leaves,
    // the next in line takes over without any further step.
    const [owner] = group.channel.members;
    if (!group.channel.members.has(playerId) || (isOwner && owner !== playerId)) {
      throw new Refusal(GrpcStatus.PERMISSION_DENIED, `${playerId} may not do this in ${groupId}`);
    }
    return group;
  }

  /**
   * Drops both halves together, since the group and its channel are found by the same id.
   */
  private forget(groupId: string): void {
    this.groups.delete(groupId);
    this.channels.closeGroup(groupId);
  }
}
