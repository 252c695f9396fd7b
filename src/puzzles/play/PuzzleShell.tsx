import { useFocusEffect, useNavigation } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { Fragment, type ReactNode, useCallback, useEffect, useLayoutEffect, useState } from 'react';
import { ScreenName } from '#/base/routeNames';
import { sleep } from '#/base/sleep';
import { appStateStatus } from '#/device/appStatus';
import { useTolva } from '#/state';
import { SubScreen } from '#/ui/frames/SubScreen';
import { FullScreenLoadingOverlay } from '#/ui/states/FullScreenLoadingOverlay';
import { TestIdScreens } from '#/ui/testIds';
import type { BitePuzzle } from '../state/BitePuzzle';
import { useBiteState } from '../state/BiteState';
import { getPuzzlePlay } from '../state/PuzzlePlay';
import { getPuzzleInfo } from '../state/puzzleTypes';
import { PuzzleResults } from './PuzzleResults';

/** Nobody waits longer for the friends' results before they play. */
const LONGEST_WAIT_MS = 2000;

/** The puzzle as it is when its screen opens: midnight changes no game that is being played. */
export function useOpenedPuzzle(puzzleId: string): BitePuzzle {
  const state = useBiteState();
  const [puzzle] = useState(() => state.getPuzzle(puzzleId));
  if (!puzzle) throw new Error('Puzzle not found');
  return puzzle;
}

/** What a game is given, however it is drawn. */
export interface GameControls {
  isPaused: boolean;
  onStartOrResumeTimer: () => void;
  onPause: () => void;
  onGameCompleted: (solution: string) => void;
  onShowResults: () => void;
}

interface PuzzleShellProps {
  puzzle: BitePuzzle;
  /** In place of everything, before the game. */
  introduction?: ReactNode;
  renderGame: (controls: GameControls) => ReactNode;
}

/** One puzzle from its opening to its results. Leaving it, or the app, pauses it. */
export const PuzzleShell = observer(function PuzzleShell({
  puzzle,
  introduction,
  renderGame,
}: PuzzleShellProps) {
  const tolva = useTolva();
  const state = useBiteState();
  const navigation = useNavigation();
  const play = getPuzzlePlay(tolva, puzzle);
  const [isLoading, setLoading] = useState(true);
  const [results, setResults] = useState(() => ({ round: play.isSolved && play.round, isFresh: false }));
  // A refusal begins a new round, and takes back the results of the one before.
  const showsResults = results.round === play.round;

  useLayoutEffect(
    // A swipe that is meant for the game doesn't leave it.
    () => navigation.setOptions({ gestureEnabled: showsResults }),
    [navigation, showsResults],
  );
  useEffect(() => {
    let isOpen = true;
    const sync = state.fetchUntilThere(
      () => puzzle.syncLeaderboard(),
      () => isOpen,
    );
    void Promise.race([sync, sleep(LONGEST_WAIT_MS)]).then(() => setLoading(false));
    return () => {
      isOpen = false;
    };
  }, [state, puzzle]);
  useFocusEffect(
    useCallback(() => {
      const stop = tolva.subscribeToUpdates(appStateStatus, (status) => {
        if (status !== 'active') play.leave();
      });
      return () => {
        stop();
        play.leave();
      };
    }, [tolva, play]),
  );

  const start = () => {
    play.start();
    // A new round can begin while nobody is there to play it.
    if (!navigation.isFocused() || tolva.getUntracked(appStateStatus) !== 'active') play.leave();
  };

  if (introduction) return introduction;
  const renderContent = () => {
    if (isLoading) return <FullScreenLoadingOverlay visible />;
    if (showsResults) return <PuzzleResults puzzle={puzzle} isFresh={results.isFresh && play.isSolved} />;
    const game = renderGame({
      isPaused: play.isPaused,
      onStartOrResumeTimer: start,
      onPause: () => play.pause(),
      onGameCompleted: (solution) => play.solve(solution),
      onShowResults: () => setResults({ round: play.round, isFresh: true }),
    });
    return <Fragment key={play.round}>{game}</Fragment>;
  };
  return (
    <SubScreen
      name={ScreenName.BitePuzzle}
      title={getPuzzleInfo(puzzle.type).name}
      testID={TestIdScreens.bite}
      skipPadding
      scrollDisabled={!showsResults}
    >
      {renderContent()}
    </SubScreen>
  );
});
