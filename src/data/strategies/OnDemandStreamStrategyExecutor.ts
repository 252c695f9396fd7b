import { transaction } from 'mobx';
import type { BaseStream } from '#/streams/BaseStream';
import type { Fragment } from '../fragments/Fragment';
import type { ApplyFragmentResults, FragmentUpdater, UpdateFragments } from '../fragments/fragmentResults';
import { toError, type QueryResult } from '../runQuery';
import { BatchedFetcher, type BatchedFetcherOptions, type FragmentsList } from './BatchedFetcher';
import { FragmentResultsStream } from './resultStreams';
import { StrategyExecutor } from './StrategyExecutor';

export interface OnDemandStreamStrategyOptions<T, Item = T> extends BatchedFetcherOptions {
  /** Starts the streaming call of one batch. */
  fetch: (fragmentIds: string[]) => Promise<QueryResult<BaseStream<Item>>>;
  toFragmentId: (item: Item) => string;
  updater: FragmentUpdater<T, Item>;
  maxAttempts?: number;
  /** Milliseconds; the wait after attempt n is n times as long. */
  attemptTimeout?: number;
  onStreamError?: (error: Error) => void;
  debugName?: string;
}

/** Fetches what is asked for and not yet loaded, with one streaming call for each batch. */
export class OnDemandStreamStrategyExecutor<T, Item> extends StrategyExecutor {
  constructor(
    private readonly options: OnDemandStreamStrategyOptions<T, Item>,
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
    const { maxAttempts = 1, attemptTimeout = 2000 } = this.options;
    const handBack = () => {
      const unfinished = fragments.filter(({ loading }) => loading);
      this.updateFragments(unfinished, { loading: false, uninitialized: true });
    };
    this.disposers.add(handBack);

    for (let attempt = 1; ; attempt += 1) {
      this.updateFragments(fragments, { loading: true, uninitialized: false });
      const isComplete = await this.attempt(fragments);
      if (this.disposers.isDisposed) return;
      if (isComplete) break;
      if (attempt >= maxAttempts) {
        const error = new Error('Failed to fetch resource');
        this.updateFragments(fragments, { loading: false, error });
        this.warn('OnDemandStreamStrategy', error.message);
        break;
      }
      await new Promise<void>((resolve) => this.disposers.addTimeout(resolve, attemptTimeout * attempt));
    }
    this.disposers.remove(handBack);
  }

  /** One call with one outcome: whether its stream came to its end. */
  private async attempt(fragments: Fragment<T>[]): Promise<boolean> {
    const { fetch, toFragmentId, updater, batchDuration, onStreamError } = this.options;
    let result: Pick<QueryResult<BaseStream<Item>>, 'data' | 'error'>;
    try {
      result = await fetch(fragments.map(({ id }) => id));
    } catch (error) {
      result = { error: toError(error) };
    }
    const stream = result.data;
    if (!stream || this.disposers.isDisposed) return false;

    return new Promise((resolve) => {
      this.withStream(new FragmentResultsStream(stream, toFragmentId, batchDuration), (release) => ({
        onStreamData: (results) => {
          const ids = new Set(results.map(({ id }) => id));
          transaction(() => {
            this.updateFragments(
              fragments.filter(({ id }) => ids.has(id)),
              { loading: false },
            );
            this.applyFragmentResults(results, updater);
          });
        },
        onStreamError: (error) => {
          release();
          this.warn('OnDemandStreamStrategy', error);
          onStreamError?.(error);
          resolve(false);
        },
        onStreamEnd: () => {
          this.updateFragments(fragments, { loading: false });
          resolve(true);
        },
      }));
    });
  }
}
