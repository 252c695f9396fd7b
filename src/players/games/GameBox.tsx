/*
 * Supplies the building blocks for boxes about a game: a small bold label on top, and below it a
 * logo with rows of text beside it. GameBoxWithImage joins the container and the logo row, and
 * callers fill it with title, subtitle or other rows. The title and subtitle draw nothing without
 * text, so callers can pass optional values without checking them.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { ProductImageAsset } from './ProductImage';

interface GameBoxContainerProps {
  testId: string;
  label: string;
  containerStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

export const GameBoxContainer = ({ testId, label, containerStyle, children }: GameBoxContainerProps) => (
  <VStack gap={DimensionSpace.Smaller} testID={testId} style={containerStyle}>
    <Text bold size={TextSize.Size3} color={CoreColor.TextIconShade}>
      {label}
    </Text>
    {children}
  </VStack>
);

interface GameBoxRowProps {
  imageUri: { uri: string };
  /** Keeps the rows together. */
  center?: boolean;
  children?: ReactNode;
}

/** A large logo with rows beside it, spread over its height. */
export const GameBoxRow = ({ imageUri, center, children }: GameBoxRowProps) => (
  <HStack>
    <ProductImageAsset productImageUri={imageUri} style={styles.image} />
    <VStack gap={DimensionSpace.None} style={[styles.rows, center && styles.centeredRows]}>
      {children}
    </VStack>
  </HStack>
);

/**
 * The remaining props go to the container, and the children go to the row beside the logo, not
 * directly under the label.
 */
export const GameBoxWithImage = ({
  imageUri,
  children,
  ...container
}: GameBoxContainerProps & GameBoxRowProps) => (
  <GameBoxContainer {...container}>
    <GameBoxRow imageUri={imageUri}>{children}</GameBoxRow>
  </GameBoxContainer>
);

/**
 * Makes several rows count as one child, so that the spreading in GameBoxRow sets them apart from
 * their neighbours but not from each other.
 */
export const GameBoxGroupedRows = ({ children }: { children?: ReactNode }) => (
  <VStack gap={DimensionSpace.None}>{children}</VStack>
);

/**
 * An empty title is treated like a missing one, so no blank line takes up height.
 */
export const GameBoxTitleRow = ({ title }: { title?: string }) =>
  title ? <Text numberOfLines={1}>{title}</Text> : null;

export const GameBoxSubtitleRow = ({
  subtitle,
  numberOfLines,
}: {
  subtitle?: string;
  numberOfLines: number;
}) =>
  subtitle ? (
    <Text size={TextSize.Size2} color={CoreColor.TextIconShade} numberOfLines={numberOfLines}>
      {subtitle}
    </Text>
  ) : null;

/**
 * The rows stretch to the height of the line, at least the logo's 96 points; without that there
 * would be no spare height to spread. With two children, the first sits at the top and the last at
 * the bottom.
 */
const styles = StyleSheet.create({
  image: { width: 96, height: 96 },
  rows: { flex: 1, alignSelf: 'stretch', justifyContent: 'space-between' },
  centeredRows: { justifyContent: 'center' },
});
