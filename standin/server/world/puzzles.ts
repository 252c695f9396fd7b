import { GrpcStatus } from '#/net/GrpcError';
import { PlayerPuzzleStatus, PuzzleDifficulty } from '#/proto/zub/kiv/bite/v1/bite';
import { getPuzzleInfo, PROVIDER_PREFIX, PuzzleType } from '#/puzzles/state/puzzleTypes';
import { Listeners } from './listeners';
import { Refusal } from './refusal';
import type { SocialGraph } from './social';

const DAY_MS = 24 * 3_600_000;
const XP_PER_PUZZLE = 50;
const MAX_FREEZES = 2;
/** A freeze is earned by so many days in a row. */
const DAYS_PER_FREEZE = 7;

export interface Puzzle {
  id: string;
  type: PuzzleType;
  difficulty: PuzzleDifficulty;
}
/** One player at one puzzle; times in milliseconds since the epoch. */
export interface Attempt {
  status: PlayerPuzzleStatus;
  startedAt?: number;
  /** Since when the clock has been running; nothing while it stands. */
  runningSince?: number;
  pausedAt?: number;
  finishedAt?: number;
  /** Milliseconds played before the clock last started. */
  playedMs: number;
  progress?: string;
}
export interface Streak {
  lastUpdate: number;
  current: number;
  longest: number;
  freezes: number;
}
export interface Score {
  id: string;
  playerId: string;
  puzzle: Puzzle;
  playedMs: number;
  finishedAt: number;
}

const { PLAYER_PUZZLE_STATUS_COMPLETED: COMPLETED, PLAYER_PUZZLE_STATUS_IN_PROGRESS: IN_PROGRESS } =
  PlayerPuzzleStatus;

/** What counts as solved. The pages of the provider judge for themselves. */
const solutions: Partial<Record<PuzzleType, { complete: RegExp; partial?: RegExp }>> = {
  [PuzzleType.ColorMixJam]: { complete: /^\d+$/ },
  [PuzzleType.LineConnect]: { complete: /^\{"path":\[.+\]\}$/, partial: /^\{"word":"WALLS"\}$/ },
};

export const utcDay = (ms = Date.now()): string => new Date(ms).toISOString().slice(0, 10);

/** The day's puzzles and how far everybody has come with them. The clock here is the one that counts. */
export class PuzzleBoard {
  /** What each day offers. Without any, players bring the puzzles of the outside provider. */
  types: readonly [PuzzleType, PuzzleDifficulty][] = [
    [PuzzleType.ColorMixJam, PuzzleDifficulty.PUZZLE_DIFFICULTY_EASY],
    [PuzzleType.POCPowerGrid, PuzzleDifficulty.PUZZLE_DIFFICULTY_MEDIUM],
    [PuzzleType.LineConnect, PuzzleDifficulty.PUZZLE_DIFFICULTY_HARD],
  ];
  private readonly added = new Map<string, Puzzle & { date: string }>();
  /** What was a day's puzzle when somebody asked for it: who is at it over midnight can still solve it. */
  private readonly offered = new Map<string, Puzzle>();
  private readonly attempts = new Map<string, Map<string, Attempt>>();
  private readonly streaks = new Map<string, Map<PuzzleType, Streak>>();
  private readonly scores: Score[] = [];
  private readonly listeners = new Listeners<Score>();

  constructor(private readonly social: SocialGraph) {}

  today(): Puzzle[] {
    const date = utcDay();
    const own = this.types.map(([type, difficulty]) => ({ id: `${date}-${type}`, type, difficulty }));
    return [...own, ...[...this.added.values()].filter((puzzle) => puzzle.date === date)];
  }

  /** The same puzzle added by several players is one puzzle. */
  add(id: string, type: string, date: string): Puzzle {
    if (!Object.values<string>(PuzzleType).includes(type) || !/^\d{4}-\d\d-\d\d$/.test(date)) {
      throw new Refusal(GrpcStatus.INVALID_ARGUMENT, `INVALID_PUZZLE: ${type} on ${date}`);
    }
    const difficulty = PuzzleDifficulty.PUZZLE_DIFFICULTY_EASY;
    const puzzle = this.added.get(id) ?? { id, type: type as PuzzleType, difficulty, date };
    this.added.set(id, puzzle);
    return puzzle;
  }

  attempt(playerId: string, puzzleId: string): Attempt {
    const puzzle = this.puzzle(puzzleId);
    const attempts = this.attempts.get(playerId) ?? new Map<string, Attempt>();
    this.attempts.set(playerId, attempts);
    const attempt = attempts.get(puzzle.id) ?? {
      status: PlayerPuzzleStatus.PLAYER_PUZZLE_STATUS_NOT_STARTED,
      playedMs: 0,
    };
    attempts.set(puzzle.id, attempt);
    return attempt;
  }

  setActive(playerId: string, puzzleId: string, isActive: boolean): Attempt {
    const attempt = this.attempt(playerId, puzzleId);
    const now = Date.now();
    if (attempt.status === COMPLETED) return attempt;
    if (isActive) {
      attempt.status = IN_PROGRESS;
      attempt.startedAt ??= now;
      attempt.runningSince ??= now;
      attempt.pausedAt = undefined;
    } else if (attempt.status === IN_PROGRESS) {
      attempt.status = PlayerPuzzleStatus.PLAYER_PUZZLE_STATUS_PAUSED;
      attempt.pausedAt = now;
      stopClock(attempt, now);
    }
    return attempt;
  }

  /** Whether the solution is right; a complete one ends the attempt. */
  submit(playerId: string, puzzleId: string, solution: string, kind: 'partial' | 'complete'): boolean {
    const puzzle = this.puzzle(puzzleId);
    const attempt = this.attempt(playerId, puzzleId);
    if (attempt.startedAt === undefined) {
      throw new Refusal(GrpcStatus.FAILED_PRECONDITION, `PUZZLE_NOT_STARTED: ${puzzleId}`);
    }
    const isCorrect = puzzle.type.startsWith(PROVIDER_PREFIX)
      ? solution !== ''
      : solutions[puzzle.type]?.[kind]?.test(solution) === true;
    if (isCorrect && kind === 'complete' && attempt.status !== COMPLETED) this.finish(playerId, puzzle);
    return isCorrect;
  }

  /** A player solves a puzzle of today in the given time, unless they have already. */
  solve(playerId: string, type: PuzzleType, playedMs: number, finishedAt = Date.now()): void {
    const puzzle = this.today().find((candidate) => candidate.type === type);
    if (!puzzle) return;
    const attempt = this.attempt(playerId, puzzle.id);
    if (attempt.status === COMPLETED) return;
    Object.assign(attempt, { startedAt: finishedAt - playedMs, runningSince: undefined, playedMs });
    this.finish(playerId, puzzle, finishedAt);
  }

  /** The player and those of their friends who have solved it, the fastest first. */
  leaderboard(playerId: string, puzzleId: string) {
    const scores = this.scores.filter(({ puzzle }) => puzzle.id === this.puzzle(puzzleId).id);
    const rankIn = (list: Score[], score: Score) =>
      1 + list.filter(({ playedMs }) => playedMs < score.playedMs).length;
    const known = scores.filter((score) => this.mayHear(playerId, score));
    const own = scores.find((score) => score.playerId === playerId);
    return {
      globalPercentile: own ? Math.ceil((100 * rankIn(scores, own)) / scores.length) : 0,
      entries: known
        .sort((a, b) => a.playedMs - b.playedMs)
        .map((score) => ({ ...score, rank: rankIn(known, score) })),
    };
  }

  stats(playerId: string) {
    const streaks = this.streaks.get(playerId) ?? new Map<PuzzleType, Streak>();
    const own = this.scores.filter((score) => score.playerId === playerId);
    return {
      totalPuzzlesCompleted: own.length,
      totalXp: own.reduce((sum, { puzzle }) => sum + puzzle.difficulty * XP_PER_PUZZLE, 0),
      lastPlayedAt: own.at(-1)?.finishedAt,
      streaks: [...streaks].map(([type, streak]) => ({
        type,
        ...streak,
        daysUntilNextFreeze: DAYS_PER_FREEZE - (streak.current % DAYS_PER_FREEZE),
      })),
    };
  }

  setStreak(playerId: string, type: PuzzleType, streak: Streak): void {
    const streaks = this.streaks.get(playerId) ?? new Map<PuzzleType, Streak>();
    this.streaks.set(playerId, streaks.set(type, streak));
  }

  /** The latest results that the player may hear of, oldest first. */
  recentScores(playerId: string, limit: number): Score[] {
    return this.scores.filter((score) => this.mayHear(playerId, score)).slice(-limit);
  }

  onScore(playerId: string, listener: (score: Score) => void): () => void {
    return this.listeners.add(playerId, listener);
  }

  private mayHear(playerId: string, score: Score): boolean {
    return score.playerId === playerId || this.social.areFriends(playerId, score.playerId);
  }

  private puzzle(puzzleId: string): Puzzle {
    const puzzle =
      this.added.get(puzzleId) ??
      this.offered.get(puzzleId) ??
      this.today().find(({ id }) => id === puzzleId);
    if (!puzzle) throw new Refusal(GrpcStatus.NOT_FOUND, `PUZZLE_NOT_FOUND: ${puzzleId}`);
    this.offered.set(puzzleId, puzzle);
    return puzzle;
  }

  private finish(playerId: string, puzzle: Puzzle, finishedAt = Date.now()): void {
    const attempt = this.attempt(playerId, puzzle.id);
    stopClock(attempt, finishedAt);
    Object.assign(attempt, { status: COMPLETED, finishedAt, pausedAt: undefined });
    this.continueStreak(playerId, puzzle.type, finishedAt);
    const score = {
      id: `${playerId}-${puzzle.id}`,
      playerId,
      puzzle,
      playedMs: attempt.playedMs,
      finishedAt,
    };
    this.scores.push(score);
    for (const id of [playerId, ...this.social.list(playerId, 'friends').keys()])
      this.listeners.tell(id, score);
  }

  /** A missed day ends a streak, unless a freeze is left for it. */
  private continueStreak(playerId: string, type: PuzzleType, now: number): void {
    const known = this.streaks.get(playerId)?.get(type);
    const missedDays = known ? Math.floor(now / DAY_MS) - Math.floor(known.lastUpdate / DAY_MS) - 1 : 0;
    const holds = known !== undefined && missedDays <= known.freezes;
    const current = holds ? known.current + 1 : 1;
    const earned = current % DAYS_PER_FREEZE === 0 ? 1 : 0;
    const left = holds ? known.freezes - Math.max(missedDays, 0) : (known?.freezes ?? 0);
    this.setStreak(playerId, type, {
      lastUpdate: now,
      current,
      longest: Math.max(current, known?.longest ?? 0),
      freezes: Math.min(left + earned, MAX_FREEZES),
    });
  }
}

function stopClock(attempt: Attempt, now: number): void {
  if (attempt.runningSince !== undefined) attempt.playedMs += now - attempt.runningSince;
  attempt.runningSince = undefined;
}

/** The name under which a result is told. */
export const puzzleName = ({ type }: Puzzle): string => getPuzzleInfo(type).name;
