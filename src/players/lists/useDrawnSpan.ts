import { useCallback, useEffect, useRef, useState } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, useWindowDimensions } from 'react-native';

/** A part of a list's length, in points. */
export interface Span {
  from: number;
  to: number;
}

/** How far the part moves or grows at a time: some rows, since each change costs a frame, and so does each row. */
const STEP = 320;
/** Leaves time for what the person sees and does. */
const GROWTH_PAUSE_MS = 100;
/** What is drawn on either side of the screen, as a share of it. */
const MARGIN = 0.75;

/** The next part to draw: first what is on the screen, then more on both sides. */
export function getNextSpan(drawn: Span, screen: Span): Span {
  const margin = MARGIN * (screen.to - screen.from);
  if (drawn.to < screen.from || drawn.from > screen.to) return screen;
  const from = Math.max(screen.from - margin, Math.min(screen.from, drawn.from - STEP));
  const to = Math.min(screen.to + margin, Math.max(screen.to, drawn.to + STEP));
  return from === drawn.from && to === drawn.to ? drawn : { from, to };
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
      if (Math.abs(contentOffset.y - drawnAt.current) < STEP) return;
      drawnAt.current = contentOffset.y;
      draw();
    },
    [draw],
  );
  return { drawn, onScroll };
}
