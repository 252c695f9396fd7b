import { startTransition, useCallback, useEffect, useRef, useState, type ReactNode } from 'react';
import { useWindowDimensions, View } from 'react-native';

/** More than a screen shows. */
const STEP = 12;
const LOOK_MS = 200;

/**
 * The beginning of a list that scrolls with its screen: a slow phone would need long to draw all of a long one. It grows
 * while its end, which the caller draws behind it, is near the screen.
 */
export function useGrowingList<Item>(items: readonly Item[]): { shown: readonly Item[]; end: ReactNode } {
  const [length, setLength] = useState(STEP);
  const grow = useCallback(() => startTransition(() => setLength(length + STEP)), [length]);
  if (items.length <= length) return { shown: items, end: null };
  return { shown: items.slice(0, length), end: <End onNear={grow} /> };
}

function End({ onNear }: { onNear: () => void }) {
  const view = useRef<View>(null);
  const { height: screenHeight } = useWindowDimensions();
  useEffect(() => {
    const look = () =>
      view.current?.measureInWindow((_, y, width) => {
        // What is on a hidden screen has no width.
        if (width > 0 && y < 2 * screenHeight) onNear();
      });
    const timer = setInterval(look, LOOK_MS);
    return () => clearInterval(timer);
  }, [screenHeight, onNear]);
  return <View ref={view} collapsable={false} style={{ height: 1 }} />;
}
