import { reaction, transaction, untracked } from 'mobx';
import { Disposable } from '#/base/Disposable';
import { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import { FinalError, type Fragment } from '../fragments/Fragment';
import type { FragmentStore } from '../fragments/FragmentStore';
import { FragmentPatience } from '../fragments/fragmentWaits';

/** The fragments of a store that are being fetched anew for somebody who waits for them. */
export class FragmentCollection<T> {
  /** How many waits need each id. */
  private readonly needs = new OptimizedObservableMap<string, number>();
  private readonly waits = new Set<Disposable>();

  constructor(private readonly store: FragmentStore<T>) {}

  keys(): string[] {
    return this.needs.keys();
  }

  /**
   * Has the fragments fetched and calls back with those that have loaded: now and then while more come, and each time
   * that none is on its way. It ends once nothing has to be asked for again.
   */
  waitForFragments(ids: readonly string[], callback: (loaded: Fragment<T>[]) => void): void {
    const fragments = untracked(() => this.require(ids));
    const wait = new Disposable();
    this.waits.add(wait);
    const findLoaded = () => untracked(() => fragments.filter(({ data }) => data !== undefined));
    let reported = 0;
    const report = (loaded = findLoaded()) => {
      reported = loaded.length;
      callback(loaded);
    };
    const progress = setInterval(() => {
      const loaded = findLoaded();
      if (loaded.length > reported) report(loaded);
    }, FragmentPatience.Row);
    wait.addDisposer(() => clearInterval(progress));
    wait.addDisposer(
      reaction(
        () => fragments.every(({ uninitialized, loading }) => !uninitialized && !loading),
        (areSettled) => {
          if (!areSettled) return;
          if (fragments.every(({ error }) => !error || error instanceof FinalError)) {
            this.waits.delete(wait);
            wait.dispose();
            this.release(ids);
          }
          report();
        },
        { fireImmediately: true },
      ),
    );
  }

  /** Ends every wait; no callback follows. */
  dispose(): void {
    for (const wait of this.waits) wait.dispose();
    this.waits.clear();
    this.needs.clear();
  }

  private require(ids: readonly string[]): Fragment<T>[] {
    return transaction(() => {
      for (const id of ids) this.needs.set(id, (this.needs.get(id) ?? 0) + 1);
      const fragments = this.store.getByIds(ids);
      // One that is on its way, or about to be, need not be fetched twice.
      const idle = fragments.filter(({ loading, uninitialized }) => !loading && !uninitialized);
      this.store.updateFragments(idle, { uninitialized: true });
      return fragments;
    });
  }

  private release(ids: readonly string[]) {
    transaction(() => {
      for (const id of ids) {
        const remaining = (this.needs.get(id) ?? 0) - 1;
        if (remaining > 0) this.needs.set(id, remaining);
        else this.needs.delete(id);
      }
    });
  }
}
