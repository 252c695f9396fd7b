import { sleep } from '#/base/sleep';
import type { QueryResult } from './runQuery';

/** Once aborted, stays so. */
export class SimpleAbortSignal {
  private aborted = false;

  abort(): void {
    this.aborted = true;
  }

  isAborted(): boolean {
    return this.aborted;
  }
}

interface RetryOptions {
  maxAttempts?: number;
  /** Milliseconds before the next attempt. */
  retryDelay?: number;
  /** Wait n times the delay after attempt n. */
  withBackoff?: boolean;
  shouldSkipRetry?: (error: Error, attempt: number) => boolean;
  abortSignal?: SimpleAbortSignal;
}

/** Repeats a query until it succeeds or its attempts are used up; gives the last result. */
export async function withRetries<T>(
  run: () => Promise<QueryResult<T>>,
  options: RetryOptions = {},
): Promise<QueryResult<T>> {
  const { maxAttempts = 3, retryDelay = 2000, withBackoff = false, shouldSkipRetry, abortSignal } = options;
  for (let attempt = 1; !abortSignal?.isAborted(); attempt += 1) {
    const result = await run();
    if (abortSignal?.isAborted()) break;
    if (!result.error || attempt >= maxAttempts || shouldSkipRetry?.(result.error, attempt)) return result;
    await sleep(withBackoff ? retryDelay * attempt : retryDelay);
  }
  return { loading: false, skipped: true, error: new Error('Aborted') };
}
