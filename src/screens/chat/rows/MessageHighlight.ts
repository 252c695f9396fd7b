import { action, makeObservable, observable } from 'mobx';

/** Which messages of a chat are lit up after a jump to them. */
export class MessageHighlight {
  /** Each message is told only of itself. */
  private readonly lit = observable.set<string>();

  constructor() {
    makeObservable(this, { lightUp: action, goOut: action });
  }

  isLit(messageId: string): boolean {
    return this.lit.has(messageId);
  }

  lightUp(messageId: string): void {
    this.lit.add(messageId);
  }

  goOut(messageId: string): void {
    this.lit.delete(messageId);
  }
}
