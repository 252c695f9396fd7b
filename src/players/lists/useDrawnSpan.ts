import { useCallback, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { type NativeScrollEvent, useWindowDimensions } from 'react-native';
import { getFriendRowPitch } from '../rows/FriendRow';
import { getShift, type PlacedRows, type Span } from './rowPlaces';

/** Leaves time for what the person sees and does. */
const GROWTH_PAUSE_MS = 100;

/**
 * The next part to draw: first what is on the screen, then some more below it, then above it. That is a screen while the
 * list moves, and little at rest, when each row only costs as friends come and go. It changes by half a screen at a
 * time, since each change costs a frame, and so does each row.
 */
export function getNextSpan(drawn: Span, screen: Span, isMoving: boolean): Span {
  if (drawn.to < screen.from || drawn.from > screen.to) return screen;
  const height = screen.to - screen.from;
  const step = height / 2;
  if (isMoving && screen.from - drawn.from > step && drawn.to - screen.to > step) return drawn;
  const reach = isMoving ? height : height / 4;
  const lowest = screen.to + reach;
  const to = Math.min(lowest, Math.max(screen.to, drawn.to + step));
  const from = Math.min(screen.from, to < lowest ? drawn.from : drawn.from - step);
  const next = { from: Math.max(screen.from - reach, from), to };
  return next.from === drawn.from && next.to === drawn.to ? drawn : next;
}

interface Drawn {
  span: Span;
  places: readonly PlacedRows[];
  /** By how much the rows on the screen moved when the places became these. */
  shift: number;
}

/**
 * The part of a long list that is drawn. It follows the scrolling, and amid the list it also follows the rows on the
 * screen: they stay where they are while others come and go above them.
 */
export function useDrawnSpan(
  places: readonly PlacedRows[],
  length: number,
  isMoving: boolean,
  scrollTo: (y: number) => void,
) {
  const { height } = useWindowDimensions();
  // What stands around the list takes a part of the first screen.
  const [drawn, setDrawn] = useState<Drawn>({ span: { from: 0, to: (2 / 3) * height }, places, shift: 0 });
  const [isAtTop, setIsAtTop] = useState(true);
  if (drawn.places !== places) {
    const { from, to } = drawn.span;
    // At the top, whoever comes first shows.
    const shift = isAtTop ? 0 : getShift(drawn.places, places, drawn.span);
    setDrawn({ span: { from: from + shift, to: to + shift }, places, shift });
  }
  const scrolled = useRef(0);
  const drawnAt = useRef(0);
  const listHeight = useRef(0);
  const draw = useCallback(
    () =>
      setDrawn((before) => {
        const screen = { from: scrolled.current, to: scrolled.current + height };
        const span = getNextSpan(before.span, screen, isMoving);
        return span === before.span ? before : { ...before, span, shift: 0 };
      }),
    [height, isMoving],
  );
  const keepInPlace = useEffectEvent((shift: number) => {
    const target = scrolled.current + shift;
    // The ends of the list stop the scroll, and nothing tells so.
    scrolled.current = Math.max(0, Math.min(target, length - listHeight.current));
    drawnAt.current += shift;
    scrollTo(scrolled.current);
    if (scrolled.current !== target) draw();
  });
  useLayoutEffect(() => {
    if (drawn.shift) keepInPlace(drawn.shift);
  }, [drawn.places, drawn.shift]);
  useEffect(() => {
    const timer = setTimeout(draw, GROWTH_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [draw, drawn.span]);
  /** Tells whether the person has moved the list. */
  const follow = useCallback(
    ({ contentOffset: { y }, layoutMeasurement }: NativeScrollEvent) => {
      listHeight.current = layoutMeasurement.height;
      setIsAtTop(y < getFriendRowPitch());
      if (Math.abs(y - scrolled.current) < 1) return false;
      scrolled.current = y;
      if (Math.abs(y - drawnAt.current) >= height / 2) {
        drawnAt.current = y;
        draw();
      }
      return true;
    },
    [draw, height],
  );
  return { span: drawn.span, follow };
}
