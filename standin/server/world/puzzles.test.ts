/*
 * Runs puzzles through a fresh World on a fake clock, so that time at play, the change of day and
 * streaks can be checked to the millisecond. Each test moves the clock or dates the last update
 * back, then submits or solves and looks at the outcome.
 */
import { PlayerPuzzleStatus, PuzzleDifficulty } from '#/proto/zub/kiv/bite/v1/bite';
import { PuzzleType } from '#/puzzles/state/puzzleTypes';
import { World } from './world';

/**
 * Months count from zero, so 4 is May and the date agrees with the 2030-05-05 in the puzzle ids.
 */
const NOON = Date.UTC(2030, 4, 5, 12);
const DAY_MS = 24 * 3_600_000;

beforeEach(() => jest.useFakeTimers({ now: NOON }));
afterEach(() => jest.useRealTimers());

test('only time at play counts, and friends hear of the result', () => {
  const { puzzles } = new World();
  const id = '2030-05-05-color-mix-jam';
  const heard: string[] = [];
  for (const playerId of ['juno', 'marlow', 'yuzu']) {
    puzzles.onScore(playerId, (score) => heard.push(`${playerId}: ${score.playerId} ${score.playedMs}`));
  }
  expect(() => puzzles.submit('juno', id, '3', 'complete')).toThrow('PUZZLE_NOT_STARTED');
  puzzles.setActive('juno', id, true);
  jest.advanceTimersByTime(10_000);
  puzzles.setActive('juno', id, false);
  jest.advanceTimersByTime(60_000);
  puzzles.setActive('juno', id, true);
  jest.advanceTimersByTime(2000);
  // A refused result returns false and leaves the puzzle open, so the next submission still
  // succeeds.
  expect(puzzles.submit('juno', id, 'fast', 'complete')).toBe(false);
  expect(puzzles.submit('juno', id, '12', 'complete')).toBe(true);
  expect(puzzles.submit('juno', id, '12', 'complete')).toBe(true);

  // 10 seconds and 2 seconds of play make 12000; the minute between them was inactive. The
  // repeated submission returned true but told nobody again, and yuzu heard nothing.
  expect(heard).toEqual(['juno: juno 12000', 'marlow: juno 12000']);
  expect(puzzles.setActive('juno', id, false).status).toBe(PlayerPuzzleStatus.PLAYER_PUZZLE_STATUS_COMPLETED);
  const { entries, globalPercentile } = puzzles.leaderboard('juno', id);
  expect(entries.map(({ playerId, rank }) => `${rank} ${playerId}`)).toEqual(['1 mochi', '2 juno', '3 bram']);
  expect(globalPercentile).toBe(50);
});

test('a puzzle that was begun before midnight can be solved after it', () => {
  const { puzzles } = new World();
  const id = '2030-05-05-line-connect';
  puzzles.setActive('juno', id, true);
  jest.advanceTimersByTime(DAY_MS);
  expect(puzzles.submit('juno', id, '{"path":["x1,y1"]}', 'complete')).toBe(true);
});

// The columns are the days since the last solve, the freezes held, the expected streak and the
// current streak before solving, which is 3 unless a row gives its own.
test.each([
  ['the next day continues it', 1, 0, { current: 4, freezes: 0 }],
  ['a freeze stands in for a missed day', 2, 1, { current: 4, freezes: 0 }],
  ['a missed day ends it', 2, 0, { current: 1, longest: 9 }],
  ['the seventh day earns a freeze', 1, 2, { current: 7, freezes: 2 }, 6],
])('a streak: %s', (_name, days, freezes, expected, current = 3) => {
  const { puzzles } = new World();
  // With 2 days this is noon on 3 May, so 4 May is the missed day.
  const lastUpdate = NOON - days * DAY_MS;
  puzzles.setStreak('yuzu', PuzzleType.ColorMixJam, { lastUpdate, current, longest: 9, freezes });
  puzzles.solve('yuzu', PuzzleType.ColorMixJam, 5000);
  // Fields left out of a row aren't compared, but the list must hold exactly one streak.
  expect(puzzles.stats('yuzu')).toMatchObject({
    totalPuzzlesCompleted: 1,
    totalXp: 50 * PuzzleDifficulty.PUZZLE_DIFFICULTY_EASY,
    streaks: [expected],
  });
});
