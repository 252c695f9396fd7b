import { Turns } from '#/base/Turns';
import { type SignIn, signInState, tolvaSingleton } from '#/state';

/** What the user decides about one player reaches the server in the order in which they decided it. */
export class PlayerTurns {
  /** By account id. */
  private readonly turns = new Map<string, Turns>();

  constructor(private readonly signIn: SignIn) {
    signIn.onEnd(() => this.turns.clear());
  }

  /** Rejects without acting when the user has signed out by then. */
  take<T>(orvelPlayerId: string, act: () => Promise<T>): Promise<T> {
    const isCurrent = this.signIn.hold();
    const turns = this.turns.get(orvelPlayerId) ?? new Turns();
    this.turns.set(orvelPlayerId, turns);
    return turns.take(() => (isCurrent() ? act() : Promise.reject(new Error('Signed out'))));
  }
}

export const [playerTurnsState] = tolvaSingleton({
  debugName: 'playerTurns',
  create: (tolva) => new PlayerTurns(tolva.get(signInState)),
});
