import type { DeepPartial } from '#/base/message';

type Handler<Arguments extends unknown[]> = (...received: Arguments) => void;

/** Each event holds one handler, the latest registered; layers that observe an event chain to the next one. */
export interface ServerStreamHandle<Res> {
  onData(handler: Handler<[Res, ...unknown[]]>): void;
  onEnd(handler: Handler<unknown[]>): void;
  onError(handler: Handler<[unknown, ...unknown[]]>): void;
  /** Abandons the call: no event follows. */
  cancel(): void;
}

export interface BidiStreamHandle<Req, Res> extends ServerStreamHandle<Res> {
  write(message: DeepPartial<Req>): void;
}

/** One streaming call. It ends once: nothing is delivered after its end, its failure or its cancelling. */
export class StreamCall<Res> implements ServerStreamHandle<Res> {
  private dataHandler?: Handler<[Res, ...unknown[]]>;
  private endHandler?: Handler<unknown[]>;
  private errorHandler?: Handler<[unknown, ...unknown[]]>;
  private isOpen = true;

  /** Reads with `deliver` until the call is over; `abandon` releases the connection. */
  constructor(
    read: (deliver: (message: Res) => void) => Promise<void>,
    private readonly abandon: () => void,
  ) {
    // A macrotask later every awaiting layer holds the handle and has registered its handlers.
    setTimeout(() => void this.run(read), 0);
  }

  onData(handler: Handler<[Res, ...unknown[]]>): void {
    this.dataHandler = handler;
  }

  onEnd(handler: Handler<unknown[]>): void {
    this.endHandler = handler;
  }

  onError(handler: Handler<[unknown, ...unknown[]]>): void {
    this.errorHandler = handler;
  }

  cancel(): void {
    this.finish();
  }

  private async run(read: (deliver: (message: Res) => void) => Promise<void>): Promise<void> {
    if (!this.isOpen) return;
    try {
      await read((message) => {
        if (this.isOpen) this.dataHandler?.(message);
      });
    } catch (error) {
      if (this.finish()) this.errorHandler?.(error);
      return;
    }
    if (this.finish()) this.endHandler?.();
  }

  private finish(): boolean {
    const wasOpen = this.isOpen;
    this.isOpen = false;
    if (wasOpen) this.abandon();
    return wasOpen;
  }
}
