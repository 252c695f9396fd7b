/*
 * Checks single scroll steps against a header part that is 50 points high, in the middle of the
 * content and at both ends.
 */
import { shownAfterScrolling } from './shownAfterScrolling';

const long = { contentHeight: 2000, viewportHeight: 600 };

// A row holds the name, the height shown before, the new position, the previous offset and the
// expected height. The first gives 50 - (30 - 10) = 30; in the last, 640 is not above 600 + 50, so
// the plain step counts: 50 - (40 - 39) = 49.
test.each([
  ['scrolling down hides as much as it scrolls', 50, { ...long, offset: 30 }, 10, 30],
  ['scrolling up shows it again', 10, { ...long, offset: 500 }, 520, 30],
  ['never more than all of it', 50, { ...long, offset: 500 }, 900, 50],
  ['never less than nothing', 10, { ...long, offset: 900 }, 500, 0],
  ['pulled past the top it shows at once', 0, { ...long, offset: -1 }, 40, 50],
  ['at the end of long content it hides at once', 50, { ...long, offset: 1400 }, 1399, 0],
  [
    'at the end of short content nothing jumps',
    50,
    { contentHeight: 640, viewportHeight: 600, offset: 40 },
    39,
    49,
  ],
])('%s', (_, shown, position, previousOffset, expected) => {
  expect(shownAfterScrolling(shown, 50, position, previousOffset)).toBe(expected);
});
