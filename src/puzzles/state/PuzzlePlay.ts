import { makeObservable, observableRef, runInAction } from 'mobx';
import { Icons } from '#/base/icons';
import { WARN_INTERNAL } from '#/base/logging';
import { Turns } from '#/base/Turns';
import { keepTrying } from '#/data/askAgain';
import { __todo } from '#/i18n/translate';
import { GrpcError, GrpcStatus } from '#/net/GrpcError';
import { showErrorToast, showFeedbackToast } from '#/overlays/showToast';
import { signInState, type Tolva, tolvaSingleton } from '#/state';
import type { BitePuzzle } from './BitePuzzle';

/** What the player did last, until the server has learnt of it. "leave" is a pause that nobody is there to see. */
interface Decision {
  readonly kind: 'start' | 'pause' | 'leave' | 'solve';
  /** Tells the server; gives what to tell the player. */
  readonly send: () => Promise<string | undefined>;
}

/** With these the server refuses for good: the same call would be refused again. */
const FINAL_REFUSALS: readonly GrpcStatus[] = [
  GrpcStatus.INVALID_ARGUMENT,
  GrpcStatus.NOT_FOUND,
  GrpcStatus.FAILED_PRECONDITION,
  GrpcStatus.PERMISSION_DENIED,
];

/**
 * One player at one puzzle. The screen follows what they do at once. The server hears of it call by call, in the same
 * order, and is told again what it missed, unless the player has decided otherwise by then.
 */
export class PuzzlePlay {
  private decision?: Decision = undefined;
  /** Which try at the game this is. The next begins when the server has refused a solution. */
  round = 1;
  /** The server has said that the solution is right; its record of the puzzle follows. */
  private isAccepted = false;
  private readonly calls = new Turns();

  constructor(
    private readonly tolva: Tolva,
    private readonly puzzle: BitePuzzle,
  ) {
    makeObservable<this, 'decision'>(this, { decision: observableRef, round: observableRef });
  }

  get isPaused(): boolean {
    if (this.isSolved) return false;
    return this.decision ? this.decision.kind !== 'start' : this.puzzle.isPaused;
  }

  get isSolved(): boolean {
    return this.decision?.kind === 'solve' || this.puzzle.isCompleted || this.isAccepted;
  }

  /** Starts or resumes. */
  start(): void {
    if (this.isSolved || this.decision?.kind === 'start') return;
    this.decide('start', async () => {
      await this.puzzle.startPuzzle();
      return __todo('Timer Started');
    });
  }

  /** A pause that fails is off: the clock runs on. */
  pause(): void {
    if (this.isRunning) this.decide('pause', this.sendPause);
  }

  /** Pauses what was running, however long it takes to reach the server. */
  leave(): void {
    if (this.isRunning || this.decision?.kind === 'pause') this.decide('leave', this.sendPause);
  }

  /** The win counts from now on, whenever the server hears of it. */
  solve(solution: string): void {
    if (this.isSolved) return;
    this.decide('solve', async () => {
      if (!this.puzzle.isStarted && !this.puzzle.isPaused) await this.puzzle.startPuzzle();
      this.isAccepted = (await this.puzzle.submitSolution(solution)).correct;
      if (this.isAccepted) return __todo('Game Completed');
      this.refuse();
      return undefined;
    });
  }

  private refuse(): void {
    runInAction(() => {
      this.decision = undefined;
      this.round += 1;
    });
    // Until that is played; the player may have gone, too.
    this.leave();
    // No topic: the start of the next round doesn't take its place.
    showErrorToast(this.tolva, { title: __todo('Your solution was not accepted') });
  }

  private get isRunning(): boolean {
    if (this.isSolved) return false;
    return this.decision ? this.decision.kind === 'start' : this.puzzle.isStarted;
  }

  private readonly sendPause = async () => {
    await this.puzzle.pausePuzzle();
    // Nothing was paused when the start had never arrived.
    return this.puzzle.isPaused ? __todo('Game Paused') : undefined;
  };

  private decide(kind: Decision['kind'], send: Decision['send']): void {
    const decision: Decision = { kind, send };
    const isCurrent = this.tolva.get(signInState).hold();
    const isWanted = () => isCurrent() && this.decision === decision;
    let hasFailed = false;
    const tell = async () => {
      if (!isWanted()) return true;
      try {
        const title = await send();
        if (!isWanted()) return true;
        if (title) showFeedbackToast(this.tolva, { icon: Icons.CheckCircle, title, topic: 'puzzle' });
        runInAction(() => (this.decision = undefined));
        return true;
      } catch (error) {
        WARN_INTERNAL('PuzzlePlay', { kind, error });
        if (!isWanted()) return true;
        const isRefused = error instanceof GrpcError && FINAL_REFUSALS.includes(error.code);
        if (isRefused || kind === 'pause') {
          runInAction(() => (this.decision = undefined));
          // The server may have paused all the same, or never have started.
          if (kind === 'pause') this.start();
          if (kind === 'solve') this.refuse();
          return true;
        }
        if (kind === 'solve' && !hasFailed) {
          showErrorToast(this.tolva, {
            title: __todo('Your result is not saved yet'),
            topic: 'puzzle',
            message: __todo('It will be sent again by itself.'),
          });
        }
        hasFailed = true;
        return false;
      }
    };
    runInAction(() => (this.decision = decision));
    // The server's clock runs until it hears of the win: a long pause would spoil the player's time.
    const isUrgent = kind === 'solve';
    void keepTrying(this.tolva, isWanted, () => this.calls.take(tell), isUrgent);
  }
}

/** By puzzle id: what has not reached the server goes on when a screen is closed and opened again. */
const [puzzlePlaysState] = tolvaSingleton({
  debugName: 'puzzlePlays',
  create: (tolva) => {
    const plays = new Map<string, PuzzlePlay>();
    tolva.get(signInState).onEnd(() => plays.clear());
    return plays;
  },
});

export function getPuzzlePlay(tolva: Tolva, puzzle: BitePuzzle): PuzzlePlay {
  const plays = tolva.getUntracked(puzzlePlaysState);
  const play = plays.get(puzzle.id) ?? new PuzzlePlay(tolva, puzzle);
  plays.set(puzzle.id, play);
  return play;
}
