/*
 * Draws a headline with a paragraph in a shaded colour close below it; it keeps no state, and both
 * strings are required.
 */
import { CoreColor } from '../theme/colors';
import { DimensionSpace, TextSize } from '../theme/scales';
import { Headline } from './Headline';
import { VStack } from './Stack';
import { Text } from './Text';

/** A heading over a paragraph. */
export function TextBlock({ title, text }: { title: string; text: string }) {
  return (
    <VStack gap={DimensionSpace.Smaller}>
      <Headline size={TextSize.Size4}>{title}</Headline>
      <Text size={TextSize.Size2} color={CoreColor.TextIconShade}>
        {text}
      </Text>
    </VStack>
  );
}
