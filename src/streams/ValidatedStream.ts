/*
 * Puts a schema check in front of the transform, so that `map` sees only items that passed.
 */
import { WARN_INTERNAL } from '#/base/logging';
import type { Schema } from '#/schema/t';
import { ValidationError } from '#/schema/ValidationError';
import type { BaseStream } from './BaseStream';
import { TransformedStream } from './TransformedStream';

/** Drops the items that aren't what the schema declares. */
export class ValidatedStream<Item, T = Item> extends TransformedStream<unknown, T> {
  constructor(
    source: BaseStream<unknown>,
    schema: Schema<Item>,
    map: (item: Item) => T = (item) => item as unknown as T,
  ) {
    super(source, (item, stream) => {
      // A failed item triggers neither `error` nor `end`: of 1, 'x', 2 under a number schema, 1
      // and 2 still arrive.
      if (schema.validate(item)) stream.data.trigger(map(item));
      else WARN_INTERNAL('ValidatedStream: invalid data', { error: ValidationError.of(schema) });
    });
  }
}
