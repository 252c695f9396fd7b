/*
 * Covers the pure helpers behind the script error report: shortening a stack, hashing a text and
 * putting the event together.
 */
import { getJsErrorEvent, stringHashCode, truncateStackLines } from './reportJsError';

// Importing reportJsError also loads this module, which the tested helpers don't use, so an empty
// mock will do.
jest.mock('./metricClientState', () => ({}));

test.each([
  [4, 'a\nb\nc\nd'],
  [5, 'a\nb\n< ...truncated 1 lines... >\nd\ne'],
])('a stack of %i lines', (count, expected) => {
  // Five lines with a limit of 4 keep two at each end and count the one between.
  expect(truncateStackLines([...'abcde'].slice(0, count), 4)).toBe(expected);
});

test('equal texts have equal hashes, in 32 bits', () => {
  // 'abc' runs 97, then 97 * 31 + 98 = 3105, then 3105 * 31 + 99 = 96354.
  expect(['', 'abc', 'x'.repeat(50)].map(stringHashCode)).toEqual([0, 96354, 237795072]);
});

test('an error names the method that failed; without a stack it has hash 0', () => {
  const error = Object.assign(new Error('no'), { methodName: 'Friends.ListFriends', stack: undefined });
  expect(getJsErrorEvent(error, 4)).toEqual({
    name: 'Error (Friends.ListFriends)',
    message: 'no',
    stack: '',
    hash: 0,
  });
});
