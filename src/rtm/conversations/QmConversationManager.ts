/*
 * Keeps one-to-one conversations, feeding them with incoming messages, invites and typing events,
 * and sends what the user writes. Incoming items name a channel and are matched by channel id,
 * while outgoing ones name a player and look for a conversation with getConversation. When no
 * private conversation is held, a channel is opened first, and createForChannel asks the service
 * who its members are. While a reconnect is in progress, sending and typing are handed on to the
 * manager that comes out of it.
 */
import { computed, transaction, untracked } from 'mobx';
import { LOG_INTERNAL, WARN_INTERNAL } from '#/base/logging';
import { SimpleEvent } from '#/base/SimpleEvent';
import { FinalError } from '#/data/fragments/Fragment';
import { ChannelType, type ChannelV1 } from '#/proto/rtm/v1/rtm';
import type { SessionClient } from '../connection/session';
import { BaseConversationManager, type KeepTrying } from './BaseConversationManager';
import { ChatConversation } from './ChatConversation';
import type { ChatMemory } from './ChatMemory';
import type { ConversationMessage, OutgoingMessage } from './ConversationMessage';
import type { ChatInvite, ChatTypingEvent } from './payloads';

const MEMBERS_TIMEOUT_MS = 20_000;
const INITIATE_TIMEOUT_MS = 3000;

/** Keeps the messages whose senders may write to the user. */
export type ValidateSender = (messages: ConversationMessage[]) => Promise<ConversationMessage[]>;

/** The user's conversations with one other player each, found by that player's publisher account id. */
export class QmConversationManager extends BaseConversationManager<ChatConversation> {
  readonly newMessageEvent = new SimpleEvent<{
    conversation: ChatConversation;
    message: ConversationMessage;
  }>();
  /** First messages to players without a conversation, by player. */
  private readonly creations = new Map<string, Promise<ChatConversation>>();

  constructor(
    sessionPromise: Promise<SessionClient>,
    myPlayerId: string,
    keepTrying: KeepTrying,
    memory: ChatMemory,
    protected override readonly validateSender: ValidateSender,
  ) {
    super(sessionPromise, myPlayerId, keepTrying, memory);
  }

  override getChannelTypes(): ChannelType[] {
    return [ChannelType.INVITE_CHANNEL];
  }

  /**
   * All three conditions must hold. createChannel asks for crossGame channels, which agrees with
   * the second one.
   */
  protected override ownsChannel({ channelId, crossGame, type }: ChannelV1): boolean {
    return Boolean(channelId) && crossGame && type === ChannelType.INVITE_CHANNEL;
  }

  /**
   * The computed value makes an observer depend on the conversation found and not on the whole
   * list, so reordering the list or adding another player's conversation doesn't wake it. When a
   * player is in both a shared and a private channel, the private one wins whatever their order;
   * with shared ones alone, the first is taken.
   */
  override getConversation(playerId: string): ChatConversation | undefined {
    return computed(() => {
      const conversations = this.conversations.filter((held) => held.counterPartPlayerId === playerId);
      return conversations.find(({ isPrivate }) => isPrivate) ?? conversations[0];
    }).get();
  }

  async handleIncomingMessage(channelId: string, incoming: ConversationMessage): Promise<void> {
    // The validator works on lists, so the message goes in as a list of one. An empty answer drops
    // it before any channel is followed.
    const [message] = await this.validateSender([incoming]);
    if (!message) return;
    const conversation = await this.followChannel(channelId);
    // Observers see the new message and the new order of the list together, never one without the
    // other.
    transaction(() => {
      conversation.addMessage(message);
      this.moveConversationToTop(channelId);
    });
    this.newMessageEvent.trigger({ conversation, message });
  }

  /** The service invites both members of a new channel, also the one who opened it. */
  async handleChatInvite({ from, channel }: ChatInvite): Promise<void> {
    const isReceived = from.playerId !== this.myPlayerId;
    // The invite carries its type as the enum's name, so the number is turned into that name
    // before comparing. The user's own invites skip this check.
    if (isReceived && !(channel.type === ChannelType[ChannelType.INVITE_CHANNEL] && channel.crossGame)) {
      throw new Error(`Invalid channel invite type: ${channel.type}`);
    }
    // An invite to a channel that is already held ends here, so it isn't announced twice.
    if (this.hasConversation(channel.id)) return;
    const conversation = await this.followChannel(channel.id);
    // Messages are held newest first, so index 0 is the latest. A channel may still be empty, and
    // then there is nothing to announce.
    const message = untracked(() => conversation.messageFragment.data?.[0]);
    if (!isReceived || !message) return;
    this.newMessageEvent.trigger({ conversation, message });
    await this.countUnread(conversation);
  }

  /** A conversation opens with its newest message alone. Others may have come before it. */
  private async countUnread(conversation: ChatConversation): Promise<void> {
    const { channels } = await (await this.sessionPromise).fetchChannels();
    const channel = channels.find(({ channelId }) => channelId === conversation.channelId);
    // Who has opened it meanwhile has read them.
    if (channel && untracked(() => conversation.unreadMessages) > 0)
      await conversation.loadLastMessage(channel);
  }

  handleTypingEvent(channelId: string, event: ChatTypingEvent): void {
    // Unlike a message, a typing event never opens a conversation: on an unknown channel it is
    // dropped.
    const conversation = this.findConversation(channelId);
    if (!conversation) return;
    LOG_INTERNAL('QmConversationManager: Got typing event', { event, channelId });
    conversation.setSomeoneIsTyping(event.fromPlayer?.playerId);
  }

  /** Opens a channel first when there is none with the player. */
  override async sendMessage(playerId: string, message: OutgoingMessage): Promise<void> {
    // The whole call is repeated on the new manager, so the conversation is also looked up there
    // and not among the ones held here.
    if (this.reconnectInProgress) return (await this.reconnectInProgress).sendMessage(playerId, message);
    const held = untracked(() => this.getConversation(playerId));
    // A shared conversation isn't enough to write to one player. If the only channel with A also
    // has B in it, a new channel is opened for A alone.
    const conversation = held?.isPrivate ? held : await this.createConversation(playerId);
    await conversation.sendMessage(message);
  }

  async setTyping(playerId: string): Promise<void> {
    if (this.reconnectInProgress) return (await this.reconnectInProgress).setTyping(playerId);
    await untracked(() => this.getConversation(playerId))?.sendTypingEvent();
  }

  private createConversation(playerId: string): Promise<ChatConversation> {
    // Two quick first messages to one player share this promise, so only one channel is requested.
    // The entry goes once the promise settles, which lets a later message try again after a
    // failure.
    const creation =
      this.creations.get(playerId) ??
      this.createChannel(playerId)
        .then((channelId) => this.loadConversation(channelId))
        .finally(() => this.creations.delete(playerId));
    this.creations.set(playerId, creation);
    return creation;
  }

  private async createChannel(playerId: string): Promise<string> {
    const session = await this.sessionPromise;
    const { success, error } = await session.rtmRequest(
      { chatInitiate: { players: [{ playerId }], crossGame: true } },
      INITIATE_TIMEOUT_MS,
    );
    const channelId = success?.chatInitiateSuccess?.channel?.channelId;
    // A reply without a usable channel id counts as a failure, even if it reports no error text.
    if (!channelId) throw new Error(`Failed to create channel: ${error?.errorMessage || 'unknown error'}`);
    return channelId;
  }

  protected override async createForChannel(channelId: string): Promise<ChatConversation> {
    const session = await this.sessionPromise;
    const reply = await session.rtmRequest(
      { chatMembersRequest: { channelId: [channelId] } },
      MEMBERS_TIMEOUT_MS,
    );
    const members = reply.chatMembers?.players.map(({ player }) => player?.playerId) ?? [];
    // The set drops repeated ids and the user's own. Members me, A, A leave one other, so the
    // conversation is private; me, A, B leave two, so B becomes the counterpart and the
    // conversation isn't private.
    const others = new Set(members.filter((id): id is string => Boolean(id) && id !== this.myPlayerId));
    const counterPart = [...others].pop() ?? this.getCounterPartFromName(channelId);
    if (!counterPart) {
      WARN_INTERNAL('Chat', { message: 'Failed to find counter part', channelId, reply });
      const message = 'Failed to get counter part';
      // A member list that arrived but names nobody else gives the final error; a missing list
      // gives an ordinary one.
      throw reply.chatMembers ? new FinalError(message) : new Error(message);
    }
    return new ChatConversation(this, channelId, counterPart, others.size < 2);
  }

  /** Some channels are named after their two members. */
  private getCounterPartFromName(channelId: string): string | undefined {
    // For the name "a-b", user a gets b, user b gets a, and any other user gets nothing.
    const [first, second] = channelId.split('-');
    const counterPart = first === this.myPlayerId ? second : second === this.myPlayerId ? first : undefined;
    if (counterPart) WARN_INTERNAL('Chat', { message: 'Used channelName workaround', channelId });
    return counterPart;
  }
}
