import { sleep } from '#/base/sleep';

/** Spaces calls, so that any period has at most so many. */
export class RateLimiter {
  /** When the latest calls came, oldest first. */
  private requestTimes: number[] = [];

  constructor(private readonly rule: { maxRequests: number; milliseconds: number }) {}

  /** Resolves when the call may be made. */
  async check(): Promise<void> {
    const { maxRequests, milliseconds } = this.rule;
    // Not the time of day: after that was set back, the next call would wait for it to come again.
    const now = performance.now();
    this.requestTimes = [...this.requestTimes, now].slice(-maxRequests);
    const [oldest = now] = this.requestTimes;
    const waitMs = this.requestTimes.length < maxRequests ? 0 : oldest + milliseconds - now;
    if (waitMs > 0) await sleep(waitMs);
  }
}
