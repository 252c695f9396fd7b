/*
 * Draws the built rows as short strings, so that runs, avatars and time rows can be compared at a
 * glance. Further tests check which row records are reused and which rows are animated.
 */
import { aMessage } from '../testing/aMessage';
import { buildConversationRows, isMessageRow } from './conversationRows';

const HOUR_MS = 60 * 60_000;
const own = { isReceived: false };

/** "|" for a time, then each message with "<" where a run begins and "@" where the avatar stands. */
const draw = (rows: ReturnType<typeof buildConversationRows>) =>
  rows
    .map((row) =>
      isMessageRow(row) ? `${row.addDivider ? '<' : ''}${row.message.id}${row.showAvatar ? '@' : ''}` : '|',
    )
    .join(' ');

const first = aMessage(1);
const after = (ms: number) => ({ messageCreatedMs: first.messageCreatedMs + ms });

// Exactly one hour is no long silence yet, one millisecond more is. In the last case message 2 has
// no "<", since its sender is the same, but the time row splits the run and gives message 1 an
// avatar as well.
test.each([
  ['one message', [first], '| <1@'],
  ['a run has one avatar, at its end', [first, aMessage(2), aMessage(3)], '| <1 2 3@'],
  ['two senders', [first, aMessage(2, own), aMessage(3)], '| <1@ <2 <3@'],
  ['an hour of silence', [first, aMessage(2, after(HOUR_MS))], '| <1 2@'],
  ['more than an hour', [first, aMessage(2, after(HOUR_MS + 1))], '| <1@ | 2@'],
])('%s', (_, messages, expected) => {
  expect(draw(buildConversationRows(messages))).toBe(expected);
});

test('a new message changes only the rows that it touches', () => {
  const messages = [first, aMessage(2), aMessage(3)];
  const rows = buildConversationRows(messages);
  const next = buildConversationRows([...messages, aMessage(4)], rows);
  // The fourth row is message 3, which loses its avatar to message 4; the fifth has no earlier
  // record to equal.
  expect(next.map((row, index) => row === rows[index])).toEqual([true, true, true, false, false]);
});

test('only a message that has just come moves, and only when it begins a run', () => {
  const now = { messageCreatedMs: Date.now() };
  const isMoving = (...messages: ReturnType<typeof aMessage>[]) =>
    buildConversationRows(messages).map(({ showAnimation }) => showAnimation);
  expect(isMoving(first)).toEqual([false, false]);
  expect(isMoving(aMessage(1, now))).toEqual([true, true]);
  // The time row moves because nothing precedes its message. Message 1 is no longer the last, and
  // message 2 continues a run, so both stand still.
  expect(isMoving(aMessage(1, now), aMessage(2, now))).toEqual([true, false, false]);
  // An hour ahead is as far from recent as an hour ago.
  const byAnotherClock = { messageCreatedMs: Date.now() + HOUR_MS };
  expect(isMoving(aMessage(1, byAnotherClock))).toEqual([false, false]);
});
