/*
 * Draws a bar with a headline in the middle and room for an icon button on either side, closed off
 * by a divider. MenuHeader spreads each side's props into a MenuButton, which is also exported for
 * use by itself. The middle column takes the width that the two slots leave.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icons } from '#/base/icons';
import { isRTL } from '#/i18n/translate';
import { Pressable } from '../controls/Pressable';
import { flipIconTransformStyle, Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { Divider } from '../primitives/Divider';
import { Headline } from '../primitives/Headline';
import { HStack, VStack } from '../primitives/Stack';
import { DimensionSpace, TextSize } from '../theme/scales';

export interface MenuButtonProps {
  icon: Icons;
  onPress: () => void;
  /**
   * The button draws nothing but an icon, so a screen reader depends on this text.
   */
  accessibilityLabel: string;
}

/**
 * The flip is asked for only when the icon is the chevron and the language runs from right to
 * left; other icons keep their direction.
 */
export const MenuButton = ({ icon, onPress, accessibilityLabel }: MenuButtonProps) => (
  <Pressable
    // Tapped twice before a slow phone has taken it away, it would leave two sheets.
    actsOnce
    activeOpacity={0.2}
    accessibilityRole="button"
    accessibilityLabel={accessibilityLabel}
    hitSlop={10}
    onPress={onPress}
    style={flipIconTransformStyle(icon === Icons.Chevron && isRTL())}
  >
    <Icon name={icon} size={IconSize.Large} />
  </Pressable>
);

interface MenuHeaderProps {
  title?: string;
  buttonLeft?: MenuButtonProps;
  buttonRight?: MenuButtonProps;
  /** Shown under the title. */
  subtitleElement?: ReactNode;
  hideDivider?: boolean;
  testID?: string;
}

/** The title bar of a sheet or menu. Both side slots keep their width, so that the title stays centred. */
export function MenuHeader({
  title,
  buttonLeft,
  buttonRight,
  subtitleElement,
  hideDivider,
  testID,
}: MenuHeaderProps) {
  // A slot is drawn even without its button, as an empty view. The divider lies outside the bar,
  // so testID finds the bar alone.
  return (
    <>
      <HStack testID={testID} style={styles.bar}>
        <View style={styles.slot}>{buttonLeft && <MenuButton {...buttonLeft} />}</View>
        <VStack gap={DimensionSpace.None} style={styles.middle}>
          <Headline center size={TextSize.Size4} numberOfLines={2}>
            {title}
          </Headline>
          {subtitleElement}
        </VStack>
        <View style={[styles.slot, styles.endSlot]}>{buttonRight && <MenuButton {...buttonRight} />}</View>
      </HStack>
      {!hideDivider && <Divider />}
    </>
  );
}

/**
 * The end slot adds its alignment to the shared width, which puts both buttons at the outer edges
 * of the bar.
 */
const styles = StyleSheet.create({
  bar: {
    paddingTop: DimensionSpace.Small,
    paddingBottom: DimensionSpace.Large,
    paddingHorizontal: DimensionSpace.Medium,
  },
  slot: { width: 32 },
  endSlot: { alignItems: 'flex-end' },
  middle: { flex: 1, alignItems: 'center' },
});
