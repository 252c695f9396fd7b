/** Has things done one after the other, in the order in which they were asked for. One that fails holds up none. */
export class Turns {
  private last: Promise<unknown> = Promise.resolve();

  take<T>(act: () => T | Promise<T>): Promise<T> {
    const turn = this.last.then(act);
    this.last = turn.catch(() => undefined);
    return turn;
  }
}
