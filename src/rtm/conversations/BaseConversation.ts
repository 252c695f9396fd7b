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
import { assertUnreachable } from '#/base/assertions';
import { toError } from '#/base/toError';
import { CommunicationType } from '#/proto/rtm/chat/chat';
import { type ChannelV1, TypingEventType } from '#/proto/rtm/v1/rtm';
import type { RtmItem } from '../connection/codec';
import { TIMEOUT_ERROR_MESSAGE } from '../connection/requests';
import type { BaseConversationManager } from './BaseConversationManager';
import {
  type ConversationMessage,
  getListedMessageId,
  MessageType,
  type OutgoingMessage,
  toPropertyBagEntries,
} from './ConversationMessage';

/** For the reply to whatever a conversation sends. */
const TIMEOUT = 3000;

/** The text id of free text, which has none of its own. */
const FREE_TEXT_ID = 'gg';

export interface MessageFragment {
  readonly loading: boolean;
  /** Newest first; a new list takes the place of the old one. */
  readonly data?: readonly ConversationMessage[];
  readonly error?: Error;
}

/** One chat channel: its messages, what is unread, who is typing. */
export class BaseConversation {
  messageFragment: MessageFragment = { loading: false };
  /** How many messages the last successful load asked for; 0 until there was one. */
  numMessagesAttempted = 0;
  /** Up to when the user has read. */
  lastReadTimestamp: Date | undefined = undefined;
  someoneIsTyping = false;
  readonly someoneIsTypingResetTimeoutMs = 10_000;
  /** As counted on this connection. */
  private unreadCount = 0;
  private typingReset?: ReturnType<typeof setTimeout>;
  /** A message that counted as unread before the service delivered it. */
  private countedMessageId?: string;

  constructor(
    readonly manager: BaseConversationManager<BaseConversation>,
    readonly channelId: string,
  ) {
    makeObservable<this, 'unreadCount'>(this, {
      messageFragment: observableRef,
      unreadCount: observable,
      unreadMessages: computed,
      lastReadTimestamp: observableRef,
      someoneIsTyping: observable,
      latestMessage: computed,
      addMessage: action,
      setSomeoneIsTyping: action,
      resetSomeoneIsTyping: action,
      clearUnreadMessages: action,
    });
  }

  get unreadMessages(): number {
    const readUntil = this.manager.memory.readUntil.get(this.channelId);
    const isRead = readUntil !== undefined && this.latestMessage && this.latestMessage.timestamp <= readUntil;
    return isRead ? 0 : this.unreadCount;
  }

  get latestMessage(): ConversationMessage | undefined {
    const { data = [] } = this.messageFragment;
    let latest = data[0];
    for (const message of data) if (latest && message.timestamp > latest.timestamp) latest = message;
    return latest;
  }

  /** The end of what there is to read, by the service's clock: the phone's may be wrong. */
  get readMark(): Date | undefined {
    return this.latestMessage && markAfter(this.latestMessage.timestamp);
  }

  getMessage(messageId: string): ConversationMessage | undefined {
    return this.messageFragment.data?.find((message) => message.messageId === messageId);
  }

  isMessageReceived({ fromPlayerId }: ConversationMessage): boolean {
    return fromPlayerId !== this.manager.myPlayerId;
  }

  /** Loads the newest messages in place of those held, and keeps what has arrived since. Never rejects. */
  async loadMessages(count: number): Promise<void> {
    this.updateMessages({ loading: true });
    try {
      const loaded = await this.manager.getLatestMessages(this.channelId, count);
      this.numMessagesAttempted = count;
      const known = new Set(loaded.flatMap(idsOf));
      const newest = loaded[0]?.timestamp ?? '';
      // Two messages may have the same time.
      const arrived = this.heldMessages.filter(
        (held) => held.timestamp >= newest && !known.has(held.messageId),
      );
      const data = [...arrived, ...loaded];
      this.updateMessages({ data, loading: false, error: undefined });
    } catch (error) {
      this.updateMessages({ error: toError(error), loading: false });
    }
  }

  /**
   * Starts the conversation with its newest message, its unread count and the user's read mark: from the channel's
   * record in a channel list, or from the service when there is none. What arrived since then stays and counts.
   */
  async loadLastMessage(channel?: ChannelV1): Promise<void> {
    await this.startWith(channel);
    if (!channel || !this.countsWhatIsRead(channel)) return;
    void this.manager.keepTrying(() =>
      this.tellWhatIsRead().then(
        () => true,
        () => false,
      ),
    );
  }

  /** The service has not heard of all that the user read on an earlier connection. */
  private countsWhatIsRead({ unreadMessageCount, lastReadTimestamp }: ChannelV1): boolean {
    const { readUntil } = this;
    return unreadMessageCount > 0 && readUntil !== undefined && !(new Date(lastReadTimestamp) >= readUntil);
  }

  private async tellWhatIsRead(): Promise<void> {
    await this.setReadTimestamp(true, this.readUntil);
    if (untracked(() => this.unreadMessages) === 0) return;
    const { channels } = await (await this.manager.sessionPromise).fetchChannels();
    const channel = channels.find(({ channelId }) => channelId === this.channelId);
    if (channel) await this.startWith(channel);
  }

  private async startWith(channel?: ChannelV1): Promise<void> {
    const [last] = await this.manager.getLastMessage(this.channelId, channel);
    transaction(() => {
      const held = this.heldMessages;
      const isNewest = last && held.every(({ timestamp }) => timestamp < last.timestamp);
      this.updateMessages({ data: isNewest ? [last, ...held] : held });

      const latest = untracked(() => this.latestMessage);
      if (latest && !this.isMessageReceived(latest)) {
        this.unreadCount = 0;
        this.lastReadTimestamp = new Date();
        return;
      }
      this.countedMessageId = last?.messageId;
      const unreadByThen = channel ? channel.unreadMessageCount : Number(last !== undefined);
      const newer = newerThan(last, held).filter((message) => this.isMessageReceived(message));
      this.unreadCount = unreadByThen + newer.length;
      this.lastReadTimestamp = channel?.lastReadTimestamp ? new Date(channel.lastReadTimestamp) : undefined;
    });
  }

  /** Publishes a message. It joins the conversation when the service delivers it, as every other one does. */
  async sendMessage(message: OutgoingMessage): Promise<void> {
    const { messageType = MessageType.QUICK_MESSAGE, messageContext, propertyBag } = message;
    const { stringId = '', text = stringId } = message;
    const body = {
      channelId: this.channelId,
      index: 0,
      messageType,
      messageContext,
      chatProperties: toPropertyBagEntries(propertyBag),
      ...getTexts(messageType, stringId, text),
    };
    const session = await this.manager.sessionPromise;
    const { publishResponse } = await session.socialRequest(
      CommunicationType.PUBLISH_TEXT_REQUEST,
      { publishTextRequest: body },
      TIMEOUT,
    );
    if (publishResponse?.success) return;
    throw new Error(`Failed to send message: ${publishResponse?.errorMessage || 'unknown error'}`);
  }

  /** Takes in what the service delivered, in place of what a list or a quicker history has told of it. */
  addMessage(message: ConversationMessage): void {
    const ids = idsOf(message);
    const unread = this.unreadMessages;
    const others = this.heldMessages.filter(({ messageId }) => !ids.includes(messageId));
    // In front, unless a newer one has overtaken it.
    const newer = newerThan(message, others);
    this.updateMessages({ data: [...newer, message, ...others.slice(newer.length)] });
    if (!this.isMessageReceived(message)) {
      // Who has answered, on whichever of their devices, has read what came before.
      if (newer.length === 0) this.unreadCount = 0;
    } else if (!ids.includes(this.countedMessageId ?? '')) this.unreadCount = unread + 1;
    this.resetSomeoneIsTyping(message.fromPlayerId);
  }

  /**
   * Tells the service up to when the user has read, if anything is unread or it is forced to. With a mark of its own,
   * the caller also clears the unread count itself.
   */
  async setReadTimestamp(force = false, mark?: Date): Promise<RtmItem | undefined> {
    const unread = untracked(() => this.unreadMessages);
    const readUntil = mark ?? untracked(() => this.readMark);
    if (!readUntil || (!force && unread === 0)) return undefined;
    const session = await this.manager.sessionPromise;
    const reply = await session.rtmRequest(
      { chatChannelUpdate: { channelId: this.channelId, lastReadTimestamp: readUntil.toISOString() } },
      TIMEOUT,
    );
    if (reply.error) {
      throw new Error(`Failed to update read timestamp: ${reply.error.errorMessage || 'unknown error'}`);
    }
    transaction(() => {
      this.lastReadTimestamp = readUntil;
      // What arrived since then is still unread.
      if (!mark) this.unreadCount = Math.max(0, this.unreadCount - unread);
    });
    return reply;
  }

  setSomeoneIsTyping(playerId?: string): void {
    if (playerId === this.manager.myPlayerId) return;
    clearTimeout(this.typingReset);
    this.someoneIsTyping = true;
    this.typingReset = setTimeout(
      () => this.resetSomeoneIsTyping(playerId),
      this.someoneIsTypingResetTimeoutMs,
    );
  }

  resetSomeoneIsTyping(playerId?: string): void {
    if (playerId === this.manager.myPlayerId) return;
    clearTimeout(this.typingReset);
    this.someoneIsTyping = false;
  }

  /** Tells the others that the user is typing. */
  async sendTypingEvent(): Promise<void> {
    const session = await this.manager.sessionPromise;
    const event = { channelId: this.channelId, event: TypingEventType.COMPOSING };
    try {
      await session.rtmRequest({ chatTypingEventRequest: event }, TIMEOUT);
    } catch (error) {
      if (toError(error).message !== TIMEOUT_ERROR_MESSAGE) throw error;
    }
  }

  clearUnreadMessages(): void {
    this.unreadCount = 0;
    if (this.latestMessage) this.manager.memory.readUntil.set(this.channelId, this.latestMessage.timestamp);
  }

  /** Up to when the user has read on this phone. */
  private get readUntil(): Date | undefined {
    const newestRead = untracked(() => this.manager.memory.readUntil.get(this.channelId));
    return newestRead === undefined ? undefined : markAfter(newestRead);
  }

  private get heldMessages(): readonly ConversationMessage[] {
    return untracked(() => this.messageFragment.data ?? []);
  }

  private updateMessages(changes: Partial<MessageFragment>) {
    runInAction(() => (this.messageFragment = { ...this.messageFragment, ...changes }));
  }
}

/** Services count finer than milliseconds. */
const markAfter = (timestamp: string) => new Date(Date.parse(timestamp) + 1);

/** What a delivered message may be held under: its own id, and the one that a list gives it. */
const idsOf = ({ messageId, fromPlayerId, timestamp }: ConversationMessage) => [
  messageId,
  getListedMessageId(fromPlayerId, timestamp),
];

const newerThan = (message: ConversationMessage | undefined, messages: readonly ConversationMessage[]) =>
  messages.filter(({ timestamp }) => !message || timestamp > message.timestamp);

/** Free text travels with a text id that says nothing. */
function getTexts(messageType: MessageType, stringId: string, text: string) {
  switch (messageType) {
    case MessageType.QUICK_MESSAGE:
      return { text: stringId, textMessageId: { id: stringId } };
    case MessageType.REGULAR_MESSAGE:
      return { text, textMessageId: { id: FREE_TEXT_ID } };
    case MessageType.STICKY_MESSAGE:
      throw new Error('Sticky messages are not supported');
    default:
      return assertUnreachable('Invalid messageType found', messageType);
  }
}
