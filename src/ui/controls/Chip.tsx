/*
 * Draws a small pill that can be pressed, with an optional icon, label and dot. It keeps no state:
 * the caller passes isSelected and changes it in answer to onPress. Selection swaps the colours of
 * pill, text and dot, and is also reported to screen readers.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { Icons } from '#/base/icons';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { HStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { TestIdChipTabs } from '../testIds';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '../theme/scales';
import type { Theme } from '../theme/themes';
import { useThemeStyles } from '../theme/useTheme';
import { Pressable } from './Pressable';

interface ChipProps {
  label?: string;
  icon?: Icons;
  onPress?: () => void;
  /**
   * Changes the look and the announced state, but does not block onPress: a selected chip can be
   * pressed again.
   */
  isSelected?: boolean;
  /**
   * Colours the label alone; the icon does not receive it. The default follows isSelected, dark on
   * the light selected pill and shaded otherwise, whereas a given colour applies in both states.
   */
  textColor?: CoreColor;
  /** A small dot after the label: something new. */
  showDot?: boolean;
  testID?: string;
  /** Style of the pill. */
  style?: StyleProp<ViewStyle>;
  /** How the chip sits in its row. */
  layoutStyle?: StyleProp<ViewStyle>;
}

export function Chip({
  label,
  icon,
  onPress,
  isSelected = false,
  textColor = isSelected ? CoreColor.TextIconDark : CoreColor.TextIconShade,
  showDot,
  testID,
  style,
  layoutStyle,
}: ChipProps) {
  const { styles } = useThemeStyles(themedStyles);
  return (
    <Pressable
      actsOnce
      testID={testID}
      accessibilityRole="button"
      accessibilityState={{ selected: isSelected }}
      hitSlop={{ top: 4, bottom: 4 }}
      onPress={onPress}
      style={layoutStyle}
    >
      <View style={[styles.pill, isSelected && styles.selected, style]}>
        <HStack center gap={DimensionSpace.Micro}>
          {icon && <Icon name={icon} size={IconSize.Medium} />}
          {label ? (
            <Text bold numberOfLines={1} size={TextSize.Size3} color={textColor}>
              {label}
            </Text>
          ) : null}
          {showDot && (
            <View testID={TestIdChipTabs.dotIcon} style={[styles.dot, isSelected && styles.selectedDot]} />
          )}
        </HStack>
      </View>
    </Pressable>
  );
}

/**
 * The selected styles are laid over the plain ones and need to hold only colours, so selecting a
 * chip leaves its size unchanged. The border takes the fill's colour instead of disappearing,
 * because dropping its width of 1 would make the pill smaller.
 */
const themedStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    pill: {
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 1,
      borderColor: coreColors[CoreColor.TextIconShade],
      borderRadius: CoreBorderRadius.Gigantic,
      paddingHorizontal: DimensionSpace.Small,
      paddingVertical: DimensionSpace.Smaller,
    },
    selected: {
      backgroundColor: coreColors[CoreColor.TextIconLight],
      borderColor: coreColors[CoreColor.TextIconLight],
    },
    dot: {
      width: 8,
      height: 8,
      borderRadius: 8,
      // Over the pill's edge: a chip grows no wider by its news.
      marginEnd: -DimensionSpace.Smaller,
      marginBottom: DimensionSpace.Small,
      backgroundColor: coreColors[CoreColor.Primary],
    },
    selectedDot: { backgroundColor: coreColors[CoreColor.PrimaryAccessible] },
  });
