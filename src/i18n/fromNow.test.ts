/*
 * Pins down the texts for the distance between a time and now, and the wait until each text can
 * change. The clock stands still at `NOW`, so offsets give exact results. Texts come from the
 * installed table by way of a cache of units, which has to be cleared after each change of table.
 */
import { clearCachedUnits, fillUnitsCache, getFromNow, getStaticFromNow } from './fromNow';
import deDe from './tables/de-de.json';
import enUs from './tables/en-us.json';
import { setTranslations } from './translate';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const WEEK = 7 * DAY;
const NOW = 1_700_000_000_000;

beforeAll(() => {
  jest.useFakeTimers({ now: NOW });
  setTranslations(enUs, false);
  clearCachedUnits();
});
afterAll(() => jest.useRealTimers());

// The last column is the wait in milliseconds. At 150 seconds ahead, 30,000 are left over the two
// full minutes, and one more makes the count fall: 30,001. At 90 minutes ahead the hour is watched
// in steps of a minute, with nothing left over, hence 1.
test.each([
  ['now', 0, 'Just now', MINUTE],
  ['59,999 ms ago', -59_999, 'Just now', 1],
  ['90 seconds ago', -90_000, '1 min ago', 30_000],
  ['1 hour ago', -HOUR, '1 hr ago', HOUR],
  ['2 hours ago', -2 * HOUR, '2 hrs ago', HOUR],
  ['1 day ago', -DAY, '1 day ago', DAY],
  ['1 week ago', -WEEK, '1 week ago', undefined],
  ['4 weeks and 6 days ago', -5 * WEEK + DAY, '4 weeks ago', undefined],
  ['5 weeks ago', -5 * WEEK, '4+ weeks ago', undefined],
  ['in 90 minutes', 90 * MINUTE, '1 hr ago', 1],
  ['in 36 hours', 36 * HOUR, '1 day ago', 1],
  ['in 150 seconds', 150_000, '2 mins ago', 30_001],
  ['in 40 days', 40 * DAY, '5 weeks ago', undefined],
])('%s reads "%s" and says when that changes', (_when, offset, text, nextUpdateMs) => {
  expect(getStaticFromNow(NOW + offset)).toBe(text);
  expect(getFromNow('[num] [unit]', fillUnitsCache(), NOW + offset).nextUpdateMs).toBe(nextUpdateMs);
});

test('a template replaces the words around a count, never the whole texts', () => {
  expect(getStaticFromNow(NOW - 5 * MINUTE, '%time%')).toBe('5 mins');
  expect(getStaticFromNow(NOW, '%time%')).toBe('Just now');
  expect(getStaticFromNow(0, '%time%')).toBe('4+ weeks ago');
});

test.each([
  [DAY, 'vor 1 Tag', '1 Tag'],
  [3 * DAY, 'vor 3 Tagen', '3 Tage'],
  [2 * WEEK, 'vor 2 Wochen', '2 Wochen'],
])('German declines the days inside a sentence: %i ms are "%s"', (age, ago, alone) => {
  setTranslations(deDe, false);
  // Without this the German sentence would be filled with the English units cached before.
  clearCachedUnits();
  expect([getStaticFromNow(NOW - age), getStaticFromNow(NOW - age, '%time%')]).toEqual([ago, alone]);
});
