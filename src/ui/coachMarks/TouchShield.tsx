/*
 * Surrounds a target with four dimmed, pressable strips and leaves a hole where the target is. No
 * touch has to be passed on, because nothing lies over the target.
 */
import { StyleSheet, type ViewStyle } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { __ } from '#/i18n/translate';
import { Pressable } from '../controls/Pressable';
import { TestIdCoachMarks, TestIdSheets } from '../testIds';
import { CoreAnimationDuration } from '../theme/scales';
import { startWithin, type Frame } from './frames';

interface TouchShieldProps {
  /**
   * Must be measured in the same coordinates as target, since only their differences are used.
   */
  layer: Frame;
  target: Frame;
  onPress: () => void;
}

/** Dims a layer and takes its touches, but for the target's. */
export function TouchShield({ layer, target, onPress }: TouchShieldProps) {
  const top = target.y - layer.y;
  const start = startWithin(layer, target);
  const beside: ViewStyle = { top, height: target.height };
  // With the target 200 below the layer's top and 40 high, the first strip covers 0 to 200, the
  // two beside it 200 to 240, and the last one the rest.
  const around: ViewStyle[] = [
    { top: 0, start: 0, end: 0, height: top },
    { ...beside, start: 0, width: start },
    { ...beside, start: start + target.width, end: 0 },
    { top: top + target.height, start: 0, end: 0, bottom: 0 },
  ];
  // The container fills the layer, so without box-none it would catch the touches meant for the
  // hole.
  return (
    <Animated.View
      testID={TestIdCoachMarks.backdrop}
      pointerEvents="box-none"
      entering={FadeIn.duration(CoreAnimationDuration.Fast)}
      exiting={FadeOut.duration(CoreAnimationDuration.Fast)}
      style={StyleSheet.absoluteFill}
    >
      {around.map((place, index) => (
        <Pressable
          key={index}
          testID={TestIdSheets.inactiveOverlay}
          accessibilityRole="button"
          accessibilityLabel={__('BUTTON_CLOSE')}
          onPress={onPress}
          style={[styles.shade, place]}
        />
      ))}
    </Animated.View>
  );
}

/**
 * Half transparent, so strips that overlapped would show a darker band.
 */
const styles = StyleSheet.create({ shade: { position: 'absolute', backgroundColor: 'rgba(0,0,0,0.5)' } });
