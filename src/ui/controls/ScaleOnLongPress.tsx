/*
 * Wraps its children in a pressable that swells to 1.1 times its size while held, and shrinks back
 * when the long press fires or the finger lifts. One flag, `isPressed`, picks the scale, and a
 * transition on `transform` animates the change between the two values.
 */
import { useState, type ReactNode } from 'react';
import { type StyleProp, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { longPressByKey } from '#/platform/focus';
import { CoreAnimationDuration } from '../theme/scales';
import { Pressable } from './Pressable';

const LONG_PRESS_MS = 200;
const PRESSED_SCALE = 1.1;

interface ScaleOnLongPressProps {
  onLongPress: () => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Grows under a resting finger until the press counts. */
export function ScaleOnLongPress({ onLongPress, style, children }: ScaleOnLongPressProps) {
  const [isPressed, setPressed] = useState(false);
  return (
    <Pressable
      {...longPressByKey(onLongPress)}
      delayLongPress={LONG_PRESS_MS}
      onPressIn={() => setPressed(true)}
      onPressOut={() => setPressed(false)}
      onLongPress={() => {
        // Shrinks as soon as the press counts, after 200 ms: the finger may still be down then,
        // and `onPressOut` comes only when it lifts.
        setPressed(false);
        onLongPress();
      }}
      style={style}
    >
      <Animated.View style={[scaling, { transform: [{ scale: isPressed ? PRESSED_SCALE : 1 }] }]}>
        {children}
      </Animated.View>
    </Pressable>
  );
}

const scaling = {
  transitionProperty: 'transform',
  transitionDuration: CoreAnimationDuration.Rapid,
  transitionTimingFunction: 'ease',
} as ViewStyle;
