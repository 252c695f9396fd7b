/*
 * Draws a framed row with a title, optional icons before it and a forward chevron at its end. A
 * positive unread count adds a dot at the start and a counter behind the title. The frame and the
 * dot take their colours from the current theme.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Counter } from '../badges/Counter';
import { Pressable } from '../controls/Pressable';
import { ForwardChevron } from '../icons/ForwardChevron';
import { IconSize } from '../icons/IconSize';
import { HStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '../theme/scales';
import type { Theme } from '../theme/themes';
import { useThemeStyles } from '../theme/useTheme';

interface NavigationButtonProps {
  title: string;
  /**
   * Missing, zero or negative shows neither dot nor counter; 3 shows the dot and passes 3 to the
   * counter.
   */
  unreadCount?: number;
  onPress: () => void;
  /** Before the title. */
  startIcons?: ReactNode;
  /** Style of the frame. */
  style?: StyleProp<ViewStyle>;
}

/** A framed row that leads to another screen. */
export function NavigationButton({
  title,
  unreadCount = 0,
  onPress,
  startIcons,
  style,
}: NavigationButtonProps) {
  const { styles } = useThemeStyles(themedStyles);
  const hasUnread = unreadCount > 0;
  // The caller's style comes after the frame's own, so it wins where both set the same property.
  return (
    <Pressable activeOpacity={0.9} accessibilityRole="button" hitSlop={2} onPress={onPress}>
      <HStack gap={DimensionSpace.Smaller} style={[styles.frame, style]}>
        {hasUnread && <View style={styles.dot} />}
        {startIcons}
        <Text bold size={TextSize.Size3} numberOfLines={2}>
          {title}
        </Text>
        {hasUnread && <Counter count={unreadCount} />}
        <View style={styles.chevron}>
          <ForwardChevron size={IconSize.Medium} />
        </View>
      </HStack>
    </Pressable>
  );
}

/**
 * A function instead of a fixed sheet, because the colours are known only once there is a theme.
 * The chevron's automatic start margin takes up the free width and so pushes it to the end,
 * whatever stands before it.
 */
const themedStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    frame: {
      padding: DimensionSpace.Smaller,
      minHeight: 40,
      borderRadius: CoreBorderRadius.Medium,
      borderWidth: 1,
      borderColor: coreColors[CoreColor.ToolTipBorder],
      backgroundColor: coreColors[CoreColor.ToolTipBackground],
    },
    dot: { width: 8, height: 8, borderRadius: 8, backgroundColor: coreColors[CoreColor.Primary] },
    chevron: { marginStart: 'auto' },
  });
