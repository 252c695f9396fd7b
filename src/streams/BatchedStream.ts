import { Disposers } from '#/base/Disposers';
import { BaseStream } from './BaseStream';

export interface BatchOptions {
  /** Milliseconds for which items are gathered, counted from the first one. */
  batchDuration: number;
  /** The same for the first batch. */
  initialBatchDuration?: number;
}

/** Delivers the items of its source in lists, so that a burst becomes one change. */
export class BatchedStream<Source, T> extends BaseStream<T[]> {
  private deliver?: () => void;

  constructor(source: BaseStream<Source>, map: (item: Source) => T, options: BatchOptions) {
    super();
    this.onStart(() => {
      const disposers = new Disposers();
      let duration = options.initialBatchDuration ?? options.batchDuration;
      let timer: ReturnType<typeof setTimeout> | undefined;
      let batch: T[] = [];

      const deliver = (this.deliver = () => {
        clearTimeout(timer);
        timer = undefined;
        if (batch.length === 0) return;
        const items = batch;
        batch = [];
        this.data.trigger(items);
      });

      disposers.add(
        source.data.subscribe((item) => {
          batch.push(map(item));
          if (timer !== undefined) return;
          timer = setTimeout(deliver, duration);
          duration = options.batchDuration;
        }),
      );
      // What came before the error or the end reaches the readers before it.
      disposers.add(
        source.error.subscribe((error) => {
          deliver();
          this.error.trigger(error);
        }),
      );
      disposers.add(
        source.end.subscribe(() => {
          deliver();
          this.end.trigger();
        }),
      );
      disposers.add(() => clearTimeout(timer));
      disposers.add(() => source.close());
      source.start();
      return disposers.disposeAll;
    });
  }

  /** Delivers the open batch now. */
  flush(): void {
    this.deliver?.();
  }
}
