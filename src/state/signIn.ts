import { transaction } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { errorHandler } from '#/base/errorHandler';
import { SimpleEvent } from '#/base/SimpleEvent';
import { tolvaSingleton } from './singletons';
import type { Tolva } from './Tolva';

/**
 * The current sign-in: what belongs to its user ends with it. State declared `userBound` is reset, objects clear
 * themselves through `onEnd`, and whoever waits for an answer holds the sign-in to learn whether it still counts.
 */
export class SignIn {
  private count = 0;
  private readonly ended = new SimpleEvent();

  constructor(private readonly tolva: Tolva) {}

  /** Take it before an `await`: the returned function tells whether the same sign-in still holds. */
  hold(): () => boolean {
    const held = this.count;
    return () => held === this.count;
  }

  /** Registers what clears one user's data. A failure of one never keeps the others from clearing theirs. */
  onEnd(clear: () => void): Disposer {
    return this.ended.subscribe(() => {
      try {
        clear();
      } catch (error) {
        errorHandler(error, 'SignIn.end');
      }
    });
  }

  /** Called at sign-out, and before another user takes over. */
  end(): void {
    this.count += 1;
    transaction(() => {
      this.ended.trigger();
      this.tolva.resetUserBound();
    });
  }
}

export const [signInState, useSignIn] = tolvaSingleton({
  debugName: 'signIn',
  create: (tolva) => new SignIn(tolva),
});
