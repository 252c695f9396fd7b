import { useEffect } from 'react';
import type { Schema } from '#/schema/t';
import type { BaseStream } from './BaseStream';
import { ValidatedStream } from './ValidatedStream';

/** Attaches the screen part to a stream for as long as it is shown. */
export function useValidatedStream<T>(
  stream: BaseStream<unknown> | undefined,
  schema: Schema<T>,
  onData: (item: T) => void,
  onError?: (error: Error) => void,
): void {
  useEffect(() => {
    if (!stream) return undefined;
    const validated = new ValidatedStream<T>(stream, schema);
    validated.data.subscribe(onData);
    validated.error.subscribe((error) => {
      console.error('Stream error', error);
      onError?.(error);
    });
    // A step later: mounted twice in development, the part closes its first stream before that starts the source.
    void Promise.resolve().then(() => validated.start());
    return () => validated.close();
  }, [stream, schema, onData, onError]);
}
