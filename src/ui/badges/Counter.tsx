/*
 * Shows a plain number on a rounded background whose least width follows the font scale.
 */
import { StyleSheet, View } from 'react-native';
import { getFontScale } from '#/platform/fontScale';
import { Text } from '../primitives/Text';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '../theme/scales';
import { useTheme } from '../theme/useTheme';

/**
 * At font scale 1; a scale of 1.5 makes it 30, so that the pill keeps its proportions around
 * larger text.
 */
const MIN_WIDTH = 20;

interface CounterProps {
  /**
   * Not capped, unlike in Badge: 1000 is written out and widens the pill.
   */
  count: number;
  textSize?: TextSize;
  bold?: boolean;
}

export function Counter({ count, textSize = TextSize.Size3, bold }: CounterProps) {
  const { coreColors } = useTheme().theme;
  return (
    <View
      style={[
        styles.pill,
        { minWidth: MIN_WIDTH * getFontScale(), backgroundColor: coreColors[CoreColor.TransparentLight100] },
      ]}
    >
      <Text center size={textSize} bold={bold}>
        {count}
      </Text>
    </View>
  );
}

/**
 * Without vertical padding the height is that of the text line.
 */
const styles = StyleSheet.create({
  pill: { paddingHorizontal: DimensionSpace.Smallest, borderRadius: CoreBorderRadius.Medium },
});
