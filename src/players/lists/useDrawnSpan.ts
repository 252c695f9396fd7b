import { useCallback, useEffect, useRef, useState } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, useWindowDimensions } from 'react-native';

/** A part of a list's length, in points. */
export interface Span {
  from: number;
  to: number;
}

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

/** The part of a long list that is drawn. It follows the scrolling. */
export function useDrawnSpan(isMoving: boolean) {
  const { height } = useWindowDimensions();
  // What stands around the list takes a part of the first screen.
  const [drawn, setDrawn] = useState<Span>({ from: 0, to: (2 / 3) * height });
  const scrolled = useRef(0);
  const drawnAt = useRef(0);
  const draw = useCallback(
    () =>
      setDrawn((before) =>
        getNextSpan(before, { from: scrolled.current, to: scrolled.current + height }, isMoving),
      ),
    [height, isMoving],
  );
  useEffect(() => {
    const timer = setTimeout(draw, GROWTH_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [draw, drawn]);
  const onScroll = useCallback(
    ({ nativeEvent: { contentOffset } }: NativeSyntheticEvent<NativeScrollEvent>) => {
      scrolled.current = contentOffset.y;
      if (Math.abs(contentOffset.y - drawnAt.current) < height / 2) return;
      drawnAt.current = contentOffset.y;
      draw();
    },
    [draw, height],
  );
  return { drawn, onScroll };
}
