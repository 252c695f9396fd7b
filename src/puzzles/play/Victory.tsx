/*
 * Shows the banner for a solved puzzle, with a star that pops in and a burst of confetti. Both
 * animations are keyframes in Reanimated style objects, so they start on mount without shared
 * values or effects. The scraps are computed once, when the module loads, and each mount replays
 * the same burst.
 */
import { StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { useReducedMotion } from 'react-native-reanimated';
import { Icons } from '#/base/icons';
import { __skip } from '#/i18n/translate';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { Headline } from '#/ui/primitives/Headline';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { COLOR_DISPLAY } from '../colorMixJam/colorDisplay';
import { formatPlayTime } from '../state/formatPlayTime';

/** `playTime`: milliseconds by the server's clock, once they are known. */
export function Victory({ playTime }: { playTime?: number }) {
  // The hook inside the JSX must stay first in its condition: anything before it could skip the
  // call and break React's order of hooks.
  return (
    <VStack center gap={DimensionSpace.Smaller} style={styles.victory}>
      {!useReducedMotion() && <Confetti />}
      <Animated.View style={popIn}>
        <Icon filled name={Icons.Star} size={IconSize.Max} color={CoreColor.YellowPrimary} />
      </Animated.View>
      <Headline center size={TextSize.Size2}>
        {__skip('Solved!')}
      </Headline>
      {/* Keeps its line while the time is on its way. */}
      <Text center color={CoreColor.TextIconShade}>
        {playTime ? __skip(`in ${formatPlayTime(playTime)}s`) : ' '}
      </Text>
    </VStack>
  );
}

const PIECES = 28;
const colors = Object.values(COLOR_DISPLAY).map(({ hex }) => hex);

/** Scraps in the game's colours that burst out of the middle and fall. */
const scraps = Array.from({ length: PIECES }, (_, index) => {
  // Spreads the pieces evenly over a full turn: index 7 of 28 gives a quarter, which points
  // straight down, as y grows downwards.
  const angle = (index / PIECES) * 2 * Math.PI;
  // Cycles through 90, 120, 150 and 180, so that neighbours fly to different distances.
  const reach = 90 + (index % 4) * 30;
  const x = Math.cos(angle) * reach;
  // Flattens the circle and lifts it by 40: index 7 has a reach of 180, so y is 180 * 0.6 - 40 =
  // 68. At 70% of the animation the fall adds 50, which makes 118.
  const y = Math.sin(angle) * reach * 0.6 - 40;
  const at = (share: number, fall: number, turn: number) => ({
    transform: [{ translateX: x * share }, { translateY: y * share + fall }, { rotate: `${turn}deg` }],
  });
  // The opacity of 0 outside the keyframes keeps a scrap hidden once its animation is over and the
  // base style applies again.
  return {
    backgroundColor: colors[index % colors.length],
    opacity: 0,
    animationName: {
      '0%': { opacity: 1, ...at(0, 0, 0) },
      '30%': { opacity: 1, ...at(0.9, 0, 200) },
      '70%': { opacity: 1, ...at(1, 50, 400) },
      '100%': { opacity: 0, ...at(1.05, 130, 600) },
    },
    animationDuration: 1400 + (index % 5) * 120,
    animationTimingFunction: 'ease-out',
  } as ViewStyle;
});

function Confetti() {
  return (
    <View aria-hidden style={styles.confetti}>
      {scraps.map((scrap, index) => (
        <Animated.View key={index} style={[styles.scrap, scrap]} />
      ))}
    </View>
  );
}

/**
 * Overshoots, then ends at the star's plain size and angle, so nothing jumps when the animation
 * stops.
 */
const popIn = {
  animationName: {
    '0%': { transform: [{ scale: 0 }, { rotate: '-40deg' }] },
    '70%': { transform: [{ scale: 1.2 }, { rotate: '8deg' }] },
    '100%': { transform: [{ scale: 1 }, { rotate: '0deg' }] },
  },
  animationDuration: 500,
} as ViewStyle;

/**
 * The confetti box holds only absolute children and so has no size: it is the point from which the
 * scraps fly out.
 */
const styles = StyleSheet.create({
  victory: { paddingVertical: DimensionSpace.Medium },
  confetti: { position: 'absolute', top: '35%', start: '50%', pointerEvents: 'none' },
  scrap: { position: 'absolute', width: 8, height: 12, borderRadius: 2 },
});
