import { reaction } from 'mobx';
import { TimeoutHandler } from '#/base/TimeoutHandler';
import type { Fragment } from '../fragments/Fragment';

export interface BatchedFetcherOptions {
  /** Milliseconds for which fragments are gathered. */
  batchDuration?: number;
  maxBatchSize?: number;
}

/** A list that may name fragments which don't exist yet. */
export interface FragmentsList<T> {
  get(): readonly (Fragment<T> | undefined)[];
}

const BATCH = 'batch';

/** Hands over, in batches, the fragments of a list whenever they are uninitialized. */
export class BatchedFetcher<T> {
  private readonly timers = new TimeoutHandler();
  private readonly stop;

  constructor(
    { batchDuration = 10, maxBatchSize = 200 }: BatchedFetcherOptions,
    fragmentsList: FragmentsList<T>,
    fetchBatch: (fragments: Fragment<T>[]) => void,
  ) {
    const findDue = () =>
      fragmentsList.get().filter((fragment): fragment is Fragment<T> => Boolean(fragment?.uninitialized));

    this.stop = reaction(
      findDue,
      (due) => {
        if (due.length === 0 || this.timers.hasTimeout(BATCH)) return;
        this.timers.timeout(
          BATCH,
          () => {
            const gathered = findDue();
            for (let start = 0; start < gathered.length; start += maxBatchSize) {
              fetchBatch(gathered.slice(start, start + maxBatchSize));
            }
          },
          batchDuration,
        );
      },
      { fireImmediately: true },
    );
  }

  readonly dispose = (): void => {
    this.stop();
    this.timers.destroy();
  };
}
