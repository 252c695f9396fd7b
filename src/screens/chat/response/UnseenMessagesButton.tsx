/*
 * Draws a floating pill with the count of unseen messages and an arrow, without state of its own:
 * the parent holds the count, so a press only calls scrollToBottom, and the pill goes once a count
 * of 0 comes in.
 */
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { Counter } from '#/ui/badges/Counter';
import { Pressable } from '#/ui/controls/Pressable';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '#/ui/theme/scales';
import type { Theme } from '#/ui/theme/themes';
import { useThemeStyles } from '#/ui/theme/useTheme';

interface UnseenMessagesButtonProps {
  unseenMessageCount: number;
  scrollToBottom: () => void;
}

/** Counts what arrived out of sight and leads there. */
export function UnseenMessagesButton({ unseenMessageCount, scrollToBottom }: UnseenMessagesButtonProps) {
  const { styles } = useThemeStyles(themedStyles);
  // The styles hook runs before this return, since React needs the same hooks in the same order on
  // every render.
  if (unseenMessageCount === 0) return null;
  return (
    <Pressable accessibilityRole="button" hitSlop={8} onPress={scrollToBottom} style={styles.pill}>
      <Counter bold count={unseenMessageCount} textSize={TextSize.Size2} />
      <Icon name={Icons.Arrow} size={IconSize.Medium} />
    </Pressable>
  );
}

/**
 * With bottom at 100% the pill's lower edge meets the upper edge of its parent, and marginBottom
 * lifts it clear; being absolute, it takes no room there.
 */
const themedStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    pill: {
      position: 'absolute',
      bottom: '100%',
      alignSelf: 'center',
      flexDirection: 'row',
      alignItems: 'center',
      gap: DimensionSpace.Smallest,
      marginBottom: DimensionSpace.Smaller,
      paddingVertical: DimensionSpace.Smaller,
      paddingHorizontal: DimensionSpace.Small,
      borderRadius: CoreBorderRadius.Gigantic,
      borderWidth: 1,
      borderColor: coreColors[CoreColor.TransparentLight200],
      backgroundColor: coreColors[CoreColor.ModalBackground],
      boxShadow: '0px 2px 8px rgba(0, 0, 0, 0.35)',
    },
  });
