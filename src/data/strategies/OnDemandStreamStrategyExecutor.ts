/*
 * Loads fragments in batches, with one streaming call per batch, and keeps their loading and error
 * props in step with it. BatchedFetcher picks the fragments and hands them to fetchBatch, which
 * marks them as loading and has fetchStream make the call. Results go back through a callback
 * while the stream runs, and the promise tells how it ended. A shared set of unsettled fragments
 * ties the two together: whatever a result, the end or disposal settles first leaves the set and
 * isn't settled again.
 */
import { transaction } from 'mobx';
import { toError } from '#/base/toError';
import type { BaseStream } from '#/streams/BaseStream';
import type { Fragment, FragmentProps } from '../fragments/Fragment';
import type {
  ApplyFragmentResults,
  FragmentResult,
  FragmentUpdater,
  UpdateFragments,
} from '../fragments/fragmentResults';
import type { QueryResult } from '../runQuery';
import type { FragmentsList } from '../fragments/schedulers';
import { BatchedFetcher, type BatchedFetcherOptions } from './BatchedFetcher';
import { FragmentResultsStream } from './resultStreams';
import { StrategyExecutor } from './StrategyExecutor';

export interface OnDemandStreamStrategyOptions<T, Item = T> extends BatchedFetcherOptions {
  /** Starts the streaming call of one batch. */
  fetch: (fragmentIds: string[]) => Promise<QueryResult<BaseStream<Item>>>;
  toFragmentId: (item: Item) => string;
  updater: FragmentUpdater<T, Item>;
  /**
   * Told of errors from the stream itself. A call that fails before there is a stream sets the
   * fragments' error without coming here.
   */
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
    const unsettled = new Set(fragments);
    const settle = (settled: Iterable<Fragment<T>>, props: FragmentProps<T>) => {
      // The copy lets unsettled itself be passed in while its members are deleted. delete gives
      // false for a fragment that was settled before, so a second result for one id doesn't touch
      // its loading and error props here.
      const current = [...settled].filter((fragment) => unsettled.delete(fragment));
      this.updateFragments(current, { loading: false, ...props });
    };
    // Run on disposal: fragments without a result become uninitialized again, so that the next
    // strategy can ask for them.
    const handBack = () => settle(unsettled, { uninitialized: true });
    this.disposers.add(handBack);
    this.updateFragments(fragments, { loading: true, uninitialized: false });

    const error = await this.fetchStream(fragments, (results) => {
      const ids = new Set(results.map(({ id }) => id));
      // One transaction, so observers don't see a fragment that has stopped loading but lacks its
      // data.
      transaction(() => {
        settle(
          fragments.filter(({ id }) => ids.has(id)),
          { error: undefined },
        );
        this.applyFragmentResults(results, this.options.updater);
      });
    });
    if (this.disposers.isDisposed) return;
    this.disposers.remove(handBack);
    // Fragments the stream never mentioned end here: after a clean end without data or error,
    // otherwise with the error. For a batch of a and b where just a arrived, this settles b.
    settle(unsettled, { error });
  }

  /** Makes one call, which ends once. Gives the error that cut its stream short. */
  private async fetchStream(
    fragments: readonly Fragment<T>[],
    onResults: (results: FragmentResult<Item>[]) => void,
  ): Promise<Error | undefined> {
    const { fetch, toFragmentId, batchDuration, onStreamError } = this.options;
    let result: Pick<QueryResult<BaseStream<Item>>, 'data' | 'error'>;
    try {
      result = await fetch(fragments.map(({ id }) => id));
    } catch (error) {
      result = { error: toError(error) };
    }
    const { data: stream, error = new Error('Failed to fetch resource') } = result;
    // The error counts only without a stream; when one was given, a reported error is ignored.
    if (!stream || this.disposers.isDisposed) return error;

    stream.expectEnd();
    return new Promise((resolve) => {
      this.readStream(new FragmentResultsStream(stream, toFragmentId, batchDuration), {
        onStreamData: onResults,
        onStreamError: (streamError) => {
          this.warn('OnDemandStreamStrategy', streamError);
          onStreamError?.(streamError);
          resolve(streamError);
        },
        onStreamEnd: () => resolve(undefined),
      });
    });
  }
}
