/*
 * Turns a saying into the words of a chat message, and such words back into one line for a
 * notification. Free text travels as it is, while quick messages and emojis travel as a key.
 */
import { MobileProductId } from '#/device/productIds';
import englishTexts from '#/i18n/tables/en-us.json';
import { MessageType } from '#/proto/rtm/v1/rtm';
import type { Words } from './channels';

/** Free text, a quick message by its key, or an emoji. */
export type Saying = string | { quick: string } | { emoji: string };

const sender = {
  senderPlayerNetworkId: { id: 'ORVEL' },
  senderDevicePlatformId: { id: 'ANDROID' },
  senderProductId: { id: MobileProductId },
};

/** What somebody types on a phone. Only words for one other player name a receiver. */
export function wordsFor(saying: Saying, isForGroup = false): Words {
  const messageContext = {
    ...sender,
    receiverPlayerNetworkId: isForGroup ? undefined : { id: 'ORVEL' },
    receiverDevicePlatformId: isForGroup ? undefined : { id: 'ANDROID' },
    contentType: undefined,
  };
  if (typeof saying === 'string') {
    const textMessageId = { id: 'gg' };
    return {
      text: saying,
      messageType: MessageType.REGULAR_MESSAGE,
      textMessageId,
      messageContext,
      chatPropertyBag: [],
    };
  }
  // An emoji shares the form of a quick message: its key is the fixed word `emoji`, and the symbol
  // itself goes into the property bag, where `shownText` finds it.
  const key = 'quick' in saying ? saying.quick : 'emoji';
  return {
    text: key,
    messageType: MessageType.QUICK_MESSAGE,
    textMessageId: { id: key },
    messageContext,
    chatPropertyBag: 'emoji' in saying ? [emojiEntry(saying.emoji)] : [],
  };
}

/** The words as a notification shows them. */
export function shownText({ text, messageType, chatPropertyBag }: Words): string {
  if (messageType === MessageType.REGULAR_MESSAGE) return text;
  const emoji = chatPropertyBag.find(({ key }) => key === 'emoji')?.value?.stringValue;
  // The key `lets_play` ends up as `LETS-PLAY` in the name of the text. An emoji takes precedence
  // over the table, and a key without an entry falls back to a general label.
  const textKey = `TOVAK-COMMON_QUICK-MESSAGE_${text.toUpperCase().replaceAll('_', '-')}`;
  return emoji ?? (englishTexts as Readonly<Record<string, string>>)[textKey] ?? 'Quick message';
}

const emojiEntry = (emoji: string) => ({
  key: 'emoji',
  value: {
    stringValue: emoji,
    integerValue: undefined,
    floatValue: undefined,
    chatPropertyTimestampValue: undefined,
    chatPropertyDurationValue: undefined,
  },
});
