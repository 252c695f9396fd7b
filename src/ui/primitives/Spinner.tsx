/*
 * Shows a loader image that turns for as long as it is mounted. One shared value counts from 0 to
 * 1 again and again, and the animated style turns it into an angle.
 */
import { useEffect } from 'react';
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import large from '#assets/loader/circle_loader_36.png';
import small from '#assets/loader/circle_loader_20.png';
import { TestIdImages } from '../testIds';
import type { CoreColor } from '../theme/colors';
import { CoreAnimationDuration } from '../theme/scales';
import { useTheme } from '../theme/useTheme';

/**
 * Each size has an image of its own, drawn at the size given beside it.
 */
const loaders = {
  large: { source: large, size: { width: 36, height: 36 } },
  small: { source: small, size: { width: 20, height: 20 } },
};

interface SpinnerProps {
  size?: keyof typeof loaders;
  /** For fills on which the loader's own white doesn't show. */
  color?: CoreColor;
}

export function Spinner({ size = 'large', color }: SpinnerProps) {
  const { coreColors } = useTheme().theme;
  const turns = useSharedValue(0);
  // A quarter of the way, 0.25 * 360 gives 90 degrees.
  const rotation = useAnimatedStyle(() => ({ transform: [{ rotate: `${turns.value * 360}deg` }] }));

  // Repeats without end and without reversing. The jump from 1 back to 0 can't be seen, since 360
  // and 0 degrees look alike, and linear easing keeps the speed even across it.
  useEffect(() => {
    const turn = withTiming(1, { duration: CoreAnimationDuration.Medium, easing: Easing.linear });
    // One that stands still looks as if the app did, also to people who want less motion.
    turns.set(withRepeat(turn, -1, false, undefined, ReduceMotion.Never));
  }, [turns]);

  const loader = loaders[size];
  return (
    <Animated.Image
      testID={TestIdImages.spinner}
      source={loader.source}
      style={[loader.size, color && { tintColor: coreColors[color] }, rotation]}
    />
  );
}
