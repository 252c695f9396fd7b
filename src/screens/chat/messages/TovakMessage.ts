import {
  type PlayerNetworkId,
  toOrvelTovakPlayerId,
  transformPlayerNetworkIdString,
} from '#/data/playerIdentity';
import { MessageType } from '#/proto/rtm/v1/rtm';
import type { BaseConversation } from '#/rtm/conversations/BaseConversation';
import type { ConversationMessage } from '#/rtm/conversations/ConversationMessage';
import { isQuickMessageKey, QuickMessageKey } from '#/rtm/stores/quickMessageVocabulary';
import { type GifAttachment, parseGifAttachment } from '../gifs/gifAttachment';

/** Marks rows that the app itself puts among the messages. */
export enum CustomMessageType {
  TYPING_MESSAGE = 1,
}

/** One chat message as the screens show it. Records are never changed. */
export interface TovakMessage {
  id: string;
  channelId: string;
  isReceived: boolean;
  messageCreatedMs: number;
  messageType: MessageType;
  /** `FREEFORM` for free text. */
  quickMessageKey: QuickMessageKey;
  /** Shown in place of the quick message's text. */
  emoji?: string;
  /** As it was received: `getMessageText` makes it readable. */
  freeFormMessage?: string;
  /** Shown in place of the text. */
  gif?: GifAttachment;
  /** The message that this one answers, if it is loaded. */
  inReplyToMessage?: TovakMessage;
  /** The sender's account, and the same as a player id. */
  orvelPlayerId: string;
  tovakPlayerId: string;
  productId: string;
  /** Where the other side of the conversation plays. */
  counterPartPlayerNetworkId: PlayerNetworkId;
  customMessageType?: CustomMessageType;
}

/** What a message says. */
export type MessageContent = Pick<
  TovakMessage,
  'messageType' | 'quickMessageKey' | 'emoji' | 'freeFormMessage' | 'gif'
>;

/** Messages never change, so that one record serves everywhere and an unchanged row knows itself again. */
const conversions = new WeakMap<ConversationMessage, TovakMessage>();

/** Nothing for a message that the app can't show. */
export function toTovakMessage(
  conversation: BaseConversation,
  message: ConversationMessage | undefined,
  /** Ids of the messages that answer it. */
  answers: readonly string[] = [],
): TovakMessage | undefined {
  if (!message) return undefined;
  const known = conversions.get(message);
  const answeredId = message.propertyBag.inReplyTo;
  if (known && (!answeredId || known.inReplyToMessage)) return known;

  const chain = [...answers, message.messageId];
  const inReplyToMessage =
    answeredId && !chain.includes(answeredId)
      ? toTovakMessage(conversation, conversation.getMessage(answeredId), chain)
      : undefined;
  if (known && !inReplyToMessage) return known;

  const content = getContent(message);
  if (!content) return undefined;
  const { senderPlayerNetworkId, receiverPlayerNetworkId } = message.messageContext;
  const isReceived = conversation.isMessageReceived(message);
  const converted: TovakMessage = {
    ...content,
    inReplyToMessage,
    isReceived,
    id: message.messageId,
    channelId: conversation.channelId,
    messageCreatedMs: Date.parse(message.timestamp),
    productId: message.fromProductId,
    orvelPlayerId: message.fromPlayerId,
    tovakPlayerId: toOrvelTovakPlayerId({
      orvelPlayerId: message.fromPlayerId,
      playerNetworkId: transformPlayerNetworkIdString(senderPlayerNetworkId),
    }),
    counterPartPlayerNetworkId: transformPlayerNetworkIdString(
      isReceived ? senderPlayerNetworkId : receiverPlayerNetworkId,
    ),
  };
  conversions.set(message, converted);
  return converted;
}

function getContent({ messageType, textStringId, text, propertyBag }: ConversationMessage) {
  const content: MessageContent | undefined =
    messageType === MessageType.QUICK_MESSAGE && isQuickMessageKey(textStringId)
      ? { messageType, quickMessageKey: textStringId, emoji: propertyBag.emoji }
      : messageType === MessageType.REGULAR_MESSAGE
        ? {
            messageType,
            quickMessageKey: QuickMessageKey.FREEFORM,
            freeFormMessage: text,
            gif: parseGifAttachment(propertyBag.attachments),
          }
        : undefined;
  return content;
}

/** Whether the message is one that its sender can be reported for. */
export const isReportableFreeFormMessage = ({
  messageType,
  isReceived,
  customMessageType,
}: TovakMessage): boolean =>
  messageType === MessageType.REGULAR_MESSAGE && isReceived && customMessageType === undefined;
