import { useEffect, type ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { CoreAnimationDuration } from '../theme/scales';

interface FadeInFadeOutProps {
  visible: boolean;
  maxOpacity?: number;
  /** Called once a fade to nothing has ended by itself. */
  onFadeOut?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children?: ReactNode;
}

/** Fades with `visible`, and takes touches only while any of it shows. */
export function FadeInFadeOut({
  visible,
  maxOpacity = 1,
  onFadeOut,
  style,
  testID,
  children,
}: FadeInFadeOutProps) {
  const opacity = useSharedValue(0);
  const fade = useAnimatedStyle(() => ({
    opacity: opacity.value,
    pointerEvents: opacity.value > 0 ? ('auto' as const) : ('none' as const),
  }));

  useEffect(() => {
    opacity.set(
      withTiming(
        visible ? maxOpacity : 0,
        {
          duration: CoreAnimationDuration.Fast,
          easing: Easing.bezier(0.42, 0, 1, 1),
          reduceMotion: ReduceMotion.Never,
        },
        (finished) => {
          if (finished && !visible && onFadeOut) scheduleOnRN(onFadeOut);
        },
      ),
    );
    // A new opacity or callback alone moves nothing until `visible` changes.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [visible]);

  return (
    <Animated.View testID={testID} style={[style, fade]}>
      {children}
    </Animated.View>
  );
}
