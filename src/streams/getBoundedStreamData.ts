/*
 * Gathers a stream's items into one promise, subscribing before the start because a source may
 * deliver while it opens.
 */
import type { BaseStream } from './BaseStream';

/** Reads a finite stream to its end. */
export function getBoundedStreamData<T, Result>(
  stream: BaseStream<T>,
  finalize: (items: T[]) => Result,
): Promise<Result> {
  return new Promise((resolve, reject) => {
    const items: T[] = [];
    stream.error.subscribe((error) => {
      // Closing first keeps the `end` that follows a failure from coming through, so `finalize`
      // doesn't run on a partial list.
      stream.close();
      reject(error);
    });
    stream.end.subscribe(() => resolve(finalize(items)));
    stream.data.subscribe((item) => items.push(item));
    stream.expectEnd();
    stream.start();
  });
}
