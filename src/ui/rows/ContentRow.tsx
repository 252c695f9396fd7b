/*
 * Draws a row of icons and text that may be pressed, and groups such rows under a headline.
 * ContentRows spreads each option into a ContentRow, which stacks its small lines, title and
 * children at the start and puts the chevron or its replacement at the end. Neither keeps state,
 * so what a row shows follows from its props.
 */
import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { Icons } from '#/base/icons';
import { Pressable } from '../controls/Pressable';
import { ForwardChevron } from '../icons/ForwardChevron';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { Divider } from '../primitives/Divider';
import { Headline } from '../primitives/Headline';
import { HStack, VStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { CoreColor } from '../theme/colors';
import { DimensionSpace, TextSize } from '../theme/scales';

export interface ContentRowProps {
  title?: string;
  titleColor?: CoreColor;
  titleIcon?: Icons;
  platformIcon?: Icons;
  /** A small line above the title. */
  prescription?: string;
  /** A small line below the title. */
  description?: string;
  children?: ReactNode;
  /**
   * Without it the row is disabled, has no button role and shows no end element, even if
   * onPressIconElement is given.
   */
  onPress?: () => void;
  /** In place of the chevron; null for nothing. */
  onPressIconElement?: ReactElement | null;
  /**
   * Leaves out the divider below the row. ContentRows does not work this out from the position, so
   * the option carries it.
   */
  isLastItem?: boolean;
  testID?: string;
  style?: StyleProp<ViewStyle>;
}

/**
 * The default chevron stands in for undefined only; null passes through and leaves the end empty.
 */
export function ContentRow({
  title,
  titleColor,
  titleIcon,
  platformIcon,
  prescription,
  description,
  children,
  onPress,
  onPressIconElement = <ForwardChevron size={IconSize.Large} />,
  isLastItem,
  testID,
  style,
}: ContentRowProps) {
  // The divider is a sibling of the pressable, so neither the press area nor the caller's style
  // includes it.
  return (
    <>
      <Pressable
        actsOnce
        activeOpacity={0.6}
        testID={testID}
        accessibilityRole={onPress && 'button'}
        disabled={!onPress}
        onPress={onPress}
        style={style}
      >
        <HStack gap={DimensionSpace.Smaller} style={styles.row}>
          <VStack>
            <SmallLine text={prescription} />
            <HStack gap={DimensionSpace.Smallest}>
              {titleIcon && (
                // A drawing knows no reading direction.
                <View style={styles.titleIcon}>
                  <Icon name={titleIcon} size={IconSize.Large} />
                </View>
              )}
              {platformIcon && <Icon name={platformIcon} size={IconSize.Large} />}
              <Text size={TextSize.Size2} color={titleColor}>
                {title}
              </Text>
            </HStack>
            <SmallLine text={description} />
            {children}
          </VStack>
          {onPress && onPressIconElement}
        </HStack>
      </Pressable>
      {!isLastItem && <Divider prominent />}
    </>
  );
}

/**
 * Gives null for a missing or empty text, so that the stack gets no blank line.
 */
const SmallLine = ({ text }: { text?: string }) =>
  text ? (
    <Text size={TextSize.Size3} color={CoreColor.NeutralDark100}>
      {text}
    </Text>
  ) : null;

interface ContentRowsProps {
  title: string;
  description?: string;
  options: readonly ContentRowProps[];
}

/** A titled group of rows. */
export function ContentRows({ title, description, options }: ContentRowsProps) {
  // Rows are keyed by position: when options are reordered, state inside a row stays with the
  // place, not with the option.
  return (
    <VStack gap={DimensionSpace.Medium}>
      <Headline size={TextSize.Size4}>{title}</Headline>
      {description ? <Text color={CoreColor.TextIconShade}>{description}</Text> : null}
      {options.map((option, index) => (
        <ContentRow key={index} {...option} />
      ))}
    </VStack>
  );
}

const styles = StyleSheet.create({
  row: { paddingVertical: DimensionSpace.Medium, justifyContent: 'space-between' },
  titleIcon: { marginEnd: DimensionSpace.Smaller },
});
