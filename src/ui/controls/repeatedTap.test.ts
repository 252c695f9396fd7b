/*
 * Drives `isRepeatedTap` with made-up touch events on a fake clock. `thing` builds a target with a
 * fixed rectangle, and `tap` presses it and tells whether the press counted. The module under test
 * remembers its last tap between calls, so the order of taps and the time advanced between them
 * decide each result.
 */
import type { GestureResponderEvent } from 'react-native';
import * as system from '#/platform/operatingSystem';
import { isRepeatedTap } from './repeatedTap';

interface Place {
  left: number;
  top: number;
  width?: number;
  height?: number;
}

beforeEach(() => {
  jest.useFakeTimers();
  // A frame is drawn 16 ms after it is asked for, and only when a test advances the clock. Until
  // then the last tap's `restsSince` stays at Infinity.
  globalThis.requestAnimationFrame = (draw) => Number(setTimeout(draw, 16));
  // Each test has a clock of its own, so none may meet the last one's tap.
  tap(thing({ left: 0, top: 5000 }), 50, 5020);
});
afterEach(() => {
  jest.advanceTimersByTime(10_000);
  jest.useRealTimers();
});

const thing = ({ left, top, width = 100, height = 40 }: Place) => ({
  getBoundingClientRect: () => ({ left, top, right: left + width, bottom: top + height }),
});

function tap(
  currentTarget: object,
  pageX: number,
  pageY: number,
  props = {},
  actsOnce = false,
  timestamp = performance.now(),
): boolean {
  // The `touches` array, even an empty one, is what marks the event as made by a finger.
  const event = { currentTarget, nativeEvent: { touches: [], pageX, pageY, timestamp } };
  return !isRepeatedTap(event as unknown as GestureResponderEvent, props, actsOnce);
}

/**
 * Covers x 200 to 300 and y 100 to 140.
 */
const accept = thing({ left: 200, top: 100 });

// The first tap, at (250, 128), is drawn at 16 ms, so the second comes 184 ms later, within the
// 500 ms of rest. The row's point at y 142 lies outside `accept`, but the row itself, y 60 to 150,
// holds the first tap, so it is refused. The neighbour is only 22 away, yet neither rectangle
// holds the other's tap, so it counts. The last case is far beyond the 44 allowed.
test.each([
  ['what took its place', thing({ left: 200, top: 100 }), 245, 118, false],
  ['the row around it, just beside it', thing({ left: 0, top: 60, width: 400, height: 90 }), 250, 142, false],
  ['the thing itself', accept, 252, 120, true],
  ['its neighbour', thing({ left: 200, top: 142 }), 250, 150, true],
  ['another part of the window', thing({ left: 0, top: 0, width: 400, height: 900 }), 100, 600, true],
])('after a tap, %s takes a second one: %s', (_, target, x, y, isTaken) => {
  expect(tap(accept, 250, 128)).toBe(true);
  jest.advanceTimersByTime(200);
  expect(tap(target, x, y)).toBe(isTaken);
});

test('a view that has become another thing to press is one that took its place', () => {
  expect(tap(accept, 250, 120, { accessibilityLabel: 'Add to favorites' })).toBe(true);
  // No time has passed and no frame is drawn, so the finger can't have rested yet.
  expect(tap(accept, 250, 120, { accessibilityLabel: 'Remove from favorites' })).toBe(false);
});

test('what acts once takes a double tap for one press', () => {
  const message = thing({ left: 200, top: 600 });
  expect(tap(message, 250, 620, {}, true)).toBe(true);
  jest.advanceTimersByTime(300);
  expect(tap(message, 250, 620, {}, true)).toBe(false);
  // The refused tap at 300 ms restarted the rest, so this one at 900 ms comes after 600 ms of
  // quiet.
  jest.advanceTimersByTime(600);
  expect(tap(message, 250, 620, {}, true)).toBe(true);
});

test('what came under the finger takes a press once the finger has rested, however often it tapped before', () => {
  const next = thing({ left: 200, top: 100 });
  tap(accept, 250, 120);
  // Refused taps at 300, 600 and so on up to 1500 ms each start the 500 ms anew, so none gets
  // through.
  for (let taps = 0; taps < 5; taps += 1) {
    jest.advanceTimersByTime(300);
    expect(tap(next, 250, 120)).toBe(false);
  }
  jest.advanceTimersByTime(600);
  expect(tap(next, 250, 120)).toBe(true);
});

test.each([
  ['made before the first one was answered, and told of before that, too', 700, 805, false],
  ['made before the first one was answered, but told of long after', 700, 1600, false],
  ['made when the finger had rested', 1400, 1400, true],
  ['told of by a clock with another start', 1e9, 1000, false],
])(
  'on a busy phone, which tells of a tap after 800 ms, a second one counts by when it was made: %s',
  (...row) => {
    const [, madeMs, toldMs, isTaken] = row;
    const start = performance.now();
    jest.advanceTimersByTime(800);
    // Made at 0 but told of at 800 ms, so what it leads to is drawn at 816 ms. A tap made at 700
    // is earlier than that and refused, even if told of at 1600; one made at 1400 has 584 ms of
    // rest. The time from another clock is cut to the present, 1000, which leaves 184 ms.
    tap(accept, 250, 120, {}, false, start);
    jest.advanceTimersByTime(toldMs - 800);
    expect(tap(thing({ left: 200, top: 100 }), 250, 120, {}, false, start + madeMs)).toBe(isTaken);
  },
);

test('an iPhone that has slept times its touches hours behind: they count all the same', () => {
  const iPhone = jest.replaceProperty(system, 'operatingSystem', 'ios');
  const hoursAgo = performance.now() - 1e7;
  const next = thing({ left: 200, top: 100 });
  expect(tap(accept, 250, 120, {}, false, hoursAgo)).toBe(true);
  jest.advanceTimersByTime(200);
  // On iOS the event's own time is ignored and the present one is used, so these stale values
  // change nothing.
  expect(tap(next, 250, 120, {}, false, hoursAgo + 200)).toBe(false);
  jest.advanceTimersByTime(600);
  expect(tap(next, 250, 120, {}, false, hoursAgo + 800)).toBe(true);
  iPhone.restore();
});

test('keys and screen readers press what they name, at any pace', () => {
  tap(accept, 250, 120);
  // Without `touches` and with a `detail` of 0 there is no finger point, so the press counts
  // although it names the very spot just tapped.
  const event = {
    currentTarget: thing({ left: 200, top: 100 }),
    nativeEvent: { detail: 0, pageX: 250, pageY: 120 },
  };
  expect(isRepeatedTap(event as unknown as GestureResponderEvent, {})).toBe(false);
});
