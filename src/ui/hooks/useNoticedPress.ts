import { useEffect, useRef } from 'react';
import type { GestureResponderEvent } from 'react-native';
import { getPressTime } from '../controls/pressTime';
import { CoreAnimationDuration } from '../theme/scales';

const NOTICED_MS: number = CoreAnimationDuration.Medium;

/** For what comes up under a finger: a press counts once it has shown long enough to be meant. */
export function useNoticedPress(isShown: boolean, onPress: () => void) {
  const shownAt = useRef(0);
  useEffect(() => {
    if (isShown) shownAt.current = performance.now();
  }, [isShown]);
  return (event: GestureResponderEvent) => {
    if (getPressTime(event) - shownAt.current >= NOTICED_MS) onPress();
  };
}
