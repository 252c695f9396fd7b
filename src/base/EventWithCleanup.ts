/*
 * Passes each value to the subscribers and keeps the functions they return until triggerCleanup
 * runs them, in the order in which they were returned.
 */
import type { Disposer } from './Disposers';
import { SimpleEvent } from './SimpleEvent';

type Cleanup<Reason> = (reason?: Reason) => void;

/** An event whose subscribers may leave something to undo, for instance at the next disconnection. */
export class EventWithCleanup<T, Reason = never> {
  private readonly event = new SimpleEvent<T>();
  private cleanups: Cleanup<Reason>[] = [];

  subscribe(subscriber: (value: T) => Cleanup<Reason> | void): Disposer {
    return this.event.subscribe((value) => {
      const cleanup = subscriber(value);
      // Unsubscribing doesn't take this back, and two triggers in a row leave two cleanups.
      if (cleanup) this.cleanups.push(cleanup);
    });
  }

  trigger(value: T): void {
    this.event.trigger(value);
  }

  triggerCleanup(reason?: Reason): void {
    // Swapped out first, so that a cleanup which triggers the event again stores its new cleanups
    // for the next round.
    const cleanups = this.cleanups;
    this.cleanups = [];
    for (const cleanup of cleanups) cleanup(reason);
  }
}
