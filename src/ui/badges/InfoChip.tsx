/*
 * Shows an icon and a short bold label side by side in an outlined pill. The outline colour comes
 * from the theme, the rest of the shape from fixed styles.
 */
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import type { Icons } from '#/base/icons';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { HStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '../theme/scales';
import { useTheme } from '../theme/useTheme';

interface InfoChipProps {
  icon: Icons;
  label: string;
  /**
   * Applied after the chip's own styles, so it can replace the border colour as well as the
   * position.
   */
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

export function InfoChip({ icon, label, style, testID }: InfoChipProps) {
  const { coreColors } = useTheme().theme;
  return (
    <HStack
      testID={testID}
      gap={DimensionSpace.Smallest}
      style={[styles.pill, { borderColor: coreColors[CoreColor.TextIconShade] }, style]}
    >
      <Icon name={icon} size={IconSize.Small} />
      <Text bold size={TextSize.Size3}>
        {label}
      </Text>
    </HStack>
  );
}

/**
 * A column parent would stretch the chip to its full width; alignSelf keeps it as wide as its
 * content. Centring matters once a caller's style makes it wider than that.
 */
const styles = StyleSheet.create({
  pill: {
    alignSelf: 'flex-start',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: CoreBorderRadius.Gigantic,
    paddingHorizontal: DimensionSpace.Small,
    paddingVertical: DimensionSpace.Smallest,
  },
});
