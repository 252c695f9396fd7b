import '#/base/buildFlags';

const FLUSH_INTERVAL_MS = 60_000;
const MAX_QUEUE_SIZE = 20_000;
/** After this many failures in a row the queue stays silent for the rest of the run. */
const MAX_BACKOFF_COUNTER = 6;
const FAILURE_STATUS_CODES: readonly (number | undefined)[] = [undefined, 429, 500, 501, 503];
const KEPT_PAYLOADS = 20;

interface UploadQueueOptions {
  /** Joins serialised events to the body of one request. */
  createPayload: (events: readonly string[]) => string;
  /** Posts a body and gives the status code, or nothing when there was no answer. */
  post: (payload: string) => Promise<number | undefined>;
  /** A request takes events until they pass this many characters. */
  batchSize?: number;
}

/**
 * Serialised events on their way out: sent every minute, or at once when many have gathered. A batch that fails is
 * lost and lengthens the interval; reporting never costs the app more than that.
 */
export class UploadQueue {
  /** The latest payloads, newest first, for inspection in internal builds. */
  readonly sentPayloads: string[] = [];
  private events: string[] = [];
  private size = 0;
  private backoffCounter = 1;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly options: UploadQueueOptions) {}

  add(event: string): void {
    this.events.push(event);
    this.size += event.length;
    this.timer ??= setTimeout(() => void this.flush(), FLUSH_INTERVAL_MS * this.backoffCounter);
    if (this.size > MAX_QUEUE_SIZE) void this.flush();
  }

  /** Settles when everything that was queued has been posted; it never fails. */
  async flush(): Promise<void> {
    const { events } = this;
    this.clear();
    if (events.length === 0 || this.backoffCounter > MAX_BACKOFF_COUNTER) return;
    await Promise.all(this.cutBatches(events).map((batch) => this.postBatch(batch)));
  }

  clear(): void {
    this.events = [];
    this.size = 0;
    clearTimeout(this.timer);
    this.timer = undefined;
  }

  private cutBatches(events: readonly string[]): string[][] {
    const { batchSize = Infinity } = this.options;
    const batches: string[][] = [];
    let batch: string[] | undefined;
    let batchLength = 0;
    for (const event of events) {
      if (!batch || batchLength > batchSize) {
        batches.push((batch = []));
        batchLength = 0;
      }
      batch.push(event);
      batchLength += event.length;
    }
    return batches;
  }

  private async postBatch(batch: readonly string[]): Promise<void> {
    const payload = this.options.createPayload(batch);
    if (__INTERNAL__) {
      this.sentPayloads.unshift(payload);
      this.sentPayloads.splice(KEPT_PAYLOADS);
    }
    const statusCode = await this.options.post(payload).catch(() => undefined);
    this.backoffCounter = FAILURE_STATUS_CODES.includes(statusCode) ? this.backoffCounter + 1 : 1;
  }
}
