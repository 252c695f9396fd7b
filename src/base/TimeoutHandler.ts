/*
 * Keeps the pending timers under their names; an entry goes when its timer fires, is replaced or
 * is cancelled.
 */
import './buildFlags';

/** Named timers of one owner: at most one pending for each name, none once the owner has ended. */
export class TimeoutHandler {
  private readonly timers = new Map<string, ReturnType<typeof setTimeout>>();
  private isDestroyed = false;

  timeout(name: string, callback: () => void, ms: number): void {
    if (this.isDestroyed) {
      if (__TEST__) {
        console.error(`TimeoutHandler tried to schedule the timeout '${name}' '${ms}ms' when destroyed`);
      }
      return;
    }
    // Asking again starts the wait afresh: 'a' set for 100 ms and again after 60 ms fires once, at
    // 160 ms, with the second callback.
    this.disposeTimeout(name);
    const timer = setTimeout(() => {
      // Removed before the call, so the callback can schedule the same name again and keep that
      // entry.
      this.timers.delete(name);
      callback();
    }, ms);
    this.timers.set(name, timer);
  }

  disposeTimeout(name: string): void {
    // An unknown name gives undefined, which clearTimeout ignores.
    clearTimeout(this.timers.get(name));
    this.timers.delete(name);
  }

  hasTimeout(name: string): boolean {
    return this.timers.has(name);
  }

  disposeAllTimeouts(): void {
    for (const name of [...this.timers.keys()]) this.disposeTimeout(name);
  }

  destroy(): void {
    this.isDestroyed = true;
    this.disposeAllTimeouts();
  }
}
