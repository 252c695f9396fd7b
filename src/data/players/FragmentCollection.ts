import { transaction, untracked } from 'mobx';
import { Disposable } from '#/base/Disposable';
import { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import { whenTruthy } from '#/state';
import type { Fragment } from '../fragments/Fragment';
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
   * Has the fragments fetched and calls back with those that loaded, once none is left to wait for. Until then it also
   * calls back now and then with what has come so far, and once when even that takes long.
   */
  waitForFragments(ids: readonly string[], callback: (loaded: Fragment<T>[]) => void): void {
    const fragments = untracked(() => this.require(ids));
    const findLoaded = () => untracked(() => fragments.filter(({ data }) => data !== undefined));
    const report = () => callback(findLoaded());

    const wait = new Disposable();
    this.waits.add(wait);
    const timer = setTimeout(report, FragmentPatience.Page);
    wait.addDisposer(() => clearTimeout(timer));
    let reported = 0;
    const progress = setInterval(() => {
      const loaded = findLoaded();
      if (loaded.length > reported) callback(loaded);
      reported = loaded.length;
    }, FragmentPatience.Row);
    wait.addDisposer(() => clearInterval(progress));
    wait.addDisposer(
      whenTruthy(
        () => fragments.every(({ uninitialized, loading }) => !uninitialized && !loading),
        () => {
          this.waits.delete(wait);
          wait.dispose();
          this.release(ids);
          report();
        },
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
    const fragments = this.store.getByIds(ids);
    transaction(() => {
      for (const id of ids) this.needs.set(id, (this.needs.get(id) ?? 0) + 1);
      // One that is on its way need not be fetched twice.
      const idle = fragments.filter(({ loading }) => !loading);
      this.store.updateFragments(idle, { uninitialized: true });
    });
    return fragments;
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
