import { computed, createAtom, untracked } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { SeedStrategyExecutor, type SeedStrategyOptions } from '../strategies/SeedStrategyExecutor';
import { BaseFragmentStore } from './BaseFragmentStore';
import type { Fragment } from './Fragment';

const SEED_SLOT = 'Seed';

/** A store of one piece of data. */
export class SingletonFragmentStore<T> extends BaseFragmentStore<T> {
  private readonly creation = createAtom('SingletonFragmentStore');
  private fragment?: Fragment<T>;
  private seed?: SeedStrategyExecutor<T>;

  readonly fragmentsList = computed<readonly Fragment<T>[]>(() => {
    this.creation.reportObserved();
    return this.fragment ? [this.fragment] : [];
  });

  /** May be called while a derived value or a screen part is being evaluated. */
  get(): Fragment<T> {
    if (!this.fragment) {
      this.fragment = this.createFragment('singleton');
      this.creation.reportChanged();
    }
    return this.fragment;
  }

  getMaybeUntracked(): Fragment<T> | undefined {
    return this.fragment;
  }

  /** Fetches the content at once. */
  setSeedStrategy(options: SeedStrategyOptions<T>): Disposer {
    const strategy = new SeedStrategyExecutor(
      this.getStrategyOptions(options),
      this.get(),
      this.updateFragments,
    );
    this.seed = strategy;
    return this.useStrategy(SEED_SLOT, strategy);
  }

  /** Fetches the content once more. Resolves when that fetch is handled. */
  async reseed(): Promise<void> {
    await this.seed?.fetch();
  }

  /** Has a fetch strategy fetch the content anew, unless that is under way. What is known stays meanwhile. */
  refetch(): void {
    const fragment = this.get();
    if (!untracked(() => fragment.loading)) this.updateFragments([fragment], { uninitialized: true });
  }

  protected override getForResult(): Fragment<T> {
    return this.get();
  }
}
