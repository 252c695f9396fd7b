/*
 * Checks how dates read in several languages, and that hours follow the device's clock setting
 * whatever the pattern asks for. Each case sets the library's locale first and then formats the
 * same moment, a Monday afternoon in March.
 */
import { uses24HourClock } from '#/platform/deviceLocale';
import { dateLibrary, formatMonthAndYear, formatWeekdayTitle, setDateLocale } from './dateLibrary';

jest.mock('#/platform/deviceLocale', () => ({ preferredLocales: () => [], uses24HourClock: jest.fn() }));

const afternoon = dateLibrary(new Date(2026, 2, 9, 14, 5));

test.each([
  ['en-us', 'h:mm A', '2:05 PM', '14:05'],
  ['en-us', 'LT', '2:05 PM', '14:05'],
  ['en-us', 'MMM D, h:mm a', 'Mar 9, 2:05 pm', 'Mar 9, 14:05'],
  ['en-us', '[A half hour] h', 'A half hour 2', 'A half hour 14'],
  ['ko-kr', 'LT', '오후 2:05', '14:05'],
] as const)('%s %s', (locale, pattern, on12HourClock, on24HourClock) => {
  setDateLocale(locale);
  // A date keeps the locale it was made with, so the shared one is copied into the locale just
  // set.
  const date = afternoon.locale(dateLibrary.locale());
  jest.mocked(uses24HourClock).mockReturnValue(false);
  expect(date.format(pattern)).toBe(on12HourClock);
  // The same date is formatted again: the clock setting is read at each call, not when the date is
  // made.
  jest.mocked(uses24HourClock).mockReturnValue(true);
  expect(date.format(pattern)).toBe(on24HourClock);
});

test.each([
  ['de-de', 'März 2026', 'Montag'],
  ['es-es', 'marzo de 2026', 'Lunes'],
  ['ja-jp', '2026年3月', '月曜日'],
  ['ru-ru', 'марта 2026', 'Понедельник'],
] as const)('%s writes a month and a weekday in its own way', (locale, month, weekday) => {
  setDateLocale(locale);
  const date = afternoon.locale(dateLibrary.locale());
  expect([formatMonthAndYear(date), formatWeekdayTitle(date)]).toEqual([month, weekday]);
});
