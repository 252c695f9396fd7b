/*
 * Renders one quick message as a chip with its translated text and themed colors.
 */
import { StyleSheet } from 'react-native';
import type { QuickMessageKey } from '#/rtm/stores/quickMessageVocabulary';
import { Chip } from '#/ui/controls/Chip';
import { CoreColor } from '#/ui/theme/colors';
import type { Theme } from '#/ui/theme/themes';
import { useThemeStyles } from '#/ui/theme/useTheme';
import { translateQuickMessage } from '../messages/messageText';

/**
 * The chip hands its own key back at a press, so a list can give the same handler to all its
 * chips.
 */
interface QuickMessageChipProps {
  quickMessageKey: QuickMessageKey;
  onPress: (key: QuickMessageKey) => void;
}

/** Says its text at a press. */
export function QuickMessageChip({ quickMessageKey, onPress }: QuickMessageChipProps) {
  const { styles } = useThemeStyles(themedStyles);
  return (
    <Chip
      label={translateQuickMessage(quickMessageKey)}
      textColor={CoreColor.TextIconLight}
      onPress={() => onPress(quickMessageKey)}
      style={styles.chip}
    />
  );
}

/**
 * A function of the theme and not a fixed style sheet, because the colors can be looked up only
 * once the theme is at hand.
 */
const themedStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    chip: {
      backgroundColor: coreColors[CoreColor.NeutralDark1100],
      borderColor: coreColors[CoreColor.TransparentLight300],
    },
  });
