/*
 * Checks the path of a message from its received form to the text on screen, and the titles of
 * days. Small builders make received messages and a conversation that knows just the messages
 * handed to it, which lets a test decide whether an answered message counts as loaded.
 */
import { dateLibrary } from '#/i18n/dateLibrary';
import english from '#/i18n/tables/en-us.json';
import { setTranslations } from '#/i18n/translate';
import { MessageType } from '#/proto/rtm/v1/rtm';
import type { BaseConversation } from '#/rtm/conversations/BaseConversation';
import type { ConversationMessage } from '#/rtm/conversations/ConversationMessage';
import { QuickMessageKey } from '#/rtm/stores/quickMessageVocabulary';
import { aMessage } from '../testing/aMessage';
import { getFormattedDate } from './messageDates';
import { decode, getMessageText, translateQuickMessage } from './messageText';
import { toTovakMessage } from './TovakMessage';

// The expected words further down, such as "GG" and "Today", come from this table.
beforeAll(() => setTranslations(english, false));

const id = (text: string) => ({ id: text });
/**
 * There is no receiver network here; the case of a message sent by the user relies on that to get
 * `ORVEL`.
 */
const context = {
  senderPlayerNetworkId: id('psn'),
  senderDevicePlatformId: id('PS5'),
  senderProductId: id('veldra'),
};

/**
 * Each call makes a new object. Conversions are remembered by object, so no test sees the result
 * of another.
 */
const received = (messageId: string, rest: Partial<ConversationMessage> = {}): ConversationMessage => ({
  messageId,
  messageType: MessageType.REGULAR_MESSAGE,
  timestamp: '2026-01-01T00:00:00.000Z',
  fromPlayerId: 'ann',
  fromProductId: 'veldra',
  propertyBag: {},
  messageContext: context,
  text: 'Hello',
  ...rest,
});

const conversationOf = (...messages: ConversationMessage[]) =>
  ({
    channelId: 'channel',
    // The player id `me` stands for the user; messages from other ids count as received.
    isMessageReceived: ({ fromPlayerId }) => fromPlayerId !== 'me',
    getMessage: (messageId) => messages.find((message) => message.messageId === messageId),
  }) as Partial<BaseConversation> as BaseConversation;

/**
 * Wraps the messages in a new conversation each time, so a remembered record can only come from
 * the message object itself.
 */
const convert = (message: ConversationMessage, ...others: ConversationMessage[]) =>
  toTovakMessage(conversationOf(message, ...others), message);

test.each([
  ['a received message tells its sender’s network', received('1'), { counterPartPlayerNetworkId: 'PSN' }],
  [
    'one sent without a receiver’s network went to the account',
    received('1', { fromPlayerId: 'me' }),
    { isReceived: false, counterPartPlayerNetworkId: 'ORVEL' },
  ],
  [
    'a quick message has its key',
    received('1', { messageType: MessageType.QUICK_MESSAGE, textStringId: 'gg' }),
    { quickMessageKey: QuickMessageKey.GG },
  ],
])('%s', (_, message, expected) => expect(convert(message)).toMatchObject(expected));

// Plain objects inherit a property named `constructor`, so a key check that looked at inherited
// names would wrongly accept it.
test.each([
  ['a quick message that the app doesn’t know', MessageType.QUICK_MESSAGE, 'constructor'],
  ['another kind of message', MessageType.STICKY_MESSAGE, undefined],
])('%s is left out', (_, messageType, textStringId) => {
  expect(convert(received('1', { messageType, textStringId }))).toBeUndefined();
});

test('answers to answers keep their chain, and one that leads back to itself ends', () => {
  const answer = (messageId: string, inReplyTo: string) =>
    received(messageId, { propertyBag: { inReplyTo } });
  const chain = convert(answer('3', '2'), answer('2', '1'), received('1'));
  expect(chain?.inReplyToMessage?.inReplyToMessage?.id).toBe('1');
  // Message 1 answers 2, and 2 answers 1. While 2 is converted, 1 is already in the chain of ids,
  // so 2 gets no quote and the recursion stops.
  const loop = convert(answer('1', '2'), answer('2', '1'));
  expect(loop?.inReplyToMessage).toMatchObject({ id: '2', inReplyToMessage: undefined });
});

test('a message is converted once, and again when the one that it answers has loaded', () => {
  const answer = received('2', { propertyBag: { inReplyTo: '1' } });
  const alone = convert(answer);
  expect(convert(answer)).toBe(alone);
  // The first record was made without its quote, so now that message 1 can be found it is replaced
  // by a new one. From then on the record is complete and comes back as the same object.
  const quoting = convert(answer, received('1'));
  expect(quoting?.inReplyToMessage?.id).toBe('1');
  expect(convert(answer, received('1'))).toBe(quoting);
});

test.each([
  ['100%', '100%'],
  ['100%25', '100%'],
  ['50% of %C3%BC', '50% of %C3%BC'],
  ['https://orvel.example/?q=a%26b', 'https://orvel.example/?q=a%26b'],
])('the text %s reads %s', (text, expected) => expect(decode(text)).toBe(expected));

test('a message shows its lines, its emoji or the words of its key', () => {
  const quick = { messageType: MessageType.QUICK_MESSAGE, quickMessageKey: QuickMessageKey.GG };
  expect(getMessageText(aMessage(1, { freeFormMessage: 'one(%!)two' }))).toBe('one\ntwo');
  expect(getMessageText(aMessage(1, quick))).toBe('GG');
  expect(getMessageText(aMessage(1, { ...quick, emoji: '🔥' }))).toBe('🔥');
});

test('every quick message has a text, except those that stand for something else', () => {
  // The expected order is that of the enum's values, not of the text table.
  const silent = Object.values(QuickMessageKey).filter((key) => !translateQuickMessage(key));
  expect(silent).toEqual([QuickMessageKey.FREEFORM, QuickMessageKey.EMOJI, QuickMessageKey.EMPTY]);
});

test('days are named for a week', () => {
  // Months count from zero, so this is noon on Wednesday, 17 June. The week ends exactly at noon
  // on the 10th: that minute still gets its weekday, the one before gets an empty title.
  jest.useFakeTimers({ now: new Date(2026, 5, 17, 12) });
  const title = (...date: [number, number, number, number?]) =>
    getFormattedDate(dateLibrary(new Date(2026, 5, ...date))).title;
  expect([title(17, 0, 1), title(16, 23, 59), title(10, 12, 0), title(10, 11, 59)]).toEqual([
    'Today',
    'Yesterday',
    'Wednesday',
    '',
  ]);
  // Puts the real clock back for whatever runs afterwards.
  jest.useRealTimers();
});
