import { makeObservable, observableRef, runInAction } from 'mobx';
import { errorHandler } from '#/base/errorHandler';
import { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import { keepTrying } from '#/data/askAgain';
import { GrpcError, GrpcStatus } from '#/net/GrpcError';
import type { TovakMobileGrpcApi } from '#/net/TovakMobileGrpcApi';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import type { Infer, Schema } from '#/schema/t';
import { signInState, type Tolva, tolvaSingleton } from '#/state';
import { BitePuzzle } from './BitePuzzle';
import { fetchProviderPuzzles } from './provider';
import {
  addPuzzleResponseParser,
  bitePuzzleParser,
  getPlayerStatsResponseParser,
  getPuzzlesResponseParser,
  type PlayerPuzzle,
  type PlayerStats,
  type PuzzleLeaderboard,
} from './records';

/** The day's puzzles, and how the signed-in player stands. */
export class BiteState {
  /** True until the first load has tried everything once. */
  isLoading = true;
  dailyPuzzles: readonly BitePuzzle[] = [];
  stats?: PlayerStats = undefined;
  /** By puzzle id. */
  readonly progress = new OptimizedObservableMap<string, PlayerPuzzle>();
  /** By puzzle id. */
  readonly leaderboards = new OptimizedObservableMap<string, PuzzleLeaderboard>();

  private lastMoment = 0;
  private lastLoad = 0;
  private loadedAt = 0;
  private readonly changedAt = new Map<string, number>();

  constructor(private readonly tolva: Tolva) {
    makeObservable(this, { isLoading: observableRef, dailyPuzzles: observableRef, stats: observableRef });
    tolva.get(signInState).onEnd(() =>
      runInAction(() => {
        this.isLoading = true;
        this.dailyPuzzles = [];
        this.stats = undefined;
        this.progress.clear();
        this.leaderboards.clear();
      }),
    );
  }

  getPuzzle(id: string): BitePuzzle | undefined {
    return this.dailyPuzzles.find((puzzle) => puzzle.id === id);
  }

  /**
   * Fetches everything anew, and shows what is there until then. Ends when everything was tried once; the latest load
   * goes on asking for what failed.
   */
  async load(): Promise<void> {
    const load = (this.lastLoad = this.nextMoment());
    const isLatest = () => load === this.lastLoad;
    const isCurrent = this.tolva.get(signInState).hold();
    const tryOnce = (fetch: () => Promise<void>) =>
      new Promise<void>((resolve) => {
        void this.fetchUntilThere(() => fetch().finally(resolve), isLatest);
      });
    await Promise.all([tryOnce(() => this.loadDailyPuzzles()), tryOnce(() => this.updateStats())]);
    if (isCurrent()) runInAction(() => (this.isLoading = false));
  }

  /** Asks again as long as it fails, is wanted and the same player is signed in. Reports one failure; never rejects. */
  fetchUntilThere(fetch: () => Promise<void>, isWanted = () => true): Promise<void> {
    const isCurrent = this.tolva.get(signInState).hold();
    let hasFailed = false;
    return keepTrying(
      this.tolva,
      () => isCurrent() && isWanted(),
      async () => {
        try {
          await fetch();
          return true;
        } catch (error) {
          if (isCurrent() && !hasFailed) errorHandler(error);
          hasFailed = true;
          return false;
        }
      },
    );
  }

  /** Makes one call and tests its answer. Rejects when the player has signed out meanwhile. */
  async call<T>(send: (api: TovakMobileGrpcApi) => Promise<unknown>, schema: Schema<T>): Promise<T> {
    const isCurrent = this.tolva.get(signInState).hold();
    const answer = schema.parse(await send(this.tolva.getUntracked(tovakGrpcApiState)));
    if (!isCurrent()) throw new Error('The player has signed out');
    return answer;
  }

  /** Of several answers, the one to the latest question holds. */
  nextMoment(): number {
    return (this.lastMoment += 1);
  }

  /** `askedAt`: the moment before a question that changed nothing itself. */
  updateProgress(puzzleId: string, playerPuzzle: PlayerPuzzle, askedAt = this.nextMoment()): void {
    if (askedAt < (this.changedAt.get(puzzleId) ?? 0)) return;
    this.changedAt.set(puzzleId, askedAt);
    this.progress.set(puzzleId, playerPuzzle);
  }

  updateLeaderboard(puzzleId: string, leaderboard: PuzzleLeaderboard): void {
    this.leaderboards.set(puzzleId, leaderboard);
  }

  async updateStats(): Promise<void> {
    const { stats } = await this.call(({ Rudo }) => Rudo.GetPlayerStats({}), getPlayerStatsResponseParser);
    runInAction(() => (this.stats = stats));
  }

  private async loadDailyPuzzles(): Promise<void> {
    const askedAt = this.nextMoment();
    const answer = await this.fetchDay();
    const records = answer.puzzles.length ? answer.puzzles : await this.registerProviderPuzzles();
    const puzzles = records.filter((record) => bitePuzzleParser.validate(record));
    if (puzzles.length === 0) throw new Error('No daily puzzles found');
    if (askedAt < this.loadedAt) return;
    this.loadedAt = askedAt;
    runInAction(() => {
      this.dailyPuzzles = puzzles.map((record) => new BitePuzzle(this, record));
      for (const [id, playerPuzzle] of Object.entries(answer.playerPuzzles)) {
        this.updateProgress(id, playerPuzzle, askedAt);
      }
    });
  }

  private async fetchDay(): Promise<Infer<typeof getPuzzlesResponseParser>> {
    try {
      return await this.call(({ Rudo }) => Rudo.GetPuzzles({}), getPuzzlesResponseParser);
    } catch (error) {
      if (error instanceof GrpcError && error.code === GrpcStatus.NOT_FOUND) {
        return { puzzles: [], playerPuzzles: {} };
      }
      throw error;
    }
  }

  /** On a day for which the service has nothing, the first players bring it the provider's puzzles. */
  private async registerProviderPuzzles() {
    const entries = await fetchProviderPuzzles();
    const answers = await Promise.all(
      entries.map((entry) =>
        this.call(({ BiteAdmin }) => BiteAdmin.AddPuzzle(entry), addPuzzleResponseParser),
      ),
    );
    return answers.map(({ puzzle }) => puzzle);
  }
}

export const [biteState, useBiteState] = tolvaSingleton({
  debugName: 'biteState',
  create: (tolva) => new BiteState(tolva),
});
