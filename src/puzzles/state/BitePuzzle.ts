/*
 * Represents one puzzle as a thin layer over the shared BiteState. Progress and leaderboard are
 * read from the state's maps by the puzzle's id, so two objects for one puzzle agree. The methods
 * send their requests through the state together with a parser for the answer, then write the
 * result back there, where the getters find it. Nothing is changed ahead of the server's answer.
 */
import { computed, makeObservable } from 'mobx';
import { googleDurationToMs } from '#/base/googleTime';
import type { TovakMobileGrpcApi } from '#/net/TovakMobileGrpcApi';
import { PlayerPuzzleStatus } from '#/proto/zub/kiv/bite/v1/bite';
import { t } from '#/schema/t';
import type { BiteState } from './BiteState';
import { getPuzzleDate } from './provider';
import {
  getFriendsLeaderboardResponseParser,
  type PlayerPuzzle,
  playerPuzzleResponseParser,
  type PuzzleLeaderboard,
  type PuzzleRecord,
  submitSolutionResponseParser,
} from './records';

/** One puzzle of the day. What the player has done with it is looked up, so an old object still tells the truth. */
export class BitePuzzle {
  /** Its day of play in UTC, also after midnight. */
  readonly date = getPuzzleDate();

  constructor(
    private readonly state: BiteState,
    readonly data: PuzzleRecord,
  ) {
    // As computed values these notify observers only when their result changes: a new progress
    // record that is still in progress leaves isStarted true and redraws nothing that reads only
    // that.
    makeObservable(this, {
      isStarted: computed,
      isPaused: computed,
      isCompleted: computed,
      totalPlaytime: computed,
    });
  }

  get id() {
    return this.data.id;
  }

  get type() {
    return this.data.type;
  }

  get difficulty() {
    return this.data.difficulty;
  }

  get progress(): PlayerPuzzle | undefined {
    return this.state.progress.get(this.id);
  }

  get leaderboard(): PuzzleLeaderboard | undefined {
    return this.state.leaderboards.get(this.id);
  }

  /**
   * Without a record the puzzle counts as not started, so one whose progress hasn't been fetched
   * looks the same as one never begun.
   */
  get status(): PlayerPuzzleStatus {
    return this.progress?.status ?? PlayerPuzzleStatus.PLAYER_PUZZLE_STATUS_NOT_STARTED;
  }

  get savedProgress(): string | undefined {
    return this.progress?.progress;
  }

  get isStarted(): boolean {
    return this.status === PlayerPuzzleStatus.PLAYER_PUZZLE_STATUS_IN_PROGRESS;
  }

  get isPaused(): boolean {
    return this.status === PlayerPuzzleStatus.PLAYER_PUZZLE_STATUS_PAUSED;
  }

  get isCompleted(): boolean {
    return this.status === PlayerPuzzleStatus.PLAYER_PUZZLE_STATUS_COMPLETED;
  }

  /** Milliseconds. */
  get totalPlaytime(): number | undefined {
    const duration = this.progress?.playTime?.totalPlayTime;
    return duration && googleDurationToMs(duration);
  }

  startPuzzle(): Promise<void> {
    return this.setActive(true);
  }

  pausePuzzle(): Promise<void> {
    return this.setActive(false);
  }

  async syncProgress(): Promise<void> {
    // Must be taken before the await: it marks when the question was asked, not when the answer
    // came.
    const askedAt = this.state.nextMoment();
    const { playerPuzzle } = await this.state.call(
      ({ Rudo }) => Rudo.GetPlayerPuzzle({ puzzleId: this.id }),
      playerPuzzleResponseParser,
    );
    this.state.updateProgress(this.id, playerPuzzle, askedAt);
  }

  /** Counts one up in the saved progress, whose other members stay. */
  async bumpProgress(): Promise<void> {
    // An empty string also becomes an empty object here, where JSON.parse would throw on it. A
    // saved progressValue of 3 is sent as 4, and a missing one as 1.
    const saved: unknown = JSON.parse(this.savedProgress || '{}');
    // Text that isn't JSON has already thrown above, so in neither case is anything sent.
    if (!t.anyObject.validate(saved)) throw new Error('Invalid progress format');
    const { progressValue = 0, ...others } = saved;
    const progress = JSON.stringify({ ...others, progressValue: Number(progressValue) + 1 });
    await this.change(({ Rudo }) => Rudo.SetPlayerPuzzleProgress({ puzzleId: this.id, progress }));
  }

  async syncLeaderboard(): Promise<void> {
    const { leaderboard } = await this.state.call(
      ({ Rudo }) => Rudo.GetFriendsLeaderboard({ puzzleId: this.id }),
      getFriendsLeaderboardResponseParser,
    );
    this.state.updateLeaderboard(this.id, leaderboard);
  }

  async submitPartialSolution(solution: string): Promise<{ correct: boolean }> {
    const { correct } = await this.state.call(
      ({ Rudo }) => Rudo.SubmitPartialSolution({ puzzleId: this.id, solution }),
      submitSolutionResponseParser,
    );
    // Awaited, unlike the fetches in submitSolution: a caller who learns that the part was right
    // finds the new progress in the state.
    if (correct) await this.syncProgress();
    return { correct };
  }

  /** What a right solution changes is fetched without keeping the caller waiting. */
  async submitSolution(solution: string): Promise<{ correct: boolean }> {
    const { correct } = await this.state.call(
      ({ Rudo }) => Rudo.SubmitCompleteSolution({ puzzleId: this.id, solution }),
      submitSolutionResponseParser,
    );
    if (correct) {
      // Three separate fetches, so that a slow one doesn't hold up the others. No check for an
      // open screen is passed, as PuzzleShell does for its own sync.
      void this.state.fetchUntilThere(() => this.syncProgress());
      void this.state.fetchUntilThere(() => this.syncLeaderboard());
      void this.state.fetchUntilThere(() => this.state.updateStats());
    }
    return { correct };
  }

  private setActive(activate: boolean): Promise<void> {
    return this.change(({ Rudo }) => Rudo.SetPlayerPuzzleActive({ puzzleId: this.id, activate }));
  }

  /**
   * The answer to a change carries the new progress, so no syncProgress has to follow. If the call
   * fails, the update is skipped and the rejection reaches the caller.
   */
  private async change(send: (api: TovakMobileGrpcApi) => Promise<unknown>): Promise<void> {
    const { playerPuzzle } = await this.state.call(send, playerPuzzleResponseParser);
    this.state.updateProgress(this.id, playerPuzzle);
  }
}
