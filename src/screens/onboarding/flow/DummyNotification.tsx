/*
 * Draws a card with a ringed icon and a title of at most two lines. It depends on its two props
 * and the theme alone, takes no press and touches no push state.
 */
import { StyleSheet, View } from 'react-native';
import { Icons } from '#/base/icons';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';

interface DummyNotificationProps {
  /**
   * Also decides the colours, since the star is drawn differently.
   */
  iconName: Icons;
  title: string;
}

/** A sample of what the phone will show. */
export function DummyNotification({ iconName, title }: DummyNotificationProps) {
  const { coreColors } = useTheme().theme;
  // The star gets a yellow ring and a filled yellow shape. Any other icon gets the accent colour
  // for its ring and a light, unfilled shape, so a new icon needs no change here.
  const isStar = iconName === Icons.Star;
  return (
    <HStack
      gap={DimensionSpace.Small}
      style={[styles.card, { borderColor: coreColors[CoreColor.TransparentLight500] }]}
    >
      <View
        style={[
          styles.icon,
          { borderColor: coreColors[isStar ? CoreColor.YellowPrimary : CoreColor.TextColorAccent] },
        ]}
      >
        <Icon
          name={iconName}
          size={IconSize.Larger}
          filled={isStar}
          color={isStar ? CoreColor.YellowPrimary : CoreColor.TextIconLight}
        />
      </View>
      <Text size={TextSize.Size3} numberOfLines={2}>
        {title}
      </Text>
    </HStack>
  );
}

const styles = StyleSheet.create({
  card: { padding: DimensionSpace.Smaller, borderWidth: 1, borderRadius: 20, alignItems: 'center' },
  icon: { padding: DimensionSpace.Smaller, borderWidth: 2, borderRadius: CoreBorderRadius.Large },
});
