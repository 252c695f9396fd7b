/*
 * Lets a developer call the actions of one opened puzzle from buttons and see what comes of them.
 * Each button runs an async action through one helper that logs failures, and answers to submitted
 * solutions are told in toasts. The results aren't stored here: the puzzle and the Bite state hold
 * them, and the observer draws again when observable values that it read have changed. The demo at
 * the bottom stands apart and shares nothing with the opened puzzle.
 */
import { observer } from 'mobx-react-lite';
import type { PropsWithChildren } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { Icons } from '#/base/icons';
import { WARN_INTERNAL } from '#/base/logging';
import { ScreenName } from '#/base/routeNames';
import { __skip } from '#/i18n/translate';
import type { ScreenProps } from '#/overlays/routeParams';
import { showErrorToast, showFeedbackToast } from '#/overlays/showToast';
import { PlayerPuzzleStatus as Status, PuzzleDifficulty as Difficulty } from '#/proto/zub/kiv/bite/v1/bite';
import { useTolva } from '#/state';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { SubScreen } from '#/ui/frames/SubScreen';
import { Divider } from '#/ui/primitives/Divider';
import { Headline } from '#/ui/primitives/Headline';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { TestIdScreens } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import { BiteGlobalStatsArea } from '../overview/stats';
import { BitePuzzleLeaderboard } from '../play/BitePuzzleLeaderboard';
import { useOpenedPuzzle } from '../play/PuzzleShell';
import { useBiteState } from '../state/BiteState';
import { formatPlayTime } from '../state/formatPlayTime';
import { getPuzzleInfo } from '../state/puzzleTypes';
import { DemoPuzzle } from './DemoPuzzle';

/**
 * Record asks for a label for each status, so a new one in the proto type doesn't compile until it
 * is named here.
 */
const PUZZLE_STATUS_LABELS: Readonly<Record<Status, string>> = {
  [Status.PLAYER_PUZZLE_STATUS_UNSPECIFIED]: 'Not known',
  [Status.PLAYER_PUZZLE_STATUS_NOT_STARTED]: 'Not Started',
  [Status.PLAYER_PUZZLE_STATUS_IN_PROGRESS]: 'In Progress',
  [Status.PLAYER_PUZZLE_STATUS_PAUSED]: 'Paused',
  [Status.PLAYER_PUZZLE_STATUS_COMPLETED]: 'Completed',
};

const PUZZLE_DIFFICULTY_LABELS: Readonly<Record<Difficulty, string>> = {
  [Difficulty.PUZZLE_DIFFICULTY_UNSPECIFIED]: 'Not known',
  [Difficulty.PUZZLE_DIFFICULTY_EASY]: 'Easy',
  [Difficulty.PUZZLE_DIFFICULTY_MEDIUM]: 'Medium',
  [Difficulty.PUZZLE_DIFFICULTY_HARD]: 'Hard',
};

/**
 * Fixed answers, sent whichever puzzle is open. They are made into JSON text because the submit
 * methods are given strings.
 */
const PARTIAL_SOLUTION = JSON.stringify({ word: 'WALLS' });
const COMPLETE_SOLUTION = JSON.stringify({ path: ['x1,y1', 'x2,y2'] });

/** Drives the puzzle service by hand, for puzzles that have no game here. */
export const BitePuzzleDevScreen = observer(function BitePuzzleDevScreen({
  route,
}: ScreenProps<ScreenName.BitePuzzleDev>) {
  // Needed only to show toasts from the handlers below.
  const tolva = useTolva();
  // Used for the global stats alone; all else on the screen comes from the puzzle.
  const state = useBiteState();
  // The route carries just the id, and the puzzle object that the buttons act on is looked up from
  // it.
  const puzzle = useOpenedPuzzle(route.params.puzzleId);
  const { coreColors } = useTheme().theme;

  // Called as a plain function and not used as a component: a component defined in here would be a
  // new type on each render, and React would mount its buttons anew. The action is passed as a
  // function, so nothing runs until the press. A rejected promise ends in the log, and without the
  // catch it would be left unhandled.
  const control = (label: string, act: () => Promise<unknown>, style?: ViewStyle) => (
    <Button
      label={__skip(label)}
      labelLines={2}
      variant={ButtonVariant.Secondary}
      onPress={() => void act().catch((error: unknown) => WARN_INTERNAL('BitePuzzleDevScreen', error))}
      style={style}
    />
  );
  // Takes the promise of a submission already under way; kind only words the toast. If the
  // submission itself fails, the await throws, no toast is shown, and the catch in control logs
  // the error. A wrong answer is no failure: it arrives as correct being false.
  const check = async (kind: 'partial' | 'complete', answer: Promise<{ correct: boolean }>) => {
    const { correct } = await answer;
    if (correct) {
      showFeedbackToast(tolva, { icon: Icons.CheckCircle, title: __skip(`Correct ${kind} solution!`) });
    } else {
      showErrorToast(tolva, { title: __skip(`Incorrect ${kind} solution`) });
    }
  };

  // One startPuzzle serves both starting and resuming, so just the label depends on isPaused. The
  // final play time is left out while it is missing or zero. Stats and leaderboard each have a
  // button that asks for fresh data, placed right above the area that shows it.
  return (
    <SubScreen name={ScreenName.BitePuzzle} title={__skip('Play Rudo')} testID={TestIdScreens.bite}>
      <VStack gap={DimensionSpace.Medium} style={styles.content}>
        <Text>{__skip('Playing Rudo 🍪!')}</Text>
        <View style={[styles.card, { backgroundColor: coreColors[CoreColor.ModalBackground] }]}>
          <Text bold>{getPuzzleInfo(puzzle.type).name}</Text>
          <Text>{__skip(`id: ${puzzle.id}`)}</Text>
          <Text>{__skip(`difficulty: ${PUZZLE_DIFFICULTY_LABELS[puzzle.difficulty]}`)}</Text>
        </View>
        <Divider />
        <Caption>{__skip('Control puzzle state')}</Caption>
        <HStack wrap style={styles.controls}>
          {control(puzzle.isPaused ? 'Resume' : 'Start', () => puzzle.startPuzzle(), styles.half)}
          {control(puzzle.isPaused ? 'Paused' : 'Pause', () => puzzle.pausePuzzle(), styles.half)}
          {control('Bump progress', () => puzzle.bumpProgress(), styles.half)}
          {control('Sync progress', () => puzzle.syncProgress(), styles.half)}
        </HStack>
        <Divider />
        <Caption>{__skip('Check partial or complete solutions')}</Caption>
        <HStack wrap style={styles.controls}>
          {control(
            'Partial',
            () => check('partial', puzzle.submitPartialSolution(PARTIAL_SOLUTION)),
            styles.half,
          )}
          {control(
            'Complete',
            () => check('complete', puzzle.submitSolution(COMPLETE_SOLUTION)),
            styles.half,
          )}
        </HStack>
        <Fact name="Current Progress: " value={puzzle.savedProgress} />
        <Fact name="Current Status: " value={PUZZLE_STATUS_LABELS[puzzle.status]} />
        {puzzle.totalPlaytime ? (
          <Fact name="Final Play Time: " value={formatPlayTime(puzzle.totalPlaytime)} />
        ) : null}
        <Divider />
        {control('Sync Stats', () => state.updateStats())}
        <BiteGlobalStatsArea stats={state.stats} />
        <Divider />
        {control('Sync leaderboard', () => puzzle.syncLeaderboard())}
        <BitePuzzleLeaderboard puzzle={puzzle} />
        <Divider style={styles.lastDivider} />
        <Headline center>{__skip('Tap Away')}</Headline>
        <DemoPuzzle />
      </VStack>
    </SubScreen>
  );
});

/**
 * Small centred text that heads a group of buttons.
 */
const Caption = ({ children }: PropsWithChildren) => (
  <Text center size={TextSize.Size4} color={CoreColor.TextIconShade}>
    {children}
  </Text>
);

/**
 * Without a value the name still stands, with an empty line below it, so a puzzle with no saved
 * progress keeps its row.
 */
function Fact({ name, value }: { name: string; value?: string }) {
  return (
    <>
      <Divider />
      <VStack gap={DimensionSpace.None}>
        <Text center>{__skip(name)}</Text>
        <Text bold center>
          {value}
        </Text>
      </VStack>
    </>
  );
}

/**
 * Two halves of 45% fit in a row and a third doesn't, so the buttons wrap in pairs and grow to
 * fill what is left of the width. The wide margin below the last divider sets the demo well apart
 * from the leaderboard.
 */
const styles = StyleSheet.create({
  content: { paddingVertical: DimensionSpace.Medium },
  card: { padding: DimensionSpace.Medium, borderRadius: CoreBorderRadius.Medium },
  controls: { justifyContent: 'space-between' },
  half: { flexGrow: 1, flexBasis: '45%' },
  lastDivider: { marginBottom: 200 },
});
