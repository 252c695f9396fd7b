/*
 * Turns batches of uninitialized fragments into single calls: BatchedFetcher gathers them, and
 * fetchBatch marks them as loading, awaits the results and settles the batch together. With the
 * default batch size of 200, 450 due fragments make three calls, of 200, 200 and 50 ids.
 */
import { transaction } from 'mobx';
import { toError } from '#/base/toError';
import type { Fragment } from '../fragments/Fragment';
import {
  defaultFragmentUpdater,
  type ApplyFragmentResults,
  type FragmentResult,
  type FragmentUpdater,
  type UpdateFragments,
} from '../fragments/fragmentResults';
import type { FragmentsList } from '../fragments/schedulers';
import { BatchedFetcher, type BatchedFetcherOptions } from './BatchedFetcher';
import { StrategyExecutor } from './StrategyExecutor';

export interface OnDemandStrategyOptions<T> extends BatchedFetcherOptions {
  fetch: (fragmentIds: string[]) => Promise<FragmentResult<T>[]>;
  updater?: FragmentUpdater<T>;
  debugName?: string;
}

/** Fetches what is asked for and not yet loaded, with one call for each batch. */
export class OnDemandStrategyExecutor<T> extends StrategyExecutor {
  constructor(
    private readonly options: OnDemandStrategyOptions<T>,
    private readonly applyFragmentResults: ApplyFragmentResults<T>,
    private readonly updateFragments: UpdateFragments<T>,
    fragmentsList: FragmentsList<T>,
  ) {
    super(options.debugName);
    const fetcher = new BatchedFetcher(
      options,
      fragmentsList,
      (fragments) => void this.fetchBatch(fragments),
    );
    this.disposers.add(fetcher.dispose);
  }

  private async fetchBatch(fragments: Fragment<T>[]): Promise<void> {
    // Stays registered until the call ends, so that a disposal meanwhile makes the whole batch
    // uninitialized again.
    const handBack = () => this.updateFragments(fragments, { loading: false, uninitialized: true });
    this.disposers.add(handBack);
    this.updateFragments(fragments, { loading: true, uninitialized: false });

    // Stays empty when the call fails, so the batch gets the error and no result is applied.
    let results: FragmentResult<T>[] = [];
    let error: Error | undefined;
    try {
      results = await this.options.fetch(fragments.map(({ id }) => id));
    } catch (reason) {
      this.warn('OnDemandStrategy', reason);
      error = toError(reason);
    }
    if (this.disposers.isDisposed) return;

    this.disposers.remove(handBack);
    // The first update settles the whole batch, so a fragment for which no result came is left
    // neither loading nor uninitialized. The results follow in the same transaction, which keeps
    // the state in between from observers.
    transaction(() => {
      this.updateFragments(fragments, { loading: false, error });
      this.applyFragmentResults(results, this.options.updater ?? defaultFragmentUpdater);
    });
  }
}
