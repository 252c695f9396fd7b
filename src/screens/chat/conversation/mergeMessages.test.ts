/*
 * Table tests of how a reloaded history merges into the messages already shown. Plain numbers
 * stand for messages: they are both id and age, so each case reads as shown, loaded, expected.
 */
import { aMessage } from '../testing/aMessage';
import { mergeMessages } from './mergeMessages';

const messages = (...numbers: number[]) => numbers.map((number) => aMessage(number));

test.each<[string, number[], number[], number[]]>([
  ['the first history', [], [1, 2], [1, 2]],
  ['a new message', [1, 2], [1, 2, 3], [1, 2, 3]],
  ['what was missed during a cut', [1, 2], [2, 3, 4], [1, 2, 3, 4]],
  ['a message missing in the middle', [1, 3], [1, 2, 3], [1, 2, 3]],
  ['a history older than the newest message', [1, 2, 3], [1, 2], [1, 2, 3]],
  ['a gap: nothing tells how much lies between', [1, 2], [5, 6], [5, 6]],
  ['a first message that comes before the history', [3], [1, 2], [1, 2, 3]],
  ['an empty history', [1], [], [1]],
])('%s', (_, shown, loaded, expected) => {
  const merged = mergeMessages(messages(...shown), messages(...loaded));
  expect(merged.map(({ id }) => Number(id))).toEqual(expected);
});

// Checked with toBe: the very same array must come back, because callers take a new array for a
// change.
test('a reload that brings nothing new changes nothing', () => {
  const shown = messages(1, 2, 3);
  expect(mergeMessages(shown, messages(2, 3))).toBe(shown);
});

// Message 1 keeps its old record, while message 2 is replaced, as only the loaded one has its
// quote.
test('a message takes its quote once the answered message has loaded', () => {
  const shown = messages(1, 2);
  const quoting = aMessage(2, { inReplyToMessage: shown[0] });
  expect(mergeMessages(shown, [aMessage(1), quoting])).toEqual([shown[0], quoting]);
});
