import type { Schema } from './t';

/** Says why a value isn't what its schema declares. */
export class ValidationError extends Error {
  override readonly name = 'ValidationError';

  /** Call it right after the failed test. */
  static of(schema: Schema<unknown>): ValidationError {
    return new ValidationError(schema.getLastErrors().join(', '));
  }
}
