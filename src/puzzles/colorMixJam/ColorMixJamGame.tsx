/*
 * Holds the state of one play and ties swipes, clock and host together. A pan becomes a direction,
 * `resolveMove` makes the next board of it, and the grid and the status bars draw that board.
 * Pausing is up to the host: the component asks through callbacks and goes by `isPaused`. A won
 * board stops the clock, hands in the solution and, after the victory animation, calls for the
 * results.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { HapticFeedbackType, triggerHaptic } from '#/platform/haptics';
import { VStack } from '#/ui/primitives/Stack';
import { DimensionSpace } from '#/ui/theme/scales';
import { GameGrid, VICTORY_MS } from './GameGrid';
import { ColorProgressBar, StatsBar } from './GameStatus';
import { TEST_LEVEL } from './level';
import { type Direction, DIRECTION_VECTORS, initBoardState, resolveMove } from './rules';
import { getSwipeDirection, SWIPE_THRESHOLD } from './swipe';

const { colorSequence, wrapEdges } = TEST_LEVEL;

/** By which tests find the gesture. */
export const SWIPE_TEST_ID = 'color-mix-jam-swipe';

interface ColorMixJamGameProps {
  isPaused: boolean;
  /** Called once when the game is first shown, and when the player resumes it. */
  onStartOrResumeTimer: () => void;
  onPause: () => void;
  /** Gets the solution: the seconds played. */
  onGameCompleted: (solution: string) => void;
  /** Called when the winning move has been seen. */
  onShowResults: () => void;
}

/** The colour puzzle. Each time it is opened, the level begins afresh. */
export function ColorMixJamGame({
  isPaused,
  onStartOrResumeTimer,
  onPause,
  onGameCompleted,
  onShowResults,
}: ColorMixJamGameProps) {
  const [{ board, wrapCount }, setGame] = useState(() => ({
    board: initBoardState(TEST_LEVEL),
    wrapCount: 0,
  }));
  const [elapsedSeconds, setElapsedSeconds] = useState(0);
  const isWon = board.status === 'won';

  // A ref outlives the second run that StrictMode gives to mount effects, so the host is told only
  // once.
  const hasStarted = useRef(false);
  const start = useEffectEvent(() => {
    if (!hasStarted.current) onStartOrResumeTimer();
    hasStarted.current = true;
  });
  useEffect(() => start(), []);

  // Each pause ends the interval and each resumption starts a new one, so a begun second is lost:
  // pausing after 2.9 seconds keeps 2.
  useEffect(() => {
    if (isPaused || isWon) return undefined;
    const timer = setInterval(() => setElapsedSeconds((seconds) => seconds + 1), 1000);
    return () => clearInterval(timer);
  }, [isPaused, isWon]);

  // Effect events see the latest seconds and callbacks without being dependencies. The effect
  // below can so depend on `isWon` alone, and a new callback from the host doesn't hand in the
  // solution again.
  const complete = useEffectEvent(() => {
    triggerHaptic(HapticFeedbackType.NotificationSuccess);
    onGameCompleted(String(elapsedSeconds));
  });
  const showResults = useEffectEvent(onShowResults);
  useEffect(() => {
    if (!isWon) return undefined;
    complete();
    // The wait is 160 + 900 = 1060 ms; unmounting before that cancels the results.
    const timer = setTimeout(() => showResults(), VICTORY_MS);
    return () => clearTimeout(timer);
  }, [isWon]);

  const move = (direction: Direction) =>
    setGame((game) => {
      // Works on the board that the updater receives, so moves queued in quick succession build on
      // each other.
      const next = resolveMove(game.board, direction, colorSequence, wrapEdges);
      // The same board object means that nothing moved, and returning the old state spares a
      // render.
      if (next === game.board) return game;
      const step = DIRECTION_VECTORS[direction];
      const { playerPos: from } = game.board;
      // How far the piece got along the swipe, negative if it ended up behind its start. With a
      // step of one column to the right, going from column 1 to 4 gives 3; leaving on the right
      // and stopping in column 0 gives -1, which counts as a wrap. The grid uses the count as the
      // piece's key, so a wrap mounts a new piece instead of sliding the old one back across the
      // board.
      const way = (next.playerPos.row - from.row) * step.row + (next.playerPos.col - from.col) * step.col;
      return { board: next, wrapCount: game.wrapCount + (way < 0 ? 1 : 0) };
    });
  // A pan's own translation leaves out the way that it took to be recognised.
  const touchDown = useRef({ x: 0, y: 0 });
  /* eslint-disable react-hooks/refs -- a gesture calls back on touches, never while rendering */
  const swipe = Gesture.Pan()
    .minDistance(SWIPE_THRESHOLD)
    .maxPointers(1)
    .runOnJS(true)
    .withTestId(SWIPE_TEST_ID)
    .onBegin(({ absoluteX, absoluteY }) => {
      touchDown.current = { x: absoluteX, y: absoluteY };
    })
    .onEnd(({ absoluteX, absoluteY }, isFinished) => {
      const direction = getSwipeDirection(absoluteX - touchDown.current.x, absoluteY - touchDown.current.y);
      // Stands before the resuming, so that a cancelled or unrecognised swipe doesn't set a paused
      // clock going.
      if (!isFinished || !direction) return;
      // Nobody plays while the clock stands.
      if (isPaused) onStartOrResumeTimer();
      move(direction);
    });
  /* eslint-enable react-hooks/refs */

  return (
    <VStack gap={DimensionSpace.Medium} style={styles.game}>
      <ColorProgressBar colorSequence={colorSequence} activeColorIndex={board.activeColorIndex} />
      <StatsBar
        moves={board.moveCount}
        elapsedSeconds={elapsedSeconds}
        isPaused={isPaused}
        onTogglePause={isPaused ? onStartOrResumeTimer : onPause}
      />
      <GestureDetector gesture={swipe}>
        <View style={styles.board}>
          <GameGrid
            grid={board.grid}
            playerPos={board.playerPos}
            playerColor={board.playerColor}
            isWon={isWon}
            wrapCount={wrapCount}
          />
        </View>
      </GestureDetector>
    </VStack>
  );
}

const styles = StyleSheet.create({
  game: { flex: 1, padding: DimensionSpace.Medium },
  board: { flex: 1 },
});
