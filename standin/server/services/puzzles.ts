/*
 * Answers the puzzle calls by passing them to world.puzzles and reshaping what comes back for the
 * wire. Calls about one player take the player id from the caller, not from the request. Attempts
 * go out through toPlayerPuzzle, so they look alike in each answer. The admin service adds to the
 * same puzzles that the player calls read.
 */
import {
  BiteAdminServiceDefinition,
  BiteServiceDefinition,
  type DeepPartial,
  type PlayerPuzzle,
} from '#/proto/zub/kiv/bite/v1/bite';
import { GrpcStatus } from '#/net/GrpcError';
import type { GrpcWebServices } from '../grpcWeb';
import type { Attempt } from '../world/puzzles';
import { Refusal } from '../world/refusal';
import type { World } from '../world/world';
import { timestamp } from './records';

/**
 * Compares with undefined so that 0 ms still becomes a timestamp.
 */
const maybeTimestamp = (ms: number | undefined) => (ms === undefined ? undefined : timestamp(ms));

/**
 * The total play time is a length, not a moment, yet travels as seconds and nanos: 65400 ms
 * becomes 65 s and 400000000 ns. It is left out until the attempt is finished.
 */
function toPlayerPuzzle(attempt: Attempt): DeepPartial<PlayerPuzzle> {
  const { status, startedAt, pausedAt, finishedAt, playedMs, progress } = attempt;
  return {
    status,
    progress,
    playTime: {
      startedAt: maybeTimestamp(startedAt),
      pausedAt: maybeTimestamp(pausedAt),
      finishedAt: maybeTimestamp(finishedAt),
      totalPlayTime: finishedAt === undefined ? undefined : timestamp(playedMs),
    },
  };
}

export function servePuzzles(services: GrpcWebServices, { puzzles }: World): void {
  services.add(BiteServiceDefinition, {
    getPuzzles(_, { playerId }) {
      const today = puzzles.today();
      // A day without puzzles is a refusal, not an empty list.
      if (today.length === 0) throw new Refusal(GrpcStatus.NOT_FOUND, 'NO_PUZZLES_TODAY');
      return {
        puzzles: today,
        playerPuzzles: Object.fromEntries(
          today.map(({ id }) => [id, toPlayerPuzzle(puzzles.attempt(playerId, id))]),
        ),
      };
    },
    getPlayerStats(_, { playerId }) {
      const { streaks, lastPlayedAt, ...totals } = puzzles.stats(playerId);
      // Builds pairs keyed by type, so of two streaks with one type the later would win. Only
      // freezes and lastUpdate change shape; further fields pass through the spread.
      const puzzleStreaks = streaks.map(({ type, lastUpdate, freezes, ...streak }) => [
        type,
        { ...streak, freezesAvailable: freezes, lastUpdate: timestamp(lastUpdate) },
      ]);
      return {
        stats: {
          ...totals,
          lastPlayedAt: maybeTimestamp(lastPlayedAt),
          puzzleStreaks: Object.fromEntries(puzzleStreaks) as object,
        },
      };
    },
    getPlayerPuzzle: ({ puzzleId }, { playerId }) => ({
      playerPuzzle: toPlayerPuzzle(puzzles.attempt(playerId, puzzleId)),
    }),
    setPlayerPuzzleActive: ({ puzzleId, activate }, { playerId }) => ({
      playerPuzzle: toPlayerPuzzle(puzzles.setActive(playerId, puzzleId, activate)),
    }),
    setPlayerPuzzleProgress({ puzzleId, progress }, { playerId }) {
      const attempt = puzzles.attempt(playerId, puzzleId);
      // Sets the progress on the attempt itself, so the answer below already carries it.
      attempt.progress = progress;
      return { playerPuzzle: toPlayerPuzzle(attempt) };
    },
    submitPartialSolution: ({ puzzleId, solution }, { playerId }) => ({
      correct: puzzles.submit(playerId, puzzleId, solution, 'partial'),
    }),
    submitCompleteSolution: ({ puzzleId, solution }, { playerId }) => ({
      correct: puzzles.submit(playerId, puzzleId, solution, 'complete'),
    }),
    getFriendsLeaderboard({ puzzleId }, { playerId }) {
      // An entry's value is plain milliseconds, unlike completedAt, which is split into seconds
      // and nanos.
      const { globalPercentile, entries } = puzzles.leaderboard(playerId, puzzleId);
      return {
        leaderboard: {
          globalPercentile,
          entries: entries.map((entry) => ({
            playerId: entry.playerId,
            rank: entry.rank,
            value: entry.playedMs,
            completedAt: timestamp(entry.finishedAt),
          })),
        },
      };
    },
  });

  services.add(BiteAdminServiceDefinition, {
    addPuzzle: ({ puzzleId, puzzleType, date }) => ({ puzzle: puzzles.add(puzzleId, puzzleType, date) }),
  });
}
