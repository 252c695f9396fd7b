/*
 * Lists the values of CoreColor, each with a swatch, its token and the colour that the current
 * theme gives it.
 */
import { View } from 'react-native';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import { Section } from './Section';

export function DevGuideScreenColors() {
  const { coreColors } = useTheme().theme;
  // The token is the React key and the index into the palette, so a colour added to CoreColor
  // shows up here without a change.
  return (
    <Section>
      <VStack>
        {Object.values(CoreColor).map((token) => (
          <HStack key={token} gap={DimensionSpace.Medium}>
            <View style={{ width: 50, height: 50, backgroundColor: coreColors[token] }} />
            <VStack gap={DimensionSpace.None}>
              <Text>{token}</Text>
              <Text color={CoreColor.TextIconShade}>{coreColors[token]}</Text>
            </VStack>
          </HStack>
        ))}
      </VStack>
    </Section>
  );
}
