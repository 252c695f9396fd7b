/*
 * A small game of nine squares, each of which goes away after its number of taps. The counts left
 * are the only state; they live in the component, so mounting it again starts the game over.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { __skip } from '#/i18n/translate';
import { Pressable } from '#/ui/controls/Pressable';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';

/** How many taps each square takes, the first being square 1. */
const START_TAPS = [1, 1, 3, 1, 1, 1, 5, 1, 1];

/** Squares that are tapped away. */
export function DemoPuzzle() {
  // START_TAPS itself stays as it is, since each tap builds a new list.
  const [taps, setTaps] = useState(START_TAPS);
  // Works from the latest counts and not from those of the last render, so two quick taps both
  // count. Square 3 goes from 3 to 2, 1 and 0.
  const tap = (tapped: number) =>
    setTaps((before) => before.map((count, index) => (index === tapped ? count - 1 : count)));
  // A square with no taps left becomes an empty view of the same size; without it the later
  // squares would move up.
  return (
    <View style={styles.board}>
      {taps.map((count, index) =>
        count > 0 ? (
          <Square key={index} number={index + 1} taps={count} onPress={() => tap(index)} />
        ) : (
          <View key={index} style={styles.square} />
        ),
      )}
    </View>
  );
}

function Square({ number, taps, onPress }: { number: number; taps: number; onPress: () => void }) {
  const { coreColors } = useTheme().theme;
  return (
    <Pressable
      accessibilityRole="button"
      activeOpacity={0.7}
      onPress={onPress}
      style={[styles.square, { backgroundColor: coreColors[CoreColor.ModalBackground] }]}
    >
      <Text bold>{number}</Text>
      <Text size={TextSize.Size4} color={CoreColor.TextIconShade}>
        {__skip('•'.repeat(taps))}
      </Text>
    </Pressable>
  );
}

/**
 * Three squares of 31% take 93% of a row, so a fourth wraps, and the remaining 7% becomes the gaps
 * between them.
 */
const styles = StyleSheet.create({
  board: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: DimensionSpace.Small,
  },
  square: {
    width: '31%',
    aspectRatio: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: CoreBorderRadius.Large,
  },
});
