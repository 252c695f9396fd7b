import { Disposers } from '#/base/Disposers';
import { WARN_INTERNAL } from '#/base/logging';
import type { BaseStream } from '#/streams/BaseStream';
import { handleStream, type StreamHandlers } from './handleStream';

/** Fills a store until it is disposed. What it was waiting for by then is dropped. */
export abstract class StrategyExecutor {
  protected readonly disposers = new Disposers();

  constructor(private readonly storeName = '') {}

  readonly dispose = (): void => this.disposers.disposeAll();

  /** Reads the stream until it ends or the strategy is disposed. */
  protected readStream<T>(stream: BaseStream<T>, handlers: StreamHandlers<T>): void {
    const close = () => stream.close();
    this.disposers.add(close);
    handleStream(stream, {
      ...handlers,
      onStreamEnd: () => {
        this.disposers.remove(close);
        handlers.onStreamEnd?.();
      },
    });
  }

  protected warn(strategy: string, error: unknown): void {
    WARN_INTERNAL(`FragmentStore<${this.storeName}>`, { strategy, error });
  }
}
