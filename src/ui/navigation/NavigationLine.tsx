/*
 * Draws the moving underline along the top edge of the tab bar. The line handler supplies the
 * target frame, and this component's own layout the bar's width. Once both are known, an effect
 * animates shift and width towards them.
 */
import { observer } from 'mobx-react-lite';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { isRTL } from '#/i18n/translate';
import { CoreColor } from '../theme/colors';
import { CoreAnimationDuration } from '../theme/scales';
import { useTheme } from '../theme/useTheme';
import { useNavigationLineHandler } from './NavigationLineHandler';

/**
 * Slides even where the system asks for reduced motion.
 */
const slide = {
  duration: CoreAnimationDuration.Fastest,
  easing: Easing.bezier(0.42, 0, 1, 1),
  reduceMotion: ReduceMotion.Never,
};

/** Underlines the focused tab. */
export const NavigationLine = observer(function NavigationLine() {
  const { state } = useNavigationLineHandler();
  const color = useTheme().theme.coreColors[CoreColor.TabTextActiveColor];
  // Zero means not measured yet; the effect below waits for a real width.
  const [barWidth, setBarWidth] = useState(0);
  const shift = useSharedValue(0);
  const width = useSharedValue(0);
  const place = useAnimatedStyle(() => ({ width: width.value, transform: [{ translateX: shift.value }] }));

  // In a right-to-left bar 400 wide, a line at x 320 and 60 wide shifts by 320 + 60 - 400 = -20,
  // so its right edge comes to rest at 380.
  useEffect(() => {
    if (!state || !barWidth) return;
    // Frames count from the left in every layout direction; the line rests at the bar's start.
    shift.value = withTiming(isRTL() ? state.x + state.width - barWidth : state.x, slide);
    width.value = withTiming(state.width, slide);
  }, [state, barWidth, shift, width]);

  return (
    <View
      pointerEvents="none"
      onLayout={({ nativeEvent }) => setBarWidth(nativeEvent.layout.width)}
      style={styles.bar}
    >
      <Animated.View style={[styles.line, { backgroundColor: color }, place]} />
    </View>
  );
});

const styles = StyleSheet.create({
  bar: { position: 'absolute', top: 0, start: 0, end: 0 },
  line: { position: 'absolute', start: 0, height: 2, borderRadius: 1 },
});
