/*
 * Fills one fragment with a fetch that starts on construction and again whenever the fragment
 * turns uninitialized. Fetches may overlap, so they are numbered as they start, and the two
 * counters decide which outcome may still be written. After disposal no outcome is written.
 */
import { reaction } from 'mobx';
import { toError } from '#/base/toError';
import type { Fragment } from '../fragments/Fragment';
import {
  defaultFragmentUpdater,
  type FragmentUpdater,
  type SeedResult,
  type UpdateFragments,
} from '../fragments/fragmentResults';
import { StrategyExecutor } from './StrategyExecutor';

export interface SeedStrategyOptions<T> {
  /** Fetches the store's content. */
  fetch: () => Promise<SeedResult<T>>;
  updater?: FragmentUpdater<T>;
  debugName?: string;
}

/** Fetches a store's whole content at once, and whenever it is uninitialized again. */
export class SeedStrategyExecutor<T> extends StrategyExecutor {
  private startedFetches = 0;
  private appliedFetch = 0;

  constructor(
    private readonly options: SeedStrategyOptions<T>,
    private readonly fragment: Fragment<T>,
    private readonly updateFragments: UpdateFragments<T>,
  ) {
    super(options.debugName);
    void this.fetch();
    // A reaction skips the value it starts with, hence the direct fetch above. Each fetch sets
    // uninitialized to false, so a later true is a change again.
    this.disposers.add(
      reaction(
        () => fragment.uninitialized,
        (isUninitialized) => isUninitialized && void this.fetch(),
      ),
    );
  }

  async fetch(): Promise<void> {
    if (this.disposers.isDisposed) return;
    this.startedFetches += 1;
    const fetchNumber = this.startedFetches;
    this.updateFragments([this.fragment], { loading: true, uninitialized: false });

    const { data, error } = await this.runFetch();
    if (this.disposers.isDisposed) return;

    if (data && !error) {
      // Of two fetches that overlap, the one that began later has the newer content.
      if (fetchNumber < this.appliedFetch) return;
      // If fetch 2 answers first this becomes 2, and fetch 1 is dropped. If fetch 1 answers first
      // it is shown until fetch 2 replaces it.
      this.appliedFetch = fetchNumber;
      (this.options.updater ?? defaultFragmentUpdater)(this.fragment, data);
    } else if (fetchNumber === this.startedFetches) {
      // Only the latest fetch may report failure. When fetch 1 fails while fetch 2 runs, the
      // fragment just goes on loading.
      this.updateFragments([this.fragment], {
        error: error ?? new Error('Unable to retrieve data'),
        loading: false,
      });
    }
  }

  private async runFetch(): Promise<SeedResult<T>> {
    try {
      return await this.options.fetch();
    } catch (error) {
      return { error: toError(error) };
    }
  }
}
