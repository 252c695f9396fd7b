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
 * The next part to draw: first what is on the screen, then up to a screen more below it, then above it. It changes by
 * half a screen at a time, since each change costs a frame, and so does each row.
 */
export function getNextSpan(drawn: Span, screen: Span): Span {
  if (drawn.to < screen.from || drawn.from > screen.to) return screen;
  const height = screen.to - screen.from;
  const step = height / 2;
  const isFarEnough = (reach: number) => reach > height - step;
  if (isFarEnough(screen.from - drawn.from) && isFarEnough(drawn.to - screen.to)) return drawn;
  const lowest = screen.to + height;
  const to = Math.min(lowest, Math.max(screen.to, drawn.to + step));
  const from = Math.min(screen.from, to < lowest ? drawn.from : drawn.from - step);
  return { from: Math.max(screen.from - height, from), to };
}

/** The part of a long list that is drawn. It follows the scrolling. */
export function useDrawnSpan() {
  const { height } = useWindowDimensions();
  // What stands around the list takes a part of the first screen.
  const [drawn, setDrawn] = useState<Span>({ from: 0, to: (2 / 3) * height });
  const scrolled = useRef(0);
  const drawnAt = useRef(0);
  const draw = useCallback(
    () =>
      setDrawn((before) => getNextSpan(before, { from: scrolled.current, to: scrolled.current + height })),
    [height],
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
