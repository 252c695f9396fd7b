/*
 * Gathers the items of a source stream into batches, so that a burst of items leads to few store
 * updates. One class passes items on as they are, the other turns them into fragment results.
 */
import type { BaseStream } from '#/streams/BaseStream';
import { BatchedStream } from '#/streams/BatchedStream';
import { loadedProps, type FragmentResult } from '../fragments/fragmentResults';

/**
 * Also applies when a caller passes undefined for the duration, as default parameters do; an
 * explicit 0 is kept.
 */
const BATCH_DURATION_MS = 10;

/** The items of a stream in batches. */
export class DataResultsStream<T> extends BatchedStream<T, T> {
  constructor(source: BaseStream<T>, batchDuration = BATCH_DURATION_MS, initialBatchDuration?: number) {
    super(source, (item) => item, { batchDuration, initialBatchDuration });
  }
}

/** The same, each item as the result for its fragment. */
export class FragmentResultsStream<T> extends BatchedStream<T, FragmentResult<T>> {
  constructor(
    source: BaseStream<T>,
    toFragmentId: (item: T) => string,
    batchDuration = BATCH_DURATION_MS,
    initialBatchDuration?: number,
  ) {
    super(source, (item) => ({ id: toFragmentId(item), props: loadedProps(item) }), {
      batchDuration,
      initialBatchDuration,
    });
  }
}
