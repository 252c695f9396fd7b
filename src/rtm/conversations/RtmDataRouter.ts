/*
 * Checks each item that arrives against its schema and passes it to the manager of one-to-one
 * chats or to the one of groups. Notifications carry their payload as JSON text and are told apart
 * by type; channel messages are told apart by which field is set. The result of onReceivedData
 * says only whether the item belongs here, so an invalid one is logged and dropped but still
 * claimed. The managers' asynchronous work isn't awaited, and its failures end in the log.
 */
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import type { ChannelMessage } from '#/proto/rtm/chat/chat';
import type { ChannelType, NotificationV1 } from '#/proto/rtm/v1/rtm';
import type { Schema } from '#/schema/t';
import type { RtmData } from '../connection/codec';
import type { GroupChatManager } from '../groups/GroupChatManager';
import { type ConversationMessage, convertSocialMessage } from './ConversationMessage';
import {
  channelMessageStruct,
  chatInviteStruct,
  ChatTypingEventV1Struct,
  groupInviteStruct,
  groupMembershipChangeStruct,
} from './payloads';
import type { QmConversationManager } from './QmConversationManager';

function isValid<T>(value: unknown, schema: Schema<T>, title: string): value is T {
  if (schema.validate(value)) return true;
  LOG_ERROR_INTERNAL(title, schema.getLastErrors().join('|'));
  return false;
}

/** Brings what the service sends unasked to the conversations that it is for. */
export class RtmDataRouter {
  constructor(
    private readonly conversationManager: QmConversationManager,
    private readonly groupChatManager: GroupChatManager,
  ) {}

  /** The channels to list at the login. */
  getChannelTypes(): ChannelType[] {
    // The set keeps a type that both managers ask for from being listed twice.
    return [
      ...new Set([...this.conversationManager.getChannelTypes(), ...this.groupChatManager.getChannelTypes()]),
    ];
  }

  /** Tells at once whether the item is of a kind that belongs here, be it valid or not. */
  onReceivedData(item: RtmData): boolean {
    // The presence of the key decides, not its value.
    if ('isRtm' in item) return this.takeNotification(item.notification);
    return item.channelMessage !== undefined && this.takeChannelMessage(item.channelMessage);
  }

  private takeNotification(notification: NotificationV1 | undefined): boolean {
    if (!notification?.payload) return false;
    const { type, payload } = notification;
    if (type === 'CHAT_INVITE') {
      const invite = this.validatePayload(payload, chatInviteStruct);
      if (invite) run('Handle chat invite failed', () => this.conversationManager.handleChatInvite(invite));
      return true;
    }
    if (type === 'GROUP_INVITATION_SENT') {
      if (this.validatePayload(payload, groupInviteStruct)) {
        // The invite's content is checked but not passed on: the handler takes no arguments.
        run('Handle group invite failed', () => this.groupChatManager.handleGroupInvite());
      }
      return true;
    }
    return false;
  }

  private takeChannelMessage(message: ChannelMessage): boolean {
    const { channelId, textMessage, chatTypingEvent, membershipChange } = message;
    // The first field found decides, in the order text, typing, membership. A text message is
    // claimed even when it is invalid or of a kind that the app doesn't show.
    if (textMessage) {
      const incoming = this.validateIncomingMessage(message);
      if (incoming) {
        const manager = this.isDirectChatMessage(channelId, incoming)
          ? this.conversationManager
          : this.groupChatManager;
        run('Handle incoming message failed', () => manager.handleIncomingMessage(channelId, incoming));
      }
      return true;
    }
    if (channelId && chatTypingEvent) {
      if (isValid(chatTypingEvent, ChatTypingEventV1Struct, 'Failed to parse channel message')) {
        // This call is synchronous and needs no run. The manager ignores channels for which it
        // holds no conversation.
        this.conversationManager.handleTypingEvent(channelId, chatTypingEvent);
      }
      return true;
    }
    if (channelId && membershipChange) {
      if (isValid(membershipChange, groupMembershipChangeStruct, 'Failed to parse channel message')) {
        run('Handle group membership change failed', () =>
          this.groupChatManager.handleMembershipChange(channelId, membershipChange),
        );
      }
      return true;
    }
    return false;
  }

  /**
   * Broken JSON and a value of the wrong shape both give undefined, so a bad payload never throws
   * into the code that delivers the data.
   */
  private validatePayload<T>(payload: string, schema: Schema<T>): T | undefined {
    try {
      const value: unknown = JSON.parse(payload);
      return isValid(value, schema, 'Failed to parse message payload') ? value : undefined;
    } catch (error) {
      LOG_ERROR_INTERNAL('Failed to parse message payload', error);
      return undefined;
    }
  }

  private validateIncomingMessage(message: unknown): ConversationMessage | undefined {
    const isText = isValid(message, channelMessageStruct, 'Failed to parse channel message');
    return isText ? convertSocialMessage(message) : undefined;
  }

  /** On a channel that nobody knows yet, only messages between two players name a receiver. */
  private isDirectChatMessage(channelId: string, { messageContext }: ConversationMessage): boolean {
    // Without groups everything is direct. Otherwise the manager that already holds the channel
    // gets the message, whatever receiver it names, and groups are asked first.
    if (!this.groupChatManager.isEnabled) return true;
    if (this.groupChatManager.hasConversation(channelId)) return false;
    if (this.conversationManager.hasConversation(channelId)) return true;
    const { receiverPlayerNetworkId, receiverDevicePlatformId } = messageContext;
    return Boolean(receiverPlayerNetworkId?.id || receiverDevicePlatformId?.id);
  }
}

/** A failure concerns nothing but what was to be done. */
function run(failure: string, handle: () => Promise<void>) {
  // Only rejections are caught here, so a handler must report its failures through its promise.
  // Nothing waits for it either: the next item may be taken while this one is still being handled.
  handle().catch((error: unknown) => LOG_ERROR_INTERNAL(failure, error));
}
