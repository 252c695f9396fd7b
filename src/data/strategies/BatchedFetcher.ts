import { reaction, transaction } from 'mobx';
import { TimeoutHandler } from '#/base/TimeoutHandler';
import type { Fragment } from '../fragments/Fragment';
import type { FragmentsList } from '../fragments/schedulers';

export interface BatchedFetcherOptions {
  /** Milliseconds for which fragments are gathered. */
  batchDuration?: number;
  maxBatchSize?: number;
}

const BATCH = 'batch';

/** Hands over, in batches, the fragments of a list whenever they are uninitialized: full batches at once. */
export class BatchedFetcher<T> {
  private readonly timers = new TimeoutHandler();
  private readonly stop;
  private isDisposed = false;

  constructor(
    { batchDuration = 10, maxBatchSize = 200 }: BatchedFetcherOptions,
    fragmentsList: FragmentsList<T>,
    fetchBatch: (fragments: Fragment<T>[]) => void,
  ) {
    const findDue = () => fragmentsList.get().filter(({ uninitialized }) => uninitialized);

    const fetchDue = () => {
      const due = this.isDisposed ? [] : findDue();
      transaction(() => {
        for (let start = 0; start < due.length; start += maxBatchSize) {
          fetchBatch(due.slice(start, start + maxBatchSize));
        }
      });
    };

    this.stop = reaction(
      findDue,
      ({ length }) => {
        // A full batch has nothing to wait for but the end of what asks for it, which may be a screen part that renders.
        if (length >= maxBatchSize) void Promise.resolve().then(fetchDue);
        else if (length > 0 && !this.timers.hasTimeout(BATCH)) {
          this.timers.timeout(BATCH, fetchDue, batchDuration);
        }
      },
      { fireImmediately: true },
    );
  }

  readonly dispose = (): void => {
    this.isDisposed = true;
    this.stop();
    this.timers.destroy();
  };
}
