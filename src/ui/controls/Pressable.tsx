import {
  Pressable as PlatformPressable,
  type GestureResponderEvent,
  type PressableProps as PlatformPressableProps,
} from 'react-native';
import { operatingSystem } from '#/platform/operatingSystem';
import { isRepeatedTap, noteIdleTouch } from './repeatedTap';

export interface PressableProps extends PlatformPressableProps {
  /** How much stays visible while a finger is down; unchanged without it. */
  activeOpacity?: number;
  /** For what a double tap must not do twice, such as a message, nor undo, such as a choice. */
  actsOnce?: boolean;
  /** For rows with buttons of their own: an iPhone's screen reader finds none in what it takes for a single thing. */
  holdsButtons?: boolean;
}

/**
 * Everything that takes a press is made of this one. A tap acts once: what it brings under the finger takes no press
 * until the finger has left it alone for a moment.
 */
export function Pressable({ activeOpacity, actsOnce, holdsButtons, ...props }: PressableProps) {
  const { onPress, style } = props;
  const press = (event: GestureResponderEvent) => {
    if (!props.disabled && !isRepeatedTap(event, props, actsOnce)) onPress?.(event);
  };
  return (
    <PlatformPressable
      {...props}
      accessible={holdsButtons && operatingSystem === 'ios' ? false : props.accessible}
      onPress={onPress && press}
      // An iPhone's screen reader would touch the middle, where something else may lie on top. Its types leave out the event.
      onAccessibilityTap={onPress ? (press as () => void) : undefined}
      style={
        activeOpacity === undefined
          ? style
          : (state) => [
              typeof style === 'function' ? style(state) : style,
              state.pressed && { opacity: activeOpacity },
            ]
      }
      {...(props.disabled && props.accessibilityRole === 'button' && idleButton)}
    />
  );
}

/** A button that can't be pressed now keeps its touches: the row around it doesn't take them for its own. */
const idleButton: PlatformPressableProps = {
  onPress: undefined,
  onPressIn: undefined,
  onLongPress: undefined,
  onStartShouldSetResponderCapture: (event: GestureResponderEvent) => {
    noteIdleTouch(event);
    return true;
  },
};
