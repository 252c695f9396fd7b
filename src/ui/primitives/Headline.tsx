/*
 * Draws themed heading text that screen readers announce as a header. Size picks a prepared font
 * step and colour a theme entry; unless centred, the text follows the layout direction.
 */
import type { ReactNode } from 'react';
import { Text as PlatformText, StyleSheet, type StyleProp, type TextStyle } from 'react-native';
import { isRTL } from '#/i18n/translate';
import { scaleText } from '#/platform/fontScale';
import { layoutAlignment } from '#/platform/textAlignment';
import { CoreColor } from '../theme/colors';
import { CoreFont, TextSize } from '../theme/scales';
import { useTheme } from '../theme/useTheme';

interface HeadlineProps {
  size?: TextSize;
  color?: CoreColor;
  center?: boolean;
  numberOfLines?: number;
  style?: StyleProp<TextStyle>;
  children?: ReactNode;
}

export function Headline({
  size = TextSize.Size1,
  color = CoreColor.TextIconLight,
  center,
  numberOfLines,
  style,
  children,
}: HeadlineProps) {
  // Later styles win, so the caller's style can override size, colour and alignment.
  const { coreColors } = useTheme().theme;
  return (
    <PlatformText
      accessibilityRole="header"
      numberOfLines={numberOfLines}
      style={[
        styles.headline,
        styles[size],
        { color: coreColors[color] },
        center ? styles.center : layoutAlignment(isRTL()),
        style,
      ]}
    >
      {children}
    </PlatformText>
  );
}

/**
 * Runs while the module loads, so the scale is applied once and not on each render.
 */
const step = (fontSize: number, lineHeight: number): TextStyle => ({
  fontSize: scaleText(fontSize),
  lineHeight: scaleText(lineHeight),
});

/**
 * The Size1 to Size4 keys are looked up by the size prop and must match the TextSize values.
 */
const styles = StyleSheet.create({
  headline: { flexShrink: 1, fontFamily: CoreFont.SemiBold, fontWeight: '600' },
  Size1: step(32, 42),
  Size2: step(28, 36),
  Size3: step(24, 34),
  Size4: step(20, 28),
  center: { textAlign: 'center' },
});
