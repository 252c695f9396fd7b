import { computed, transaction, untracked } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import {
  OnDemandStrategyExecutor,
  type OnDemandStrategyOptions,
} from '../strategies/OnDemandStrategyExecutor';
import { BaseFragmentStore } from './BaseFragmentStore';
import type { Fragment } from './Fragment';

/** A store's fragments in the order in which they were made. */
class FragmentMap<T> extends OptimizedObservableMap<string, Fragment<T>> {
  getMaybeUntracked(id: string): Fragment<T> | undefined {
    return untracked(() => this.get(id));
  }

  getItems(): Fragment<T>[] {
    return this.values();
  }
}

/** A store of one piece of data for each id. */
export class FragmentStore<T> extends BaseFragmentStore<T> {
  readonly fragments = new FragmentMap<T>();
  readonly fragmentsList = computed<readonly Fragment<T>[]>(() => this.fragments.getItems());

  /** May be called while a derived value or a screen part is being evaluated. */
  get(id: string): Fragment<T> {
    let fragment = this.fragments.getMaybeUntracked(id);
    if (!fragment) {
      fragment = this.createFragment(id);
      this.fragments.set(id, fragment);
    }
    return fragment;
  }

  /** Those who follow the list hear of the new fragments once. */
  getByIds(ids: readonly string[]): Fragment<T>[] {
    return transaction(() => ids.map((id) => this.get(id)));
  }

  getMaybeUntracked(id: string): Fragment<T> | undefined {
    return this.fragments.getMaybeUntracked(id);
  }

  clear(): void {
    this.fragments.clear();
  }

  /** Who still holds a fragment sees it empty; the ids of one user are not fetched for the next. */
  override reset(): void {
    super.reset();
    this.clear();
  }

  /** Fetches in batches what is asked for and not yet loaded. */
  setOnDemandStrategy(options: OnDemandStrategyOptions<T>): Disposer {
    const strategy = new OnDemandStrategyExecutor(
      this.getStrategyOptions(options),
      this.applyFragmentResults,
      this.updateFragments,
      this.fragmentsList,
    );
    return this.useStrategy('OnDemand', strategy);
  }

  protected override getForResult(id: string): Fragment<T> {
    return this.get(id);
  }
}
