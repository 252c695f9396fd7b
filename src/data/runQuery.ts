import { WARN_INTERNAL } from '#/base/logging';
import { toError } from '#/base/toError';
import type { Schema } from '#/schema/t';
import { ValidationError } from '#/schema/ValidationError';

/** The outcome of one call to a service: data or an error. */
export interface QueryResult<T> {
  data?: T;
  error?: Error;
  loading: boolean;
  /** The call was not made. */
  skipped: boolean;
  /** Milliseconds since the epoch. */
  timestamp?: number;
  /** Milliseconds from the call to the result. */
  duration?: number;
}

export interface QueryOptions<Answer, T> {
  /** Service and method, as in "Friends.ListFriends". */
  debugName?: string;
  /** Takes the place of the schema's own test; throws when the answer is invalid. */
  validateResponse?: (schema: Schema<Answer>, answer: unknown) => Answer;
  transformResponse?: (answer: Answer) => T;
}

function validate<Answer>(schema: Schema<Answer>, answer: unknown): Answer {
  if (!schema.validate(answer)) throw ValidationError.of(schema);
  return answer;
}

/** Calls a service, which answers at once or by a promise, checks and transforms its answer, and turns every failure into a result. Never rejects. */
export async function runQuery<Answer, T = Answer>(
  query: () => unknown,
  schema: Schema<Answer>,
  options: QueryOptions<Answer, T> = {},
): Promise<QueryResult<T>> {
  const { debugName, validateResponse = validate, transformResponse } = options;
  const start = Date.now();
  const settled = () => {
    const timestamp = Date.now();
    return { loading: false, skipped: false, timestamp, duration: timestamp - start };
  };
  try {
    const answer = validateResponse(schema, await query());
    const data = transformResponse ? transformResponse(answer) : (answer as unknown as T);
    return { data, ...settled() };
  } catch (error) {
    WARN_INTERNAL('runQuery', { debugName, error });
    return { error: toError(error), ...settled() };
  }
}
