/*
 * Draws themed body text, or a link within a text when it has a press handler. Size, weight and
 * colour select prepared styles, which are built once when the module loads. Alignment follows the
 * layout direction unless the text is centred, and the caller's style is applied last, so it wins.
 */
import type { ReactNode, Ref } from 'react';
import {
  Text as PlatformText,
  StyleSheet,
  type StyleProp,
  type TextProps as PlatformTextProps,
  type TextStyle,
} from 'react-native';
import { isRTL } from '#/i18n/translate';
import { scaleText } from '#/platform/fontScale';
import { italicText } from '#/platform/italicText';
import { layoutAlignment } from '#/platform/textAlignment';
import { isRepeatedTap } from '../controls/repeatedTap';
import { CoreColor } from '../theme/colors';
import { CoreFont, TextSize } from '../theme/scales';
import { useTheme } from '../theme/useTheme';

/**
 * Each line height in the table below is 1.3 times its font size, as in 18 * 1.3 = 23.4. Change
 * the two together to keep that proportion.
 */
const fontSizes: Readonly<Record<TextSize, number>> = { Size1: 18, Size2: 16, Size3: 14, Size4: 12 };

/** Height of one line of body text, for what stands inline with it. */
export const textLineHeights: Readonly<Record<TextSize, number>> = {
  Size1: 23.4,
  Size2: 20.8,
  Size3: 18.2,
  Size4: 15.6,
};

interface TextProps extends Pick<
  PlatformTextProps,
  'allowFontScaling' | 'onTextLayout' | 'textBreakStrategy'
> {
  ref?: Ref<PlatformText>;
  size?: TextSize;
  color?: CoreColor;
  center?: boolean;
  bold?: boolean;
  italic?: boolean;
  underlined?: boolean;
  numberOfLines?: number;
  /** For a part of a text that leads somewhere. */
  onPress?: () => void;
  style?: StyleProp<TextStyle>;
  testID?: string;
  children?: ReactNode;
}

export function Text({
  ref,
  size = TextSize.Size1,
  color = CoreColor.TextIconLight,
  center,
  bold,
  italic,
  underlined,
  numberOfLines,
  onPress,
  style,
  testID,
  children,
  ...platformProps
}: TextProps) {
  // The platform props are spread first, so none of them can replace what is set by name after
  // them. Without onPress, both the role and the handler stay undefined and the text is not a
  // link.
  const { coreColors } = useTheme().theme;
  return (
    <PlatformText
      {...platformProps}
      ref={ref}
      testID={testID}
      numberOfLines={numberOfLines}
      accessibilityRole={onPress && 'link'}
      onPress={
        onPress &&
        ((event) => {
          // A tap that counts as a repeat is dropped here, so the caller's handler isn't run for
          // it.
          if (!isRepeatedTap(event, { testID })) onPress();
        })
      }
      style={[
        bold ? styles.bold : styles.regular,
        styles[size],
        { color: coreColors[color] },
        center ? styles.center : layoutAlignment(isRTL()),
        italic && italicText,
        underlined && styles.underlined,
        style,
      ]}
    >
      {children}
    </PlatformText>
  );
}

/**
 * Scales font and line height alike. The exported heights are unscaled, so whoever lines something
 * up with the text has to scale them too.
 */
const step = (size: TextSize): TextStyle => ({
  fontSize: scaleText(fontSizes[size]),
  lineHeight: scaleText(textLineHeights[size]),
});

/**
 * Must stay below step, which is a constant and can't be called before its own line has run. The
 * Size keys have to match the TextSize values, because the size prop looks them up.
 */
const styles = StyleSheet.create({
  // A browser would otherwise keep each word whole, over what stands beside it.
  regular: { flexShrink: 1, minWidth: 0, fontFamily: CoreFont.Regular, fontWeight: '400' },
  bold: { flexShrink: 1, minWidth: 0, fontFamily: CoreFont.SemiBold, fontWeight: '600' },
  Size1: step(TextSize.Size1),
  Size2: step(TextSize.Size2),
  Size3: step(TextSize.Size3),
  Size4: step(TextSize.Size4),
  center: { textAlign: 'center' },
  underlined: { textDecorationLine: 'underline' },
});
