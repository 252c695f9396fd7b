import { Pressable as PlatformPressable, type PressableProps as PlatformPressableProps } from 'react-native';

export interface PressableProps extends PlatformPressableProps {
  /** How much stays visible while a finger is down; unchanged without it. */
  activeOpacity?: number;
}

/** Everything that takes a press is made of this one, so that all presses follow the same rules. */
export function Pressable({ activeOpacity, style, ...props }: PressableProps) {
  return (
    <PlatformPressable
      {...props}
      style={
        activeOpacity === undefined
          ? style
          : (state) => [
              typeof style === 'function' ? style(state) : style,
              state.pressed && { opacity: activeOpacity },
            ]
      }
    />
  );
}
