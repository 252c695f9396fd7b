/*
 * Draws a menu row with its title at the start and an optional icon at the end. It keeps no state;
 * the props decide what is drawn and whether a press is taken.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import type { Icons } from '#/base/icons';
import { Pressable } from '../controls/Pressable';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { Divider } from '../primitives/Divider';
import { HStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { DimensionSpace } from '../theme/scales';

interface MenuOptionProps {
  title?: string;
  icon?: Icons;
  /** Between the title and the icon. */
  extraElement?: ReactNode;
  /**
   * Leaving it out does not disable the row; isDisabled alone does that.
   */
  onPress?: () => void;
  testID?: string;
  /**
   * Stops presses and dims the row to 0.4 opacity, but not the divider below it.
   */
  isDisabled?: boolean;
  /**
   * Off unless asked for, whereas a ContentRow has its divider unless isLastItem is set.
   */
  divider?: boolean;
}

export function MenuOption({
  title,
  icon,
  extraElement,
  onPress,
  testID,
  isDisabled,
  divider,
}: MenuOptionProps) {
  return (
    <>
      <Pressable
        activeOpacity={0.2}
        testID={testID}
        accessibilityRole="button"
        disabled={isDisabled}
        onPress={onPress}
        style={isDisabled && styles.disabled}
      >
        <HStack style={styles.row}>
          <Text>{title}</Text>
          {extraElement}
          {icon && <Icon name={icon} size={IconSize.Large} />}
        </HStack>
      </Pressable>
      {divider && <Divider />}
    </>
  );
}

const styles = StyleSheet.create({
  row: { padding: DimensionSpace.Medium, justifyContent: 'space-between' },
  disabled: { opacity: 0.4 },
});
