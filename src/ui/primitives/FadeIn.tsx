/*
 * Wraps children in an animated view whose opacity runs from 0 to 1 after mounting, even under
 * reduced motion.
 */
import { useEffect, type ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { CoreAnimationDuration } from '../theme/scales';

interface FadeInProps {
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Fades its children in once, when it is first shown. */
export function FadeIn({ style, children }: FadeInProps) {
  const opacity = useSharedValue(0);
  const fade = useAnimatedStyle(() => ({ opacity: opacity.value }));

  // The shared value keeps its identity across renders, so new children don't restart the fade.
  useEffect(() => {
    opacity.set(
      withTiming(1, {
        duration: CoreAnimationDuration.Fastest,
        easing: Easing.bezier(0.42, 0, 1, 1),
        reduceMotion: ReduceMotion.Never,
      }),
    );
  }, [opacity]);

  // The fade comes last, so an opacity in the caller's style has no effect.
  return <Animated.View style={[style, fade]}>{children}</Animated.View>;
}
