/*
 * Keeps a set of subscribers and calls them in the order of subscription, passing each the same
 * argument.
 */
import type { Disposer } from './Disposers';

export class SimpleEvent<T = void> {
  private readonly subscribers = new Set<{ call(argument: T): void }>();

  subscribe(callback: (argument: T) => void): Disposer {
    // The wrapper makes each subscription distinct: one callback subscribed twice is called twice,
    // and each disposer ends its own subscription only.
    const subscriber = { call: callback };
    this.subscribers.add(subscriber);
    return () => {
      this.subscribers.delete(subscriber);
    };
  }

  listenOnce(callback: (argument: T) => void): Disposer {
    const unsubscribe = this.subscribe((argument) => {
      // Ends before the call, so a callback that triggers the event again isn't called a second
      // time.
      unsubscribe();
      callback(argument);
    });
    return unsubscribe;
  }

  /** Calls everyone who was subscribed when it began and still is when their turn comes. */
  trigger(argument: T): void {
    if (this.subscribers.size === 0) return;
    for (const subscriber of [...this.subscribers]) {
      if (this.subscribers.has(subscriber)) subscriber.call(argument);
    }
  }
}
