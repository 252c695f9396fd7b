/*
 * Splits observation over three kinds of MobX atoms: one for each present entry, one for each
 * absent key that a derivation reads, and one for the membership as a whole. Reads report the
 * atoms they depend on, and writes report those they affect. Apart from the constructor, which
 * fills the map silently, every write ends in add, update or delete. These also tell the plain
 * listeners of observe, which hear of each change singly while MobX reactions wait for the
 * outermost transaction.
 */
import { _isComputingDerivation, createAtom, transaction, type IAtom } from 'mobx';
import type { Disposer } from './Disposers';
import { SimpleEvent } from './SimpleEvent';

export type MapChange<K, V> =
  | { type: 'add'; key: K; newValue: V; oldValue?: undefined }
  | { type: 'update'; key: K; newValue: V; oldValue: V }
  | { type: 'delete'; key: K; newValue?: undefined; oldValue: V };

interface Entry<V> {
  value: V;
  readonly atom: IAtom;
}

type Entries<K, V> = Iterable<readonly [K, V]> | (K extends string ? Readonly<Record<string, V>> : never);

/**
 * An observable map for many keys that are read one by one. It holds values by reference, never turning them into
 * observable objects. Who reads a present key depends on that key's value alone, who reads an absent one on its coming.
 */
export class OptimizedObservableMap<K, V> {
  private readonly present = new Map<K, Entry<V>>();
  /** For each absent key that somebody reads. */
  private readonly arrivals = new Map<K, IAtom>();
  /**
   * Reports a change when a key comes or goes, not when a value is replaced, so readers of size or
   * keys() don't run again for an update.
   */
  private readonly membership: IAtom;
  private readonly changes = new SimpleEvent<MapChange<K, V>>();

  constructor(
    entries?: Entries<K, V>,
    private readonly name = 'OptimizedObservableMap',
  ) {
    this.membership = createAtom(name);
    if (!entries) return;
    // A Map or an array of pairs is iterable and taken as it is; a plain record goes through
    // Object.entries.
    const pairs =
      Symbol.iterator in entries ? entries : (Object.entries(entries) as unknown as Iterable<[K, V]>);
    for (const [key, value] of pairs as Iterable<readonly [K, V]>)
      this.present.set(key, this.createEntry(value));
  }

  get(key: K): V | undefined {
    const entry = this.present.get(key);
    if (!entry) {
      this.observeArrival(key);
      return undefined;
    }
    entry.atom.reportObserved();
    return entry.value;
  }

  has(key: K): boolean {
    const entry = this.present.get(key);
    if (entry) entry.atom.reportObserved();
    else this.observeArrival(key);
    // Tests the entry and not its value, so a key stored with undefined counts as present. A
    // tracked reader also runs again when the value changes.
    return entry !== undefined;
  }

  set(key: K, value: V): this {
    const entry = this.present.get(key);
    if (entry) this.update(key, entry, value);
    else this.add(key, value);
    return this;
  }

  delete(key: K): boolean {
    const entry = this.present.get(key);
    if (!entry) return false;
    // Readers of the key run again after both reports, find it absent and then depend on its
    // arrival. Without the transaction a reaction could run between the two.
    transaction(() => {
      this.present.delete(key);
      entry.atom.reportChanged();
      this.membership.reportChanged();
    });
    this.changes.trigger({ type: 'delete', key, oldValue: entry.value });
    return true;
  }

  clear(): void {
    // Listeners get one 'delete' for each key, all within one transaction.
    this.replace([]);
  }

  /** Makes the map hold exactly these pairs; observers hear of what really changed. */
  replace(pairs: Iterable<readonly [K, V]>): void {
    // Copied before anything is changed; of duplicate keys the last value wins. Replacing a=1, b=2
    // with b=2, c=3 deletes a, leaves b unreported and adds c.
    const next = new Map(pairs);
    transaction(() => {
      for (const key of [...this.present.keys()]) if (!next.has(key)) this.delete(key);
      for (const [key, value] of next) this.set(key, value);
    });
  }

  get size(): number {
    this.membership.reportObserved();
    return this.present.size;
  }

  keys(): K[] {
    this.membership.reportObserved();
    return [...this.present.keys()];
  }

  values(): V[] {
    this.membership.reportObserved();
    // Depends on the membership and on every value, so any add, delete or update runs the reader
    // again.
    return Array.from(this.present.values(), ({ atom, value }) => {
      atom.reportObserved();
      return value;
    });
  }

  entries(): [K, V][] {
    this.membership.reportObserved();
    return Array.from(this.present, ([key, { atom, value }]) => {
      atom.reportObserved();
      return [key, value];
    });
  }

  [Symbol.iterator](): Iterator<[K, V]> {
    return this.entries()[Symbol.iterator]();
  }

  forEach(callback: (value: V, key: K) => void): void {
    for (const [key, value] of this.entries()) callback(value, key);
  }

  /** Calls the listener after every change, inside a transaction too. */
  observe(listener: (change: MapChange<K, V>) => void): Disposer {
    return this.changes.subscribe(listener);
  }

  /** Stands for the value of a present key, for those who watch whether it is being observed. */
  getAtom(key: K): IAtom | undefined {
    return this.present.get(key)?.atom;
  }

  private add(key: K, value: V) {
    transaction(() => {
      this.present.set(key, this.createEntry(value));
      // Wakes those who read the key while it was absent. On their next run they observe the new
      // entry's atom instead.
      this.arrivals.get(key)?.reportChanged();
      this.membership.reportChanged();
    });
    this.changes.trigger({ type: 'add', key, newValue: value });
  }

  private update(key: K, entry: Entry<V>, newValue: V) {
    const oldValue = entry.value;
    // Storing NaN over NaN is no change, but -0 over 0 is. An object changed in place and set
    // again is the same reference and goes unreported.
    if (Object.is(oldValue, newValue)) return;
    entry.value = newValue;
    entry.atom.reportChanged();
    this.changes.trigger({ type: 'update', key, newValue, oldValue });
  }

  private createEntry(value: V): Entry<V> {
    return { value, atom: createAtom(this.name) };
  }

  private observeArrival(key: K) {
    // Outside a derivation nobody would ever stop observing the atom, so it would stay in arrivals
    // for good.
    if (!_isComputingDerivation()) return;
    let arrival = this.arrivals.get(key);
    if (!arrival) {
      // MobX calls the last argument when the final observer is gone, which keeps arrivals from
      // growing with keys no longer read.
      arrival = createAtom(this.name, undefined, () => this.arrivals.delete(key));
      this.arrivals.set(key, arrival);
    }
    arrival.reportObserved();
  }
}
