import { type SignIn, signInState, tolvaSingleton } from '#/state';

/** What the user decides about one player reaches the server in the order in which they decided it. */
export class PlayerTurns {
  /** The end of the latest turn about each player, by account id. */
  private readonly lastTurns = new Map<string, Promise<unknown>>();

  constructor(private readonly signIn: SignIn) {
    signIn.onEnd(() => this.lastTurns.clear());
  }

  /** Rejects without acting when the user has signed out by then. */
  take<T>(orvelPlayerId: string, act: () => Promise<T>): Promise<T> {
    const isCurrent = this.signIn.hold();
    const previous = this.lastTurns.get(orvelPlayerId);
    const run = () => (isCurrent() ? act() : Promise.reject(new Error('Signed out')));
    const turn = previous ? previous.then(run) : run();
    const end = turn
      .catch(() => {})
      .then(() => {
        if (this.lastTurns.get(orvelPlayerId) === end) this.lastTurns.delete(orvelPlayerId);
      });
    this.lastTurns.set(orvelPlayerId, end);
    return turn;
  }
}

export const [playerTurnsState] = tolvaSingleton({
  debugName: 'playerTurns',
  create: (tolva) => new PlayerTurns(tolva.get(signInState)),
});
