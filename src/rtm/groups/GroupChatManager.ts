import {
  action,
  computed,
  makeObservable,
  observable,
  observableRef,
  runInAction,
  transaction,
  untracked,
} from 'mobx';
import { sleep } from '#/base/sleep';
import { withDeadline } from '#/base/withDeadline';
import { GroupMembershipChangeType } from '#/proto/rtm/chat/chat';
import { ChannelType, type ChannelV1 } from '#/proto/rtm/v1/rtm';
import type { SessionClient } from '../connection/session';
import { BaseConversationManager, type KeepTrying } from '../conversations/BaseConversationManager';
import type { ChatMemory } from '../conversations/ChatMemory';
import type { ConversationMessage, OutgoingMessage } from '../conversations/ConversationMessage';
import type { GroupMembershipChange } from '../conversations/payloads';
import { GroupChatConversation, type GroupPeople } from './GroupChatConversation';
import type { GroupInvite, GroupServiceClient } from './GroupServiceClient';

export interface GroupChatOptions {
  /** Whether there is group chat at all. */
  isEnabled: boolean;
  groupServiceClient: GroupServiceClient;
}

/** Screens wait so long for the groups of a new connection. */
const PATIENCE_MS = 10_000;

/** A group that is deleted loses its members one by one, the user somewhere among them: its people stay together. */
const DELETION_MS = 1000;

const idOf = (invite: GroupInvite) => `${invite.groupId} ${invite.inviteTimeMs}`;

/** The user's groups, found by the id that a group and its channel share, and the invitations to others. */
export class GroupChatManager extends BaseConversationManager<GroupChatConversation> {
  /** Whether the groups have been asked for. Those that failed follow by themselves. */
  isOpen: boolean;
  private listedInvites: readonly GroupInvite[] = [];
  private inviteRequests = 0;
  /** Groups that the user is leaving: they come back when the service refuses. */
  private readonly leaving = new Map<string, GroupChatConversation>();
  private readonly outdated = new Set<GroupChatConversation>();
  /** By group, the members who are about to be removed from it. */
  private readonly kicked = new Set<string>();

  constructor(
    sessionPromise: Promise<SessionClient>,
    myPlayerId: string,
    keepTrying: KeepTrying,
    memory: ChatMemory,
    private readonly options: GroupChatOptions,
  ) {
    super(sessionPromise, myPlayerId, keepTrying, memory);
    this.isOpen = !options.isEnabled;
    makeObservable<this, 'listedInvites'>(this, {
      listedInvites: observableRef,
      invites: computed,
      isOpen: observable,
      removeInvite: action,
    });
  }

  /** Those that the user has answered count no more, whatever a list says that was on its way. */
  get invites(): readonly GroupInvite[] {
    return this.listedInvites.filter((invite) => !this.memory.answeredInvites.has(idOf(invite)));
  }

  get isEnabled(): boolean {
    return this.options.isEnabled;
  }

  private get service(): GroupServiceClient {
    return this.options.groupServiceClient;
  }

  override getChannelTypes(): ChannelType[] {
    return this.isEnabled ? [ChannelType.PELK_GROUP_SERVICE] : [];
  }

  protected override ownsChannel({ channelId, type }: ChannelV1): boolean {
    return Boolean(channelId) && type === ChannelType.PELK_GROUP_SERVICE;
  }

  protected override validateSender(messages: ConversationMessage[]): Promise<ConversationMessage[]> {
    return Promise.resolve(messages);
  }

  override getConversation(channelId: string): GroupChatConversation | undefined {
    return computed(() => this.conversations.find((held) => held.channelId === channelId)).get();
  }

  /** Who belongs to the group, or did until it ended: somebody may still be reading it. */
  getPeople(channelId: string): GroupPeople | undefined {
    return this.getConversation(channelId) ?? this.memory.groups.get(channelId);
  }

  /** Doesn't wait for the group service: nothing else may suffer when that is slow or fails. */
  override initialize(): Promise<void> {
    if (this.isEnabled) this.catchUp();
    return Promise.resolve();
  }

  override async loadConversation(channelId: string, channel?: ChannelV1): Promise<GroupChatConversation> {
    const conversation = await super.loadConversation(channelId, channel);
    this.removeInvite(channelId);
    return conversation;
  }

  /** What is said while the group opens waits until it is open. Other groups' messages are nobody's. */
  async handleIncomingMessage(channelId: string, message: ConversationMessage): Promise<void> {
    const conversation = (await this.findOpening(channelId)) ?? this.leaving.get(channelId);
    transaction(() => {
      conversation?.addMessage(message);
      this.moveConversationToTop(channelId);
    });
  }

  async handleGroupInvite(): Promise<void> {
    if (this.isEnabled) await this.fetchInvites();
  }

  /** Everybody in the group hears of it, also the player themselves; when a group is deleted, all are kicked. */
  async handleMembershipChange(channelId: string, change: GroupMembershipChange): Promise<void> {
    const { playerId } = change.targetPlayer;
    const isJoin = change.type === GroupMembershipChangeType.JOIN;
    if (playerId === this.myPlayerId && isJoin) {
      await this.followChannel(channelId);
      return;
    }
    const conversation = await this.findOpening(channelId);
    if (playerId === this.myPlayerId) {
      this.leaving.delete(channelId);
      this.removeConversation(channelId);
      return;
    }
    const membership = `${channelId} ${playerId}`;
    if (isJoin) {
      this.kicked.delete(membership);
      conversation?.addMember(playerId);
      return;
    }
    this.kicked.add(membership);
    if (change.type === GroupMembershipChangeType.KICKED) await sleep(DELETION_MS);
    // Who was removed may have joined again.
    if (this.kicked.delete(membership)) this.findConversation(channelId)?.removeMember(playerId);
  }

  override async sendMessage(channelId: string, message: OutgoingMessage): Promise<void> {
    if (this.reconnectInProgress) return (await this.reconnectInProgress).sendMessage(channelId, message);
    await this.requireConversation(channelId).sendMessage(message);
  }

  /** A group that can't be opened doesn't stay, so that it may be tried again. */
  async createGroup(playerIds: readonly string[]): Promise<GroupChatConversation> {
    if (this.reconnectInProgress) return (await this.reconnectInProgress).createGroup(playerIds);
    const groupId = await this.service.createGroup(this.myPlayerId, playerIds);
    try {
      return await this.loadConversation(groupId);
    } catch (error) {
      await this.service.deleteGroup(this.myPlayerId, groupId).catch(() => {});
      throw error;
    }
  }

  async inviteToGroup(channelId: string, playerIds: readonly string[]): Promise<void> {
    await this.service.inviteToGroup(this.myPlayerId, channelId, playerIds);
    this.findConversation(channelId)?.addInvitees(playerIds);
  }

  async deleteGroup(channelId: string): Promise<void> {
    await this.service.deleteGroup(this.myPlayerId, channelId);
    this.removeConversation(channelId);
  }

  /** The group goes at once, and comes back to its place when the service refuses. */
  async leaveGroup(channelId: string): Promise<void> {
    const index = untracked(() => this.conversations.findIndex((held) => held.channelId === channelId));
    const conversation = this.removeConversation(channelId);
    if (conversation) this.leaving.set(channelId, conversation);
    try {
      await this.service.leaveGroup(this.myPlayerId, channelId);
    } catch (error) {
      const refused = this.leaving.get(channelId);
      if (refused && !this.hasConversation(channelId)) {
        runInAction(() => (this.conversations = this.conversations.toSpliced(index, 0, refused)));
      }
      throw error;
    } finally {
      this.leaving.delete(channelId);
    }
  }

  async fetchInvites(): Promise<void> {
    try {
      await this.loadInvites();
    } catch (error) {
      this.catchUp();
      throw error;
    }
  }

  /** When the chat can't be opened, the invitation stays and may be accepted again. */
  async acceptInvite(groupId: string): Promise<void> {
    if (this.reconnectInProgress) return (await this.reconnectInProgress).acceptInvite(groupId);
    await this.answerInvite(this.service.acceptInvite(this.myPlayerId, groupId));
    await this.followChannel(groupId);
  }

  async declineInvite(groupId: string): Promise<void> {
    await this.answerInvite(this.service.declineInvite(this.myPlayerId, groupId));
    this.removeInvite(groupId);
  }

  /** After a refusal, the invitations are read anew: the group may be gone. */
  private async answerInvite(answer: Promise<void>): Promise<void> {
    try {
      await answer;
    } catch (error) {
      await this.fetchInvites().catch(() => {});
      throw error;
    }
  }

  removeInvite(groupId: string): void {
    for (const invite of this.invites)
      if (invite.groupId === groupId) this.memory.answeredInvites.add(idOf(invite));
  }

  private removeConversation(channelId: string): GroupChatConversation | undefined {
    const conversation = this.findConversation(channelId);
    if (conversation) {
      runInAction(() => (this.conversations = this.conversations.filter((held) => held !== conversation)));
    }
    return conversation;
  }

  /** Screens stop waiting before a slow service has answered. */
  protected override async fetchMissing(): Promise<boolean> {
    const attempt = Promise.allSettled([this.openGroups(), this.loadInvites()]);
    await withDeadline(attempt, PATIENCE_MS).catch(() => {});
    runInAction(() => (this.isOpen = true));
    const [groups, invites] = await attempt;
    return groups.status === 'fulfilled' && groups.value && invites.status === 'fulfilled';
  }

  private async openGroups(): Promise<boolean> {
    const areOpen = await super.fetchMissing();
    for (const conversation of this.outdated) {
      conversation.setPeople(await this.fetchPeople(conversation.channelId));
      this.outdated.delete(conversation);
    }
    return areOpen;
  }

  protected override isMissing(channel: ChannelV1): boolean {
    return super.isMissing(channel) && !this.leaving.has(channel.channelId);
  }

  protected override async openChannels(channels: readonly ChannelV1[]): Promise<void> {
    await super.openChannels(channels);
    this.sortByActivity();
  }

  private sortByActivity() {
    const timeOf = ({ latestMessage }: GroupChatConversation) => latestMessage?.timestamp ?? '';
    runInAction(() => {
      this.conversations = [...this.conversations].sort((one, other) =>
        timeOf(one) < timeOf(other) ? 1 : timeOf(one) > timeOf(other) ? -1 : 0,
      );
    });
  }

  /** An answer that a later question has overtaken counts no more. */
  private async loadInvites(): Promise<void> {
    const request = ++this.inviteRequests;
    const invites = await this.service.fetchInvites(this.myPlayerId);
    if (request !== this.inviteRequests) return;
    runInAction(() => (this.listedInvites = invites));
  }

  private async fetchPeople(groupId: string): Promise<GroupPeople> {
    const [members, invitees] = await Promise.all([
      this.service.getMembers(this.myPlayerId, groupId),
      this.service.getInvitees(this.myPlayerId, groupId),
    ]);
    return { members, invitees };
  }

  protected override async createForChannel(channelId: string): Promise<GroupChatConversation> {
    const { groups } = this.memory;
    const conversation = new GroupChatConversation(this, channelId);
    try {
      conversation.setPeople(await this.fetchPeople(channelId));
    } catch (error) {
      const known = groups.get(channelId);
      if (!known) throw error;
      conversation.setPeople(known);
      this.outdated.add(conversation);
    }
    groups.set(channelId, conversation);
    return conversation;
  }
}
