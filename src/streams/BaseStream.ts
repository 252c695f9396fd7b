import type { Disposer } from '#/base/Disposers';
import { SimpleEvent } from '#/base/SimpleEvent';
import { toError } from '#/base/toError';
import { ANSWER_MS } from '#/base/withDeadline';

type Release = Disposer | void;

/** Opens the source and feeds the stream by triggering its events; gives back what releases the source. */
export type OpenStream = () => Release | Promise<Release>;

/** Passes on only what comes while its stream is open. */
class StreamEvent<T> extends SimpleEvent<T> {
  constructor(private readonly isOpen: () => boolean) {
    super();
  }

  override trigger(argument: T): void {
    if (this.isOpen()) super.trigger(argument);
  }
}

/** The stream of the whole app: nothing flows before `start`, after `end` or after `close`. */
export class BaseStream<T> {
  private phase: 'unstarted' | 'open' | 'closed' = 'unstarted';
  private open?: OpenStream;
  private release?: Disposer;
  private silence?: ReturnType<typeof setTimeout>;

  private readonly isOpen = () => this.phase === 'open';
  readonly data: SimpleEvent<T> = new StreamEvent<T>(this.isOpen);
  readonly error: SimpleEvent<Error> = new StreamEvent<Error>(this.isOpen);
  readonly end: SimpleEvent = new StreamEvent<void>(this.isOpen);

  constructor() {
    // The first subscriber: whatever the readers do at the end, the source is released by then.
    this.end.subscribe(() => this.close());
  }

  onStart(open: OpenStream): void {
    this.open = open;
  }

  /** For who waits for the end: a stream that falls silent before it has failed. */
  expectEnd(): void {
    const expectMore = () => {
      clearTimeout(this.silence);
      this.silence = setTimeout(() => this.fail('The stream fell silent'), ANSWER_MS);
    };
    this.data.subscribe(expectMore);
    expectMore();
  }

  /** A source that can't be opened gives an error and the end. */
  start(): void {
    if (this.phase !== 'unstarted') return;
    this.phase = 'open';
    try {
      const release = this.open?.();
      if (release instanceof Promise) release.then(this.keepRelease, this.fail);
      else this.keepRelease(release);
    } catch (error) {
      this.fail(error);
    }
  }

  /** Stops the delivery and releases the source. It doesn't trigger `end`. */
  close(): void {
    this.phase = 'closed';
    clearTimeout(this.silence);
    const release = this.release;
    this.release = undefined;
    release?.();
  }

  private readonly keepRelease = (release: Release) => {
    this.release = release ?? undefined;
    if (this.phase === 'closed') this.close();
  };

  /** The source has failed and gives nothing more: an error, then the end. */
  readonly fail = (error: unknown): void => {
    this.error.trigger(toError(error));
    this.end.trigger();
  };
}
