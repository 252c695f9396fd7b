import type { Fragment } from '../fragments/Fragment';
import {
  defaultFragmentUpdater,
  type FragmentUpdater,
  type SeedResult,
  type UpdateFragments,
} from '../fragments/fragmentResults';
import { toError } from '../runQuery';
import { StrategyExecutor } from './StrategyExecutor';

export interface SeedStrategyOptions<T> {
  /** Fetches the store's content. */
  fetch: () => Promise<SeedResult<T>>;
  updater?: FragmentUpdater<T>;
  /** Failures in a row after which the strategy gives up, until the store is reseeded. */
  maxFailedAttempts?: number;
  /** Milliseconds between a failure and the next attempt. */
  retryDelay?: number;
  /** Milliseconds between fetches that renew the content. */
  refetchInterval?: number;
  debugName?: string;
}

const RETRY = 'retry';
const REFETCH = 'refetch';

/** Fetches a store's whole content at once, and again after a failure. */
export class SeedStrategyExecutor<T> extends StrategyExecutor {
  private failedAttempts = 0;
  private startedFetches = 0;
  private appliedFetch = 0;

  constructor(
    private readonly options: SeedStrategyOptions<T>,
    private readonly fragment: Fragment<T>,
    private readonly updateFragments: UpdateFragments<T>,
  ) {
    super(options.debugName);
    void this.reseed();
  }

  /** Starts over, as if nothing had failed yet. */
  async reseed(): Promise<void> {
    if (this.disposers.isDisposed) return;
    this.failedAttempts = 0;
    const { refetchInterval } = this.options;
    if (refetchInterval !== undefined && !this.disposers.hasDisposer(REFETCH)) {
      const timer = setInterval(() => void this.fetch(), refetchInterval);
      this.disposers.set(REFETCH, () => clearInterval(timer));
    }
    await this.fetch();
  }

  private async fetch(): Promise<void> {
    this.disposers.dispose(RETRY);
    this.startedFetches += 1;
    const fetchNumber = this.startedFetches;
    this.updateFragments([this.fragment], { loading: true, uninitialized: false });

    const result = await this.runFetch();
    if (this.disposers.isDisposed) return;

    if (result.data && !result.error) {
      // Of two fetches that overlap, the one that began later has the newer content.
      if (fetchNumber < this.appliedFetch) return;
      this.appliedFetch = fetchNumber;
      this.failedAttempts = 0;
      (this.options.updater ?? defaultFragmentUpdater)(this.fragment, result.data);
    } else if (fetchNumber === this.startedFetches) {
      this.handleFailure(result.error ?? new Error('Unable to retrieve data'));
    }
  }

  private async runFetch(): Promise<SeedResult<T>> {
    try {
      return await this.options.fetch();
    } catch (error) {
      return { error: toError(error) };
    }
  }

  private handleFailure(error: Error) {
    const { maxFailedAttempts = 3, retryDelay = 2000 } = this.options;
    this.failedAttempts += 1;
    const willRetry = this.failedAttempts < maxFailedAttempts;
    if (willRetry) {
      const timer = setTimeout(() => void this.fetch(), retryDelay);
      this.disposers.set(RETRY, () => clearTimeout(timer));
    } else {
      this.disposers.dispose(REFETCH);
    }
    this.updateFragments([this.fragment], { error, loading: false, uninitialized: false, willRetry });
  }
}
