import { type QueryResult, toError } from '#/data/runQuery';

/** The result of an action that failed, whose callers never see it reject. */
export const failedResult = (error: unknown): QueryResult<never> => ({
  error: toError(error),
  loading: false,
  skipped: false,
});
