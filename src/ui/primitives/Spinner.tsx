import { useEffect } from 'react';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import large from '#assets/loader/circle_loader_36.png';
import small from '#assets/loader/circle_loader_20.png';
import { TestIdImages } from '../testIds';
import { CoreAnimationDuration } from '../theme/scales';

const loaders = {
  large: { source: large, size: { width: 36, height: 36 } },
  small: { source: small, size: { width: 20, height: 20 } },
};

export function Spinner({ size = 'large' }: { size?: keyof typeof loaders }) {
  const turns = useSharedValue(0);
  const rotation = useAnimatedStyle(() => ({ transform: [{ rotate: `${turns.value * 360}deg` }] }));

  useEffect(() => {
    turns.value = withRepeat(
      withTiming(1, { duration: CoreAnimationDuration.Medium, easing: Easing.linear }),
      -1,
    );
  }, [turns]);

  const loader = loaders[size];
  return (
    <Animated.Image testID={TestIdImages.spinner} source={loader.source} style={[loader.size, rotation]} />
  );
}
