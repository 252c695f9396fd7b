/*
 * Draws what a player sees of a running game besides the board: the row of colours to eat, and the
 * moves and time with a pause button. Both parts are driven wholly by props and hold no state, so
 * the clock, the pause and the place in the sequence belong to whoever renders them. The badges
 * take their looks from COLOR_DISPLAY.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { __skip, isRTL } from '#/i18n/translate';
import { Pressable } from '#/ui/controls/Pressable';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import { COLOR_DISPLAY } from './colorDisplay';
import { Symbol } from './GameGrid';
import type { GameColor } from './rules';

/**
 * Used for both the badge's box and the symbol in it, so that the two grow together.
 */
const BADGE_SIZE = 40;

/** Which colour is to be eaten now, and which have been. */
export const ColorProgressBar = memo(function ColorProgressBar({
  colorSequence,
  activeColorIndex,
}: {
  /**
   * memo compares props by identity, so the same array has to be passed each time for a render to
   * be skipped.
   */
  colorSequence: readonly GameColor[];
  /**
   * Once nothing is left to eat this equals the length of the sequence: no badge is framed then,
   * and all are dimmed. With index 1 of three colours, the first is dimmed, the second framed and
   * the third plain.
   */
  activeColorIndex: number;
}) {
  return (
    <HStack center wrap>
      {colorSequence.map((color, index) => (
        <HStack key={index}>
          {index > 0 && (
            <Text size={TextSize.Size4} color={CoreColor.TextIconShade}>
              {isRTL() ? '←' : '→'}
            </Text>
          )}
          <View
            style={[
              styles.badge,
              { backgroundColor: COLOR_DISPLAY[color].hex },
              index === activeColorIndex && styles.active,
              index < activeColorIndex && styles.done,
            ]}
          >
            <Symbol text={COLOR_DISPLAY[color].icon} color="#FFFFFF" size={BADGE_SIZE} />
          </View>
        </HStack>
      ))}
    </HStack>
  );
});

/**
 * Pads but doesn't cut: 7 gives "07", while 125 stays "125".
 */
const twoDigits = (value: number) => String(value).padStart(2, '0');

/**
 * Expects whole seconds from 0 up. 75 gives 1 and 15, so "01:15". There are no hours: 3600 gives
 * "60:00".
 */
export const formatTime = (seconds: number): string =>
  `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;

interface StatsBarProps {
  moves: number;
  elapsedSeconds: number;
  isPaused: boolean;
  onTogglePause: () => void;
}

export function StatsBar({ moves, elapsedSeconds, isPaused, onTogglePause }: StatsBarProps) {
  // Path takes a plain colour value, unlike Text, which takes a CoreColor, so the theme is looked
  // up here.
  const color = useTheme().theme.coreColors[CoreColor.TextIconLight];
  return (
    <HStack style={styles.stats}>
      <HStack gap={DimensionSpace.Smaller}>
        <Text bold>{__skip('Moves')}</Text>
        <Text>{moves}</Text>
      </HStack>
      <HStack gap={DimensionSpace.Smaller}>
        <Text bold>{__skip('Time')}</Text>
        <Text style={styles.time}>{formatTime(elapsedSeconds)}</Text>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={isPaused ? __skip('Resume') : __skip('Pause')}
          hitSlop={DimensionSpace.Smaller}
          activeOpacity={0.6}
          onPress={onTogglePause}
          style={styles.toggle}
        >
          <Svg width={DimensionSpace.MediumLarge} height={DimensionSpace.MediumLarge} viewBox="0 0 20 20">
            <Path fill={color} d={isPaused ? 'M5 2 18 10 5 18Z' : 'M4 2h4v16H4ZM12 2h4v16h-4Z'} />
          </Svg>
        </Pressable>
      </HStack>
    </HStack>
  );
}

const styles = StyleSheet.create({
  badge: {
    width: BADGE_SIZE,
    height: BADGE_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: CoreBorderRadius.Medium,
  },
  active: { borderWidth: 2, borderColor: '#FFD740' },
  done: { opacity: 0.4 },
  stats: { justifyContent: 'space-between' },
  // Digits of one width, so that nothing beside them moves with each second.
  time: { fontVariant: ['tabular-nums'] },
  toggle: { minWidth: DimensionSpace.Larger, alignItems: 'center' },
});
