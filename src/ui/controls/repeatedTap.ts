import type { GestureResponderEvent, HostInstance, NativeTouchEvent, PressableProps } from 'react-native';
import { getPressTime } from './pressTime';

/** What has come under a finger takes no press until the finger has left it alone for this long. */
const REST_MS = 500;
/** Taps no further apart than this are meant for the same place. */
const SAME_PLACE = 44;

interface Point {
  x: number;
  y: number;
}

interface Area {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

interface Tap {
  target: HostInstance;
  /** The same view under another name is another thing to press: "Add" has become "Remove". */
  name: string;
  area: Area;
  point: Point;
  /** Since when the finger has left alone what the tap led to: later than any tap until that is drawn. */
  restsSince: number;
}

/** The last tap that counted: one for the whole window, as there is one finger. */
let last: Tap | undefined;

/**
 * Whether a press comes from an impatient finger whose first tap has brought something else to the place it aims at.
 * Fast taps on one thing, unless it acts once, or on neighbours that stay where they are, all count. So do keys and
 * screen readers.
 */
export function isRepeatedTap(
  event: GestureResponderEvent,
  { hitSlop, testID, accessibilityLabel }: PressableProps,
  actsOnce = false,
): boolean {
  const point = getFingerPoint(event);
  if (!point) return false;
  const target = event.currentTarget;
  const name = `${testID} ${accessibilityLabel}`;
  const tap = { target, name, area: getArea(target, hitSlop), point, restsSince: Infinity };
  const time = getPressTime(event);
  if (last && isSamePress(last, tap, time, actsOnce)) {
    noteTouch(last, time);
    return true;
  }
  last = tap;
  // A slow phone draws late what a tap leads to, and nobody aims at what isn't drawn yet.
  requestAnimationFrame(() => (tap.restsSince = performance.now()));
  return false;
}

/** A touch on something busy is part of the same impatience. */
export function noteIdleTouch(event: GestureResponderEvent): void {
  const point = getFingerPoint(event);
  const time = getPressTime(event);
  if (last && point && isSoonAndNear(last, point, time)) noteTouch(last, time);
}

function noteTouch(tap: Tap, time: number): void {
  tap.restsSince = Math.max(tap.restsSince, time);
}

function isSamePress(before: Tap, now: Tap, time: number, actsOnce: boolean): boolean {
  if (!actsOnce && before.target === now.target && before.name === now.name) return false;
  if (!isSoonAndNear(before, now.point, time)) return false;
  // Neighbours, such as the keys of a keyboard, hold only their own tap.
  return contains(before.area, now.point) || contains(now.area, before.point);
}

const isSoonAndNear = ({ point, restsSince }: Tap, { x, y }: Point, time: number) =>
  time - restsSince < REST_MS && Math.hypot(x - point.x, y - point.y) <= SAME_PLACE;

const contains = ({ left, top, right, bottom }: Area, { x, y }: Point) =>
  x >= left && x <= right && y >= top && y <= bottom;

function getArea(target: HostInstance, hitSlop: PressableProps['hitSlop']): Area {
  const { left, top, right, bottom } = target.getBoundingClientRect();
  const slop =
    typeof hitSlop === 'number'
      ? { left: hitSlop, top: hitSlop, right: hitSlop, bottom: hitSlop }
      : { left: 0, top: 0, right: 0, bottom: 0, ...hitSlop };
  return {
    left: left - slop.left,
    top: top - slop.top,
    right: right + slop.right,
    bottom: bottom + slop.bottom,
  };
}

/** Nothing for a press by a key, by a screen reader, which names its target, or by code. */
function getFingerPoint(event?: GestureResponderEvent): Point | undefined {
  const { pageX, pageY, touches, detail }: Partial<NativeTouchEvent & { detail: number }> =
    event?.nativeEvent ?? {};
  // A phone tells of touches, a browser of clicks, which are counted when a pointer made them.
  const isByFinger = touches !== undefined || Boolean(detail);
  return isByFinger && pageX !== undefined && pageY !== undefined ? { x: pageX, y: pageY } : undefined;
}
