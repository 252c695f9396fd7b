import { BaseStream } from './BaseStream';

/** A streaming call of the transport. */
export interface ReadableCall<Message> {
  onData(callback: (message: Message) => void): void;
  onError(callback: (error: unknown) => void): void;
  onEnd(callback: () => void): void;
  cancel(): void;
}

/** The open function starts the call, and may write its first requests before the stream flows. */
export function grpcReadableStreamToBaseStream<Message, T>(
  open: () => Promise<ReadableCall<Message>>,
  map: (message: Message) => T,
): BaseStream<T> {
  const stream = new BaseStream<T>();
  stream.onStart(async () => {
    const call = await open();
    call.onData((message) => stream.data.trigger(map(message)));
    call.onError((error) => stream.fail(error));
    call.onEnd(() => stream.end.trigger());
    return () => call.cancel();
  });
  return stream;
}
