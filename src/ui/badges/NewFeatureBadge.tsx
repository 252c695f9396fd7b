/*
 * Shows the translated "new" label in a pill filled with the theme's primary colour, with the text
 * colour meant for that background.
 */
import { StyleSheet, View } from 'react-native';
import { __ } from '#/i18n/translate';
import { Text } from '../primitives/Text';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '../theme/scales';
import { useTheme } from '../theme/useTheme';

export function NewFeatureBadge() {
  const { coreColors } = useTheme().theme;
  // Limited to one line, so a long translation is cut off instead of making the pill taller.
  return (
    <View style={[styles.pill, { backgroundColor: coreColors[CoreColor.Primary] }]}>
      <Text bold numberOfLines={1} size={TextSize.Size4} color={CoreColor.TextIconOnPrimary}>
        {__('TOVAK-SOCIAL_BADGE_NEW')}
      </Text>
    </View>
  );
}

/**
 * Without a width of its own, the pill takes what its parent gives it or what the label needs.
 */
const styles = StyleSheet.create({
  pill: {
    borderRadius: CoreBorderRadius.Gigantic,
    paddingHorizontal: 6,
    paddingVertical: DimensionSpace.Micro,
  },
});
