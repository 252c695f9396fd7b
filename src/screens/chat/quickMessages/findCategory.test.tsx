/*
 * Checks which category counts as shown at four scroll offsets: near both ends, inside a section
 * and between two.
 */
import { QuickMessageCategory as Category } from '#/rtm/stores/quickMessageVocabulary';
import { findCategory } from './categoryScrolling';

/** Sections of 300 points with 20 between them, in a window of 400. */
const layouts = new Map(
  [Category.COORDINATE, Category.POSITIVE_PLAY, Category.GENERAL, Category.TRASH_TALK, Category.REPLY].map(
    (category, index) => [category, { y: index * 320, height: 300 }],
  ),
);

// The middle is the offset plus 200: 300 gives 500, inside the second section (320 to 620), and
// 110 gives 310, between 300 and 320. The largest offset is 1580 - 400 = 1180, so 1177 is 3 points
// from the end.
test.each([
  ['the top, though its middle lies in the first section’s end', 3, Category.COORDINATE],
  ['the section in the middle', 300, Category.POSITIVE_PLAY],
  ['a gap in the middle', 110, undefined],
  ['the end, though the section before it is in the middle', 1177, Category.REPLY],
])('%s', (_, y, expected) => {
  const position = {
    contentOffset: { x: 0, y },
    contentSize: { width: 0, height: 1580 },
    layoutMeasurement: { width: 0, height: 400 },
  };
  expect(findCategory(layouts, position)).toBe(expected);
});
