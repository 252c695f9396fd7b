import { useEffect, useRef } from 'react';
import { CoreAnimationDuration } from '../theme/scales';

const PRESS_LOCK_MS: number = CoreAnimationDuration.Medium;

/** For what closes by a tap beside it: the tap that opened it, repeated by an impatient finger, must not close it. */
export function useBackdropPress(isShown: boolean, onPress: () => void): () => void {
  const shownAt = useRef(0);
  useEffect(() => {
    if (isShown) shownAt.current = performance.now();
  }, [isShown]);
  return () => {
    if (performance.now() - shownAt.current >= PRESS_LOCK_MS) onPress();
  };
}
