import { WARN_INTERNAL } from '#/base/logging';
import { type ChatPropertyBagEntry, MessageType } from '#/proto/rtm/v1/rtm';
import type { DeepPartial } from '#/proto/rtm/v1/rtm';
import {
  type MessageContext,
  type PropertyBagEntry,
  type TextChannelMessage,
  textMessageV1Struct,
} from './payloads';

export { MessageType };

/** What a message carries beside its text. */
export interface MessagePropertyBag {
  firstPartyUid?: string;
  /** JSON, written and read by the chat screens. */
  attachments?: string;
  giftId?: string;
  /** The `messageId` of the message replied to. */
  inReplyTo?: string;
  emoji?: string;
  vrk?: number;
}

/** A chat message as conversations hold it. It never changes. */
export interface ConversationMessage {
  readonly messageType: MessageType;
  /** The service's date text. Texts of one service compare as their times do. */
  readonly timestamp: string;
  readonly messageId: string;
  readonly fromPlayerId: string;
  readonly fromProductId: string;
  readonly propertyBag: MessagePropertyBag;
  readonly messageContext: MessageContext;
  /** The key of a quick message. */
  readonly textStringId?: string;
  /** Free text, as the service delivered it. */
  readonly text?: string;
}

export interface OutgoingMessage {
  /** A quick message unless it says otherwise. */
  messageType?: MessageType;
  /** The key of a quick message. */
  stringId?: string;
  /** Free text. */
  text?: string;
  messageContext: MessageContext;
  propertyBag: MessagePropertyBag;
}

/** In the order in which they are sent. */
const textProperties = ['firstPartyUid', 'attachments', 'giftId', 'inReplyTo', 'emoji'] as const;

export function parsePropertyBag(entries: readonly PropertyBagEntry[]): MessagePropertyBag {
  const values = new Map(entries.map(({ key, value }) => [key, value]));
  const bag: MessagePropertyBag = {};
  for (const key of textProperties) {
    const text = values.get(key)?.stringValue;
    if (text !== undefined) bag[key] = text;
  }
  const vrk = values.get('vrk')?.integerValue;
  return vrk === undefined ? bag : { ...bag, vrk };
}

export function toPropertyBagEntries(bag: MessagePropertyBag): DeepPartial<ChatPropertyBagEntry>[] {
  const entries: DeepPartial<ChatPropertyBagEntry>[] = textProperties.flatMap((key) =>
    bag[key] ? [{ key, value: { stringValue: bag[key] } }] : [],
  );
  return bag.vrk ? [...entries, { key: 'vrk', value: { integerValue: bag.vrk } }] : entries;
}

type Text = Omit<TextChannelMessage['textMessage'], 'fromPlayer'>;
type Origin = Pick<ConversationMessage, 'messageId' | 'timestamp'> & {
  player: { playerId: string; productId: string };
};

/** Gives nothing for kinds of message that the app doesn't show. */
function toConversationMessage(text: Text, { player, ...origin }: Origin): ConversationMessage | undefined {
  const { messageType, messageContext } = text;
  const message = {
    ...origin,
    messageType,
    fromPlayerId: player.playerId,
    fromProductId: messageContext.senderProductId.id || player.productId,
    propertyBag: parsePropertyBag(text.chatPropertyBag),
    messageContext,
  };
  const textStringId = text.textMessageId?.id;
  if (messageType === MessageType.QUICK_MESSAGE && textStringId) return { ...message, textStringId };
  if (messageType === MessageType.REGULAR_MESSAGE) return { ...message, text: text.text };
  return undefined;
}

/** Converts what was published on a channel. */
export function convertSocialMessage(message: TextChannelMessage): ConversationMessage | undefined {
  const { textMessage, messageId, timestamp } = message;
  const converted = toConversationMessage(textMessage, {
    messageId,
    timestamp,
    player: textMessage.fromPlayer,
  });
  if (!converted) WARN_INTERNAL('Chat', `Unknown message type: ${textMessage.messageType}`);
  return converted;
}

/** The list of channels has no message ids: a channel's last message gets this one. */
export const getListedMessageId = (fromPlayerId: string, timestamp: string): string =>
  `${fromPlayerId}-${timestamp}`;

/** Converts the last message of a listed channel. */
export function parseRtmMessage(record: unknown): ConversationMessage | undefined {
  if (!textMessageV1Struct.validate(record)) return undefined;
  const { player, timestamp } = record;
  return toConversationMessage(record, {
    messageId: getListedMessageId(player.playerId, timestamp),
    timestamp,
    player,
  });
}
