import { useCallback, useDeferredValue, useEffect, useRef, useState } from 'react';

/** A list that has not scrolled for this long is at rest. */
const REST_MS = 250;

/**
 * The latest list, in a form that many changes a second don't disturb: nothing changes places while the person scrolls,
 * and drawing a new order never holds up a scroll or a press.
 */
export function useCalmList<List>(latest: List): { list: List; onScroll: () => void } {
  const [isScrolling, setIsScrolling] = useState(false);
  const [settled, setSettled] = useState(latest);
  if (!isScrolling && settled !== latest) setSettled(latest);

  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const onScroll = useCallback(() => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setIsScrolling(false), REST_MS);
    setIsScrolling(true);
  }, []);
  return { list: useDeferredValue(settled), onScroll };
}
