/*
 * Draws a row of dots, one for each item, that shows where the carousel stands. The dots read the
 * shared position inside an animated style, so they follow the scrolling without React rendering
 * again.
 */
import { StyleSheet } from 'react-native';
import Animated, {
  Extrapolation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
} from 'react-native-reanimated';
import { HStack } from '#/ui/primitives/Stack';
import { CoreColor, type TovakThemeId } from '#/ui/theme/colors';
import { DimensionSpace } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';

interface ThemeCarouselPagerProps {
  items: readonly TovakThemeId[];
  /** Where the carousel stands, between items, too. */
  currentIndex: SharedValue<number>;
}

export const ThemeCarouselPager = ({ items, currentIndex }: ThemeCarouselPagerProps) => (
  <HStack center>
    {items.map((themeId, index) => (
      <Dot key={themeId} index={index} currentIndex={currentIndex} />
    ))}
  </HStack>
);

function Dot({ index, currentIndex }: { index: number; currentIndex: SharedValue<number> }) {
  const color = useTheme().theme.coreColors[CoreColor.TextIconLight];
  // The filling fades with the distance from the carousel's position. At 1.25 the dot with index 1
  // has an opacity of 0.75 and the one with index 2 has 0.25. Clamping holds the dots further away
  // at 0; extrapolated, their values would go below it.
  const fill = useAnimatedStyle(() => ({
    opacity: interpolate(currentIndex.value, [index - 1, index, index + 1], [0, 1, 0], Extrapolation.CLAMP),
  }));
  // The outline keeps its full colour, so a dot stays visible when its filling has faded out.
  return (
    <Animated.View style={[styles.dot, { borderColor: color }]}>
      <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: color }, fill]} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  dot: {
    width: DimensionSpace.Smaller,
    height: DimensionSpace.Smaller,
    borderRadius: DimensionSpace.Smaller,
    borderWidth: 1,
    overflow: 'hidden',
  },
});
