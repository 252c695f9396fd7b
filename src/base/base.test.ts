/*
 * Tries out the small helpers of the base folder: build flags, time conversion, events, clean-ups,
 * throttling, named timers and the observable map. The clock is faked around each test, so a delay
 * passes only when a test advances it. Most tests collect labels or times in an array and compare
 * it whole, which checks order and number of runs together.
 */
import { autorun } from 'mobx';
import { IF_INTERNAL } from './buildFlags';
import { Disposable } from './Disposable';
import { Disposers } from './Disposers';
import { EventWithCleanup } from './EventWithCleanup';
import { googleTimestampToMs } from './googleTime';
import { OptimizedObservableMap } from './OptimizedObservableMap';
import { SimpleEvent } from './SimpleEvent';
import { throttle } from './throttle';
import { TimeoutHandler } from './TimeoutHandler';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a build is internal and not a test build unless it says so', () => {
  // The flags are globals, set when buildFlags is first imported, and they hold these values
  // unless the environment says otherwise.
  expect([__TEST__, __INTERNAL__]).toEqual([false, true]);
  __INTERNAL__ = false;
  expect(IF_INTERNAL('internal', 'other')).toBe('other');
  __TEST__ = true;
  expect(IF_INTERNAL('internal', 'other')).toBe('internal');
  // Both flags go back to their first values, since later tests share the same globals.
  __TEST__ = false;
  __INTERNAL__ = true;
});

test('fractions of a millisecond stay', () => {
  // 500 / 1,000,000 = 0.0005; rounding to whole milliseconds would give 0.
  expect(googleTimestampToMs({ seconds: 0, nanos: 500 })).toBe(0.0005);
});

test('an event reaches who is subscribed when their turn comes', () => {
  const event = new SimpleEvent<number>();
  const calls: string[] = [];
  event.listenOnce((value) => {
    calls.push(`once ${value}`);
    // stopLast is declared further down, but this body first runs at trigger(1), when it is
    // already set.
    stopLast();
    event.subscribe(() => calls.push('newcomer'));
  });
  event.subscribe((value) => calls.push(`always ${value}`));
  const stopLast = event.subscribe(() => calls.push('removed'));
  event.trigger(1);
  event.trigger(2);
  // "removed" was unsubscribed before its turn in the first round, and "newcomer" joined during
  // that round, so it is first reached by the second.
  expect(calls).toEqual(['once 1', 'always 1', 'always 2', 'newcomer']);
});

test('what subscribers leave to undo is undone once', () => {
  const event = new EventWithCleanup<string, string>();
  const calls: string[] = [];
  // What the subscriber returns is kept as its clean-up, and triggerCleanup later hands it the
  // reason.
  event.subscribe((value) => (reason) => calls.push(`${value} ${reason}`));
  event.trigger('connected');
  event.triggerCleanup('lost');
  event.triggerCleanup('again');
  expect(calls).toEqual(['connected lost']);
});

test('clean-ups run once, those with a key first', () => {
  const calls: string[] = [];
  const disposers = new Disposers();
  const listed = () => calls.push('listed');
  disposers.add(listed);
  // The same function added twice still runs once.
  disposers.add(listed);
  disposers.set('key', () => calls.push('replaced'));
  // Setting a key again drops the earlier clean-up without running it.
  disposers.set('key', () => calls.push('keyed'));
  disposers.addTimeout(() => calls.push('fired'), 10);
  // addTimeout returns its own cancel function, called here straight away.
  disposers.addTimeout(() => calls.push('cancelled by hand'), 10)();
  jest.advanceTimersByTime(10);
  disposers.addTimeout(() => calls.push('cancelled'), 10);
  disposers.disposeAll();
  disposers.disposeAll();
  jest.runAllTimers();
  expect(calls).toEqual(['fired', 'keyed', 'listed']);
});

test('a clean-up that comes after the end runs at once', () => {
  const owner = new Disposable();
  owner.dispose();
  const late = jest.fn();
  owner.addDisposer(late);
  expect(late).toHaveBeenCalledTimes(1);
});

// Each row holds a name, the options, the times of the calls and the times of the runs. With a
// leading run and a wait of 2000, the call at 0 runs at once, and those at 100 and 200 merge into
// one run at 2000.
test.each([
  ['at the end of the window', { wait: 1000 }, [0, 300], [1000]],
  ['at once, and once more at the end', { wait: 2000, leading: true }, [0, 100, 200], [0, 2000]],
  ['once for one call', { wait: 2000, leading: true }, [0], [0]],
  ['at every call without a wait', { wait: 0 }, [0, 1], [0, 1]],
])('throttled, a function runs %s', (_name, options, calls, expected) => {
  const start = Date.now();
  const runs: number[] = [];
  const throttled = throttle(() => runs.push(Date.now() - start), options);
  for (const time of calls) setTimeout(throttled, time);
  jest.advanceTimersByTime(10_000);
  expect(runs).toEqual(expected);
  // This comes after the comparison, so a further run doesn't count; cancel then clears the window
  // the call may have opened.
  throttled();
  throttled.cancel();
});

test('a named timer has one pending run, and may be armed again from it', () => {
  const timers = new TimeoutHandler();
  const calls: string[] = [];
  timers.timeout('a', () => calls.push('replaced'), 10);
  timers.timeout(
    'a',
    () => {
      // The name is already free when its callback runs, so arming it here starts a new timer, due
      // at 20 + 10 = 30 ms.
      calls.push(`pending: ${timers.hasTimeout('a')}`);
      timers.timeout('a', () => calls.push('again'), 10);
    },
    20,
  );
  jest.advanceTimersByTime(30);
  timers.destroy();
  // A destroyed handler ignores new timers, so "late" never appears.
  timers.timeout('a', () => calls.push('late'), 10);
  jest.runAllTimers();
  expect(calls).toEqual(['pending: false', 'again']);
});

test('a map wakes the readers of what changed, and keeps objects as they are', () => {
  const value = { nested: [] };
  const map = new OptimizedObservableMap<string, unknown>({ a: value });
  const runs: string[] = [];
  autorun(() => runs.push(`a ${typeof map.get('a')}`));
  autorun(() => runs.push(`b ${map.has('b')}`));
  autorun(() => runs.push(`size ${map.size}`));
  // The very same object comes back, not an observable copy of it.
  expect(map.get('a')).toBe(value);
  // autorun runs once on creation; those first entries are dropped.
  runs.length = 0;
  map.set('a', 1);
  // Setting an equal value wakes nobody.
  map.set('a', 1);
  map.set('b', 1);
  // Only "a" goes, so the readers of "a" and of the size wake, while the reader of "b" sleeps on.
  map.replace([['b', 1]]);
  map.clear();
  expect(runs).toEqual(['a number', 'b true', 'size 2', 'a undefined', 'size 1', 'b false', 'size 0']);
});
