import { Disposers, type Disposer } from '#/base/Disposers';
import type { BaseStream } from '#/streams/BaseStream';

export interface StreamHandlers<T> {
  onStreamData?: (item: T) => void;
  onStreamError?: (error: Error) => void;
  onStreamEnd?: () => void;
  /** Releasing the handlers leaves the stream open. */
  keepAliveStreamOnDispose?: boolean;
}

/** Attaches handlers and starts the stream. The returned function releases them and closes it. */
export function handleStream<T>(stream: BaseStream<T>, handlers: StreamHandlers<T>): Disposer {
  const { onStreamData, onStreamError, onStreamEnd, keepAliveStreamOnDispose } = handlers;
  const disposers = new Disposers();
  disposers.add(
    stream.end.subscribe(() => {
      onStreamEnd?.();
      disposers.disposeAll();
    }),
  );
  if (onStreamData) disposers.add(stream.data.subscribe(onStreamData));
  if (onStreamError) disposers.add(stream.error.subscribe(onStreamError));
  if (!keepAliveStreamOnDispose) disposers.add(() => stream.close());
  stream.start();
  return disposers.disposeAll;
}
