/*
 * Describes the puzzle service's answers once, as parsers that check them at run time, and derives
 * the static types from those parsers with Infer, so a changed field changes both the check and
 * the type. The parsers for one player's puzzle, a leaderboard and the player's stats are nested
 * in the response parsers at the end. Puzzles pass through the response parsers only as plain
 * objects, and bitePuzzleParser describes the fields of a single one.
 */
import { PlayerPuzzleStatus, PuzzleDifficulty } from '#/proto/zub/kiv/bite/v1/bite';
import { GoogleDurationParser, GoogleTimestampParser } from '#/schema/fields';
import { type Infer, t } from '#/schema/t';
import { PuzzleType } from './puzzleTypes';

/** What the puzzle service answers. */

export const bitePuzzleParser = t.object({
  id: t.string,
  type: t.enum(PuzzleType),
  difficulty: t.enum(PuzzleDifficulty),
});
export type PuzzleRecord = Infer<typeof bitePuzzleParser>;

/** How far the player has come with one puzzle. */
const playerPuzzle = t.object(
  { status: t.enum(PlayerPuzzleStatus) },
  {
    playTime: t.object(
      {},
      {
        startedAt: GoogleTimestampParser,
        finishedAt: GoogleTimestampParser,
        pausedAt: GoogleTimestampParser,
        totalPauseTime: GoogleDurationParser,
        totalPlayTime: GoogleDurationParser,
      },
    ),
    progress: t.string,
    totalScore: t.number,
  },
);
export type PlayerPuzzle = Infer<typeof playerPuzzle>;

const leaderboard = t.object({
  globalPercentile: t.number,
  entries: t.array(
    t.object({ playerId: t.string, rank: t.number, value: t.number }, { completedAt: GoogleTimestampParser }),
  ),
});
export type PuzzleLeaderboard = Infer<typeof leaderboard>;

/**
 * For puzzleStats and puzzleStreaks only the values get a parser; no list of keys is kept here.
 */
const playerStats = t.object(
  {
    totalPuzzlesCompleted: t.number,
    totalXp: t.number,
    puzzleStats: t.map(t.number),
    puzzleStreaks: t.map(
      t.object({
        lastUpdate: GoogleTimestampParser,
        current: t.number,
        longest: t.number,
        freezesAvailable: t.number,
        daysUntilNextFreeze: t.number,
      }),
    ),
  },
  { lastPlayedAt: GoogleTimestampParser },
);
export type PlayerStats = Infer<typeof playerStats>;

/** The puzzles are tested one by one, so that a type which this app doesn't know costs only itself. */
export const getPuzzlesResponseParser = t.object({
  puzzles: t.array(t.anyObject),
  playerPuzzles: t.map(playerPuzzle),
});
/**
 * The puzzle is left as an unspecific object, as in the list, so its fields have to be checked
 * before they are read.
 */
export const addPuzzleResponseParser = t.object({ puzzle: t.anyObject });
export const playerPuzzleResponseParser = t.object({ playerPuzzle });
export const submitSolutionResponseParser = t.object({ correct: t.boolean });
export const getFriendsLeaderboardResponseParser = t.object({ leaderboard });
export const getPlayerStatsResponseParser = t.object({ stats: playerStats });
