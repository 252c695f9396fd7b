import { Disposable } from '#/base/Disposable';
import { Disposers, type Disposer } from '#/base/Disposers';
import { WARN_INTERNAL } from '#/base/logging';
import type { BaseStream } from '#/streams/BaseStream';
import { handleStream, type StreamHandlers } from './handleStream';

/** Fills a store until it is disposed. What it was waiting for by then is dropped. */
export abstract class StrategyExecutor {
  protected readonly disposers = new Disposers();

  constructor(private readonly storeName = '') {}

  readonly dispose = (): void => this.disposers.disposeAll();

  /** Reads the stream until it ends, the strategy is disposed, or a handler calls the function it was made with. */
  protected withStream<T>(
    stream: BaseStream<T>,
    createHandlers: (release: Disposer) => StreamHandlers<T>,
  ): void {
    const reading = new Disposable();
    const release = () => this.disposers.dispose(reading.dispose);
    const handlers = createHandlers(release);
    this.disposers.add(reading.dispose);
    // A stream may end while it starts, so what was attached may have to go at once.
    reading.addDisposer(
      handleStream(stream, {
        ...handlers,
        onStreamEnd: () => {
          release();
          handlers.onStreamEnd?.();
        },
      }),
    );
  }

  protected warn(strategy: string, error: unknown): void {
    WARN_INTERNAL(`FragmentStore<${this.storeName}>`, { strategy, error });
  }
}
