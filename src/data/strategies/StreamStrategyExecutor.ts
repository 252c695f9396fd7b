import type { BaseStream } from '#/streams/BaseStream';
import type { ApplyFragmentResults, FragmentUpdater } from '../fragments/fragmentResults';
import { FragmentResultsStream } from './resultStreams';
import { StrategyExecutor } from './StrategyExecutor';

export interface StreamStrategyOptions<T, Item = T> {
  stream: BaseStream<Item>;
  /** Which fragment an item belongs to. Stores of one fragment need none. */
  toFragmentId?: (item: Item) => string;
  updater: FragmentUpdater<T, Item>;
  batchDuration?: number;
  initialBatchDuration?: number;
  debugName?: string;
}

/** Applies the items of an endless stream. Attaching a new one after its end is for whoever set the strategy. */
export class StreamStrategyExecutor<T, Item> extends StrategyExecutor {
  constructor(options: StreamStrategyOptions<T, Item>, applyFragmentResults: ApplyFragmentResults<T>) {
    super(options.debugName);
    const { stream, toFragmentId = () => '', updater, batchDuration, initialBatchDuration } = options;
    const results = new FragmentResultsStream(stream, toFragmentId, batchDuration, initialBatchDuration);
    this.readStream(results, {
      onStreamData: (batch) => applyFragmentResults(batch, updater),
      onStreamError: (error) => this.warn('StreamStrategy', error),
      onStreamEnd: this.dispose,
    });
  }
}
