import { makeObservable, observableRef, runInAction, untracked } from 'mobx';
import { WARN_INTERNAL } from '#/base/logging';
import { sleep } from '#/base/sleep';
import { toError } from '#/base/toError';
import { FinalError } from '#/data/fragments/Fragment';
import { CommunicationType } from '#/proto/rtm/chat/chat';
import type { ChannelType, ChannelV1 } from '#/proto/rtm/v1/rtm';
import { CONNECTION_LOST } from '../connection/ClientFactory';
import type { RtmItem } from '../connection/codec';
import type { SessionClient } from '../connection/session';
import type { BaseConversation } from './BaseConversation';
import type { ChatMemory } from './ChatMemory';
import {
  type ConversationMessage,
  convertSocialMessage,
  type OutgoingMessage,
  parseRtmMessage,
} from './ConversationMessage';
import { channelMessageStruct } from './payloads';

const TIMEOUT_MS = 20_000;

const CHANNELS_PER_MS = 2;

/** Repeats the attempt, which tells whether it succeeded, until it does or the connection ends. */
export type KeepTrying = (attempt: () => Promise<boolean>) => Promise<void>;

/** The conversations of one kind on one connection. */
export abstract class BaseConversationManager<Conversation extends BaseConversation> {
  /** The one with the latest activity first. */
  conversations: readonly Conversation[] = [];
  /**
   * Set once the connection is being replaced without anybody noticing: what the user does from then on waits for the
   * manager of the new connection and happens there.
   */
  reconnectInProgress?: Promise<this>;
  private readonly loads = new Map<string, Promise<Conversation>>();
  /** Listed channels that nobody can open, however often they are asked for. */
  private readonly dead = new Set<string>();
  private catchingUp?: Promise<void>;

  constructor(
    /** Comes once the connection is logged in. */
    readonly sessionPromise: Promise<SessionClient>,
    /** The user's publisher account id. */
    readonly myPlayerId: string,
    readonly keepTrying: KeepTrying,
    readonly memory: ChatMemory,
  ) {
    makeObservable(this, { conversations: observableRef });
  }

  /** Who reads it in an observer hears when this conversation comes or goes, not when others do. */
  abstract getConversation(key: string): Conversation | undefined;
  /** Resolves once the service has taken the message. */
  abstract sendMessage(key: string, message: OutgoingMessage): Promise<void>;
  /** The channels that the manager looks after. */
  abstract getChannelTypes(): ChannelType[];
  protected abstract ownsChannel(channel: ChannelV1): boolean;
  /** Finds out who takes part, and gives the conversation that the channel is for. */
  protected abstract createForChannel(channelId: string): Promise<Conversation>;
  protected abstract validateSender(messages: ConversationMessage[]): Promise<ConversationMessage[]>;

  /** Opens the conversations that were listed at the login. Those that fail follow. */
  async initialize(): Promise<void> {
    const { channels } = (await this.sessionPromise).channels;
    if (!(await this.openMissing(channels))) this.catchUp();
  }

  /** Asks for what is missing until all is there. */
  protected catchUp(): void {
    this.catchingUp ??= this.keepTrying(() => this.fetchMissing().catch(() => false)).finally(
      () => (this.catchingUp = undefined),
    );
  }

  /** Tells whether all is there now. */
  protected async fetchMissing(): Promise<boolean> {
    const { channels } = await (await this.sessionPromise).fetchChannels();
    return this.openMissing(channels);
  }

  protected isMissing(channel: ChannelV1): boolean {
    const { channelId } = channel;
    return this.ownsChannel(channel) && !this.hasConversation(channelId) && !this.dead.has(channelId);
  }

  private async openMissing(listed: readonly ChannelV1[]): Promise<boolean> {
    const missing = listed.filter((channel) => this.isMissing(channel));
    if (missing.length > 0) await this.openChannels(missing);
    return !missing.some((channel) => this.isMissing(channel));
  }

  /** One that cannot be opened keeps none of the others away. */
  protected async openChannels(channels: readonly ChannelV1[]): Promise<void> {
    await Promise.all(
      channels.map(async (channel, index) => {
        // Each in a task of its own: hundreds at once would hold up the screen.
        await sleep(index / CHANNELS_PER_MS);
        await this.openListedChannel(channel);
      }),
    );
    // What was published before the subscriptions began reached nobody here. This also tells a silent connection.
    const timestamps = new Map(
      channels.map(({ channelId, lastMessageInfo }) => [channelId, lastMessageInfo?.timestamp]),
    );
    const { channels: current } = await (await this.sessionPromise).fetchChannels();
    const missed = current.filter(
      ({ channelId, lastMessageInfo }) =>
        timestamps.has(channelId) && lastMessageInfo?.timestamp !== timestamps.get(channelId),
    );
    await Promise.all(
      missed.map(async (channel) => this.findConversation(channel.channelId)?.loadLastMessage(channel)),
    );
  }

  hasConversation(channelId: string): boolean {
    return this.findConversation(channelId) !== undefined;
  }

  /** Gives the channel's conversation, opened when missing: once, however many ask for it meanwhile. */
  loadConversation(channelId: string, channel?: ChannelV1): Promise<Conversation> {
    const held = this.findConversation(channelId);
    if (held) return Promise.resolve(held);
    const load =
      this.loads.get(channelId) ??
      this.openConversation(channelId, channel).finally(() => this.loads.delete(channelId));
    this.loads.set(channelId, load);
    return load;
  }

  /** The same for a channel of which the service tells: when it can't be opened now, it follows. */
  protected async followChannel(channelId: string): Promise<Conversation> {
    try {
      return await this.loadConversation(channelId);
    } catch (error) {
      this.catchUp();
      throw error;
    }
  }

  /** The channel's conversation, once it is open; nothing when nobody opens it, or that fails. */
  protected async findOpening(channelId: string): Promise<Conversation | undefined> {
    return this.findConversation(channelId) ?? this.loads.get(channelId)?.catch(() => undefined);
  }

  /** Tells the service up to when the user has read. The key is what the kind finds its conversations by. */
  async setReadTimestamp(key: string, force = false, mark?: Date): Promise<RtmItem | undefined> {
    if (this.reconnectInProgress) {
      return (await this.reconnectInProgress).setReadTimestamp(key, force, mark);
    }
    return this.requireConversation(key).setReadTimestamp(force, mark);
  }

  clearUnreadMessages(key: string): void {
    this.requireConversation(key).clearUnreadMessages();
  }

  protected requireConversation(key: string): Conversation {
    const conversation = untracked(() => this.getConversation(key));
    if (!conversation) throw new Error('Conversation not found');
    return conversation;
  }

  /** The channel's newest text messages, newest first. */
  async getLatestMessages(channelId: string, recordCount: number): Promise<ConversationMessage[]> {
    if (this.reconnectInProgress) {
      return (await this.reconnectInProgress).getLatestMessages(channelId, recordCount);
    }
    const session = await this.sessionPromise;
    const { historyResponse } = await session.socialRequest(
      CommunicationType.HISTORY_REQUEST,
      { historyRequest: { channelId, recordCount, primaryFilterType: 'TEXT_MESSAGE' } },
      TIMEOUT_MS,
    );
    if (!historyResponse) throw new Error('Invalid history response');
    if (!historyResponse.success) {
      throw new Error(historyResponse.errorMessage || 'Unknown error getting history');
    }
    const messages = historyResponse.messages.flatMap((message) => {
      if (channelMessageStruct.validate(message)) return convertSocialMessage(message) ?? [];
      const errors = channelMessageStruct.getLastErrors().join('|');
      WARN_INTERNAL('Chat', `Failed to parse channel message: ${errors}`);
      return [];
    });
    return this.validateSender(messages);
  }

  /** The channel's newest message, if it has any: the one in its record, or else asked of the service. */
  async getLastMessage(channelId: string, channel?: ChannelV1): Promise<ConversationMessage[]> {
    const listed = channel?.lastMessageInfo && parseRtmMessage(channel.lastMessageInfo);
    return listed ? this.validateSender([listed]) : this.getLatestMessages(channelId, 1);
  }

  /** From its answer on, the service sends what is published on the channel. */
  protected async subscribeToChannel(channelId: string): Promise<void> {
    const session = await this.sessionPromise;
    const { subscribeResponse } = await session.socialRequest(
      CommunicationType.SUBSCRIBE_REQUEST,
      { subscribeRequest: { channelId } },
      TIMEOUT_MS,
    );
    if (!subscribeResponse) throw new Error('Invalid response');
    if (!subscribeResponse.success) {
      throw new Error(`Failed to subscribe: ${subscribeResponse.errorMessage || '<unknown error>'}`);
    }
  }

  protected moveConversationToTop(channelId: string): void {
    const conversation = this.findConversation(channelId);
    if (conversation) this.putFirst(conversation);
  }

  protected findConversation(channelId: string): Conversation | undefined {
    return untracked(() => this.conversations.find((conversation) => conversation.channelId === channelId));
  }

  private async openListedChannel(channel: ChannelV1): Promise<void> {
    const { channelId } = channel;
    try {
      await this.loadConversation(channelId, channel);
    } catch (error) {
      if (toError(error).message === CONNECTION_LOST) throw error;
      WARN_INTERNAL('Chat', { message: 'Failed to load conversation', channelId, error });
      if (error instanceof FinalError) this.dead.add(channelId);
    }
  }

  private async openConversation(channelId: string, channel?: ChannelV1): Promise<Conversation> {
    const [conversation] = await Promise.all([
      this.createForChannel(channelId),
      this.subscribeToChannel(channelId),
    ]);
    await conversation.loadLastMessage(channel);
    this.putFirst(conversation);
    return conversation;
  }

  private putFirst(conversation: Conversation) {
    const held = untracked(() => this.conversations);
    if (held[0] === conversation) return;
    runInAction(() => {
      this.conversations = [conversation, ...held.filter((other) => other !== conversation)];
    });
  }
}
