/*
 * Checks on a faked clock, which also drives performance.now, that quick repeated taps open an
 * address once.
 */
import { Linking } from 'react-native';
import { openPage } from './openPage';

test('an impatient finger opens a page once', () => {
  jest.useFakeTimers();
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  for (const page of ['terms', 'terms', 'privacy']) {
    openPage(page);
    jest.advanceTimersByTime(400);
  }
  // It is now 2200 ms and "privacy" opened at 800, so the same address opens again.
  jest.advanceTimersByTime(1000);
  openPage('privacy');
  expect(open.mock.calls).toEqual([['terms'], ['privacy'], ['privacy']]);
  jest.useRealTimers();
});
