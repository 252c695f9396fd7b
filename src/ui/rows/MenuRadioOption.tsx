/*
 * Draws a menu row that ends in a checked or unchecked radio mark. It keeps no selection of its
 * own: a press calls onPress, and the mark changes once the caller passes a new isSelected.
 */
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { Pressable } from '../controls/Pressable';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { Divider } from '../primitives/Divider';
import { HStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { DimensionSpace } from '../theme/scales';

interface MenuRadioOptionProps {
  title: string;
  icon?: Icons;
  /**
   * Sets both the mark and the state told to screen readers, so the two agree. The caller sees to
   * it that one option of a group is selected.
   */
  isSelected: boolean;
  onPress: () => void;
  testID?: string;
  divider?: boolean;
}

/** One of several options of which one is chosen. */
export function MenuRadioOption({ title, icon, isSelected, onPress, testID, divider }: MenuRadioOptionProps) {
  // The inner stack holds icon and title together, so that the free width falls between them and
  // the mark.
  return (
    <>
      <Pressable
        activeOpacity={0.2}
        testID={testID}
        accessibilityRole="radio"
        aria-checked={isSelected}
        onPress={onPress}
      >
        <HStack style={styles.row}>
          <HStack>
            {icon && <Icon name={icon} size={IconSize.Large} />}
            <Text>{title}</Text>
          </HStack>
          <Icon name={isSelected ? Icons.RadioChecked : Icons.RadioUnchecked} size={IconSize.Large} />
        </HStack>
      </Pressable>
      {divider && <Divider />}
    </>
  );
}

const styles = StyleSheet.create({
  row: { padding: DimensionSpace.Medium, justifyContent: 'space-between' },
});
