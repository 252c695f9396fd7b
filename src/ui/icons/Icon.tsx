/*
 * Draws a named icon as SVG from a table of path shapes, coloured from the theme and scaled from a
 * grid of 24 by 24 to the wanted size. `AnimatedIcon` puts the same drawing into an animated view,
 * which takes the style in its place. The mirroring style serves icons that depend on the reading
 * direction.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { Path, Svg } from 'react-native-svg';
import type { Icons } from '#/base/icons';
import { WARN_INTERNAL } from '#/base/logging';
import { getFontScale } from '#/platform/fontScale';
import { TEST_ID_PREFIX } from '../testIds';
import { CoreColor } from '../theme/colors';
import { useTheme } from '../theme/useTheme';
import { iconDrawings } from './iconDrawings';
import { IconSize } from './IconSize';

interface IconProps {
  name: Icons;
  size?: number;
  color?: CoreColor;
  /**
   * Counted in units of the 24 unit grid, so it scales with the icon: 2 is drawn 2 points wide at
   * size 24 and 4 points wide at size 48.
   */
  strokeWidth?: number;
  /** Fills the drawing's shapes; otherwise only their lines are drawn. */
  filled?: boolean;
  center?: boolean;
  /** Grows with the person's text size. */
  allowFontScaling?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function Icon({
  name,
  size = IconSize.Small,
  color = CoreColor.TextIconLight,
  strokeWidth = 2,
  filled,
  center,
  allowFontScaling,
  style,
}: IconProps) {
  const { coreColors } = useTheme().theme;
  const shapes = iconDrawings[name];
  // A name without a drawing is logged and leaves a gap, where mapping over the missing shapes
  // would throw and break the whole render.
  if (!shapes) {
    WARN_INTERNAL('Invalid icon found', { name, size });
    return null;
  }

  // Used for width and height alike, so the icon stays square: size 24 at font scale 1.5 becomes
  // 36.
  const edge = allowFontScaling ? size * getFontScale() : size;
  const drawingColor = coreColors[color];
  // A solid shape is filled and has no outline, whatever `filled` says; other shapes are outlined
  // and filled only on request. The path data is the key, so one drawing may not hold the same
  // path twice.
  return (
    <Svg
      testID={`${TEST_ID_PREFIX}icon_${name}`}
      width={edge}
      height={edge}
      viewBox="0 0 24 24"
      style={[styles.icon, center && styles.centered, style]}
    >
      {shapes.map(({ d, solid }) => (
        <Path
          key={d}
          d={d}
          fill={solid || filled ? drawingColor : 'none'}
          fillRule="evenodd"
          stroke={solid ? 'none' : drawingColor}
          strokeWidth={strokeWidth}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      ))}
    </Svg>
  );
}

/**
 * The style type is that of the animated view, because the style goes to the wrapper and not to
 * the `Icon` inside.
 */
interface AnimatedIconProps extends Omit<IconProps, 'style'> {
  style?: ComponentProps<typeof Animated.View>['style'];
}

/** An `Icon` whose style may hold animated values. */
export const AnimatedIcon = ({ style, ...icon }: AnimatedIconProps) => (
  <Animated.View style={style}>
    <Icon {...icon} />
  </Animated.View>
);

/** The chevron is drawn pointing left; mirrored, it points right. */
export const flipIconTransformStyle = (flip: boolean): ViewStyle =>
  flip ? { transform: [{ scaleX: -1 }] } : {};

const styles = StyleSheet.create({
  // Beside a long text, the text gives way.
  icon: { flexShrink: 0 },
  centered: { alignSelf: 'center' },
});
