/*
 * Stacks what follows a game: the victory if it is fresh, the leaderboard and the streak. The
 * values are read from observable state while rendering, so each section fills in by itself when
 * its fetch is done.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import { Divider } from '#/ui/primitives/Divider';
import { VStack } from '#/ui/primitives/Stack';
import { LoadingArea } from '#/ui/states/LoadingArea';
import { DimensionSpace } from '#/ui/theme/scales';
import { BiteStreakStatsArea } from '../overview/stats';
import type { BitePuzzle } from '../state/BitePuzzle';
import { useBiteState } from '../state/BiteState';
import { BitePuzzleLeaderboard } from './BitePuzzleLeaderboard';
import { Victory } from './Victory';

interface PuzzleResultsProps {
  puzzle: BitePuzzle;
  /** The player has won just now. */
  isFresh: boolean;
}

/**
 * A submission doesn't wait for these values, so any of them can be missing at first: Victory
 * accepts an undefined time, and a loading area holds the leaderboard's place.
 */
export const PuzzleResults = observer(function PuzzleResults({ puzzle, isFresh }: PuzzleResultsProps) {
  const { stats } = useBiteState();
  return (
    <VStack gap={DimensionSpace.Medium} style={styles.results}>
      {isFresh && <Victory playTime={puzzle.totalPlaytime} />}
      {puzzle.leaderboard ? <BitePuzzleLeaderboard puzzle={puzzle} /> : <LoadingArea />}
      <Divider />
      <BiteStreakStatsArea puzzle={puzzle} stats={stats} />
    </VStack>
  );
});

const styles = StyleSheet.create({
  results: { marginHorizontal: DimensionSpace.Medium, marginVertical: DimensionSpace.Large },
});
