import { action, makeObservable, observable } from 'mobx';

/** The one message of a chat that is lit up after a jump to it. */
export class MessageHighlight {
  /** Each message is told only of itself. */
  private readonly lit = observable.set<string>();

  constructor() {
    makeObservable(this, { lightUp: action, clear: action });
  }

  isLit(messageId: string): boolean {
    return this.lit.has(messageId);
  }

  lightUp(messageId: string): void {
    this.lit.replace([messageId]);
  }

  /** A message whose light has faded in; another one may be lit by then. */
  clear(messageId: string): void {
    this.lit.delete(messageId);
  }
}
