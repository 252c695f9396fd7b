import { createAtom, onBecomeObserved, onBecomeUnobserved, untracked } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { SimpleEvent } from '#/base/SimpleEvent';

/** One piece of server data with its loading state. */
export interface FragmentProps<T> {
  readonly data?: T;
  /** A fetch is under way. */
  readonly loading?: boolean;
  /** No fetch has begun, or the data is to be fetched again. */
  readonly uninitialized?: boolean;
  /** Why the last fetches failed. */
  readonly error?: Error;
  /** When the props were last replaced, in milliseconds since the epoch. */
  readonly timestamp?: number;
}

/** Asking again would bring the same error. */
export class FinalError extends Error {}

/** The timestamp of data that counts as expired. */
const INVALIDATED = -1;

export const initialFragmentProps: FragmentProps<never> = { loading: false, uninitialized: true };

/** Gives the fields of props that are read anew each time. */
export abstract class ReadableFragment<T> implements FragmentProps<T> {
  constructor(readonly id: string) {}

  protected abstract read(): FragmentProps<T>;

  get data(): T | undefined {
    return this.read().data;
  }

  get loading(): boolean | undefined {
    return this.read().loading;
  }

  get uninitialized(): boolean | undefined {
    return this.read().uninitialized;
  }

  get error(): Error | undefined {
    return this.read().error;
  }

  get timestamp(): number | undefined {
    return this.read().timestamp;
  }

  toProps(): FragmentProps<T> {
    return { ...this.read() };
  }
}

/** Decides what a fragment holds in place of given props. */
type Settle<T> = (fragment: Fragment<T>, props: FragmentProps<T>) => FragmentProps<T>;

/** Holds its record by reference; every replacement notifies all readers, also with equal content. */
export class Fragment<T> extends ReadableFragment<T> {
  private readonly atom;
  private readonly replaced = new SimpleEvent<{ newValue: FragmentProps<T> }>();
  private isObserved = false;

  constructor(
    id: string,
    private props: FragmentProps<T>,
    private readonly settle: Settle<T> = (_, settled) => settled,
  ) {
    super(id);
    this.atom = createAtom(
      'Fragment',
      () => (this.isObserved = true),
      () => (this.isObserved = false),
    );
  }

  /** Replaces the props whole: what the record lacks is gone. */
  update(props: FragmentProps<T>): void {
    this.replace({ ...this.settle(this, props), timestamp: Date.now() });
  }

  invalidateTimestamp(): void {
    if (this.props.timestamp !== INVALIDATED) this.replace({ ...this.props, timestamp: INVALIDATED });
  }

  onBecomeObserved(callback: () => void): Disposer {
    return onBecomeObserved(this.atom, callback);
  }

  onBecomeUnobserved(callback: () => void): Disposer {
    return onBecomeUnobserved(this.atom, callback);
  }

  isBeingObserved(): boolean {
    return this.isObserved;
  }

  /** Hears of every replacement without counting as a reader. */
  observe(callback: (change: { newValue: FragmentProps<T> }) => void): Disposer {
    return this.replaced.subscribe(callback);
  }

  protected override read(): FragmentProps<T> {
    this.atom.reportObserved();
    return this.props;
  }

  private replace(props: FragmentProps<T>) {
    this.props = props;
    this.atom.reportChanged();
    untracked(() => this.replaced.trigger({ newValue: props }));
  }
}
