/*
 * Checks on fake timers how long RateLimiter holds a call back, and that moving the time of day
 * doesn't change that.
 */
import { RateLimiter } from './RateLimiter';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('calls beyond the limit wait, and no longer when the clock is set back', async () => {
  const limiter = new RateLimiter({ maxRequests: 3, milliseconds: 1000 });
  const made: number[] = [];
  const call = (number: number) => limiter.check().then(() => made.push(number));
  void call(1);
  void call(2);
  await jest.advanceTimersByTimeAsync(100);
  jest.setSystemTime(Date.now() - 5 * 60 * 60_000);
  void call(3);
  // The third call came at 100 ms and waits 0 + 1000 - 100 = 900 ms, so it is pending at 900 ms
  // and made at 1000 ms.
  await jest.advanceTimersByTimeAsync(800);
  expect(made).toEqual([1, 2]);
  await jest.advanceTimersByTimeAsync(100);
  expect(made).toEqual([1, 2, 3]);
});
