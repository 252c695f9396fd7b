import { BaseStream } from './BaseStream';

/** For the schemas of streaming answers. */
export function isStream() {
  return (value: unknown): value is BaseStream<unknown> => value instanceof BaseStream;
}
