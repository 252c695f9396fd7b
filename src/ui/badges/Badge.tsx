/*
 * Shows a count in a pill that grows with its text and with the system's font scale. Its least
 * width equals its height, which is what makes a short count look round.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { getFontScale } from '#/platform/fontScale';
import { Text, textLineHeights } from '../primitives/Text';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '../theme/scales';
import { useTheme } from '../theme/useTheme';

/**
 * The last number shown as it is: 99 gives "99", 100 gives "99+".
 */
const HIGHEST_COUNT = 99;

interface BadgeProps {
  count: number;
  textColor?: CoreColor;
  style?: StyleProp<ViewStyle>;
  /**
   * Goes to the text and not to the pill, so a test can read the count from the element it finds.
   */
  testID?: string;
}

export function Badge({ count, textColor, style, testID }: BadgeProps) {
  const { coreColors } = useTheme().theme;
  // The width is worked out on rendering because it depends on the font scale. The caller's style
  // comes last and wins.
  return (
    <View
      style={[
        styles.pill,
        { minWidth: getHeight(), backgroundColor: coreColors[CoreColor.TransparentLight100] },
        style,
      ]}
    >
      <Text bold center size={TextSize.Size3} color={textColor} testID={testID}>
        {count > HIGHEST_COUNT ? `${HIGHEST_COUNT}+` : count}
      </Text>
    </View>
  );
}

/** A single digit stands in a circle, however large the text is. */
const getHeight = () => textLineHeights.Size3 * getFontScale() + 2 * DimensionSpace.Smallest;

/**
 * The vertical padding enters getHeight twice, so change it in both places or the circle turns
 * into an oval.
 */
const styles = StyleSheet.create({
  pill: {
    borderRadius: CoreBorderRadius.Larger,
    paddingHorizontal: 10,
    paddingVertical: DimensionSpace.Smallest,
  },
});
