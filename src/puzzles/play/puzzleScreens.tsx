/*
 * Two screens that open a puzzle by the id in their route and leave its course to PuzzleShell,
 * which handles loading, pausing and results. They differ in what they render with the shell's
 * controls: the colour game, or a web view with the provider's page.
 */
import { useState } from 'react';
import { ScreenName } from '#/base/routeNames';
import { __skip } from '#/i18n/translate';
import type { ScreenProps } from '#/overlays/routeParams';
import { SubScreen } from '#/ui/frames/SubScreen';
import { TestIdScreens } from '#/ui/testIds';
import { ColorMixJamGame } from '../colorMixJam/ColorMixJamGame';
import { GameSessionWebView } from '../webView/GameSessionWebView';
import { BitePuzzleOnboard } from './BitePuzzleOnboard';
import { PuzzleShell, useOpenedPuzzle } from './PuzzleShell';

/** The colour puzzle, behind its tutorial. */
export function BitePuzzleScreen({ route }: ScreenProps<ScreenName.BitePuzzle>) {
  const puzzle = useOpenedPuzzle(route.params.puzzleId);
  // Kept in this screen's state, so the tutorial comes up again with each mount. The shell is
  // mounted behind it all the while, so its leaderboard sync doesn't wait for the tutorial to end.
  const [showsTutorial, setShowsTutorial] = useState(true);
  return (
    <PuzzleShell
      puzzle={puzzle}
      introduction={
        showsTutorial && (
          <SubScreen
            name={ScreenName.BitePuzzle}
            title={__skip('Raduzo Zer Ivu')}
            subtitle={__skip('Tutorial')}
            testID={TestIdScreens.bite}
            skipPadding
            scrollDisabled
          >
            <BitePuzzleOnboard onComplete={() => setShowsTutorial(false)} />
          </SubScreen>
        )
      }
      renderGame={(controls) => <ColorMixJamGame {...controls} />}
    />
  );
}

/** The provider's pages judge for themselves. */
const AUTO_APPROVED_SOLUTION = 'Auto-approved-solution';

/** A puzzle on its provider's page. */
export function BitePrototypePuzzleScreen({ route }: ScreenProps<ScreenName.BitePrototypePuzzle>) {
  const puzzle = useOpenedPuzzle(route.params.puzzleId);
  // Only completion is adapted: the constant is handed on as the solution, so that the shell
  // solves both kinds of game by the same path.
  return (
    <PuzzleShell
      puzzle={puzzle}
      renderGame={({ isPaused, onStartOrResumeTimer, onGameCompleted, onShowResults }) => (
        <GameSessionWebView
          puzzle={puzzle}
          isPaused={isPaused}
          onStartOrResumeTimer={onStartOrResumeTimer}
          onGameCompleted={() => onGameCompleted(AUTO_APPROVED_SOLUTION)}
          onShowResults={onShowResults}
        />
      )}
    />
  );
}
