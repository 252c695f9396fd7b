import { useCallback, useDeferredValue, useEffect, useRef, useState } from 'react';

/** A list that nobody has scrolled or touched for this long is at rest. */
const REST_MS = 250;

/**
 * The latest list, in a form that many changes a second don't disturb: nothing changes places while the person scrolls
 * or has a finger on it, and drawing a new order never holds up a scroll or a press.
 */
export function useCalmList<List>(latest: List) {
  const [isBusy, setIsBusy] = useState(false);
  const [settled, setSettled] = useState(latest);
  if (!isBusy && settled !== latest) setSettled(latest);
  const drawable = useDeferredValue(settled);
  const [drawn, setDrawn] = useState(drawable);
  // What was on its way as the person began to scroll waits as well: it would stop the list.
  if (!isBusy && drawn !== drawable) setDrawn(drawable);

  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isFingerDown = useRef(false);
  useEffect(() => () => clearTimeout(timer.current), []);
  const onScroll = useCallback(() => {
    clearTimeout(timer.current);
    if (!isFingerDown.current) timer.current = setTimeout(() => setIsBusy(false), REST_MS);
    setIsBusy(true);
  }, []);
  const onTouchStart = useCallback(() => {
    isFingerDown.current = true;
    onScroll();
  }, [onScroll]);
  const onTouchEnd = useCallback(() => {
    isFingerDown.current = false;
    onScroll();
  }, [onScroll]);
  return {
    list: drawn,
    /** The person scrolls or has a finger on it. */
    isBusy,
    /** For the list to call. */
    listeners: { onScroll, onTouchStart, onTouchEnd, onTouchCancel: onTouchEnd },
  };
}
