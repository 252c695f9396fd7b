/*
 * Draws the themed, bordered surface of a dialog and sizes it by the current window, so it follows
 * a rotation or a resize.
 */
import { StyleSheet, useWindowDimensions } from 'react-native';
import { VStack, type StackProps } from '../primitives/Stack';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace } from '../theme/scales';
import type { Theme } from '../theme/themes';
import { useThemeStyles } from '../theme/useTheme';

const SHARE_OF_WINDOW = 0.8;

/** The surface of a dialog. */
export function ModalCard({ style, ...props }: StackProps) {
  const { styles } = useThemeStyles(createStyles);
  const { width, height } = useWindowDimensions();
  // A window of 400 by 800 gives a card 320 wide and at most 640 high; with little content it
  // stays lower.
  const size = { width: width * SHARE_OF_WINDOW, maxHeight: height * SHARE_OF_WINDOW };
  // The caller's style comes last and so wins over the card's own, which lets a dialog add a limit
  // such as `maxWidth`.
  return <VStack {...props} style={[styles.card, size, style]} />;
}

const createStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    card: {
      borderRadius: CoreBorderRadius.Large,
      borderWidth: 1,
      borderColor: coreColors[CoreColor.TransparentLight50],
      backgroundColor: coreColors[CoreColor.ModalBackground],
      paddingHorizontal: DimensionSpace.Large,
      paddingVertical: DimensionSpace.Medium,
    },
  });
