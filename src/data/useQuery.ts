import { observable, runInAction } from 'mobx';
import { type DependencyList, useCallback, useEffect, useMemo, useState } from 'react';
import type { Schema } from '#/schema/t';
import { type TolvaState, useTolva } from '#/state';
import { type QueryResult, runQuery } from './runQuery';

interface FetchOptions<Answer, T, Argument> {
  transformResponse?: (answer: Answer) => T;
  debugName?: string;
  /** False: the call may not run yet. */
  queryIsReady?: boolean;
  onSuccess?: (result: QueryResult<T>, argument?: Argument) => void;
  onError?: (result: QueryResult<T>, argument?: Argument) => void;
}

interface QueryOptions<Answer, T, Argument> extends FetchOptions<Answer, T, Argument> {
  /** Holds the result in the store, where several screen parts share it. */
  cache?: TolvaState<QueryResult<T>>;
  skipQueryOnMount?: boolean;
}

type Query<Answer, Argument> = (argument?: Argument) => Promise<Answer>;
type Fetch<T, Argument> = (argument?: Argument) => Promise<QueryResult<T>>;

/** Where a query keeps its latest result. */
interface Holder<T> {
  get(): QueryResult<T>;
  set(result: QueryResult<T>): void;
}

const notRun = { loading: false, skipped: true };

/**
 * Runs a call and holds its outcome; for parts wrapped in `observer`. Unless told otherwise the call runs by
 * itself, once it is ready and again whenever the dependencies or one of the given functions change, so
 * these must be stable.
 */
export function useQuery<Answer, T = Answer, Argument = void>(
  query: Query<Answer, Argument>,
  dependencies: DependencyList,
  schema: Schema<Answer>,
  options: QueryOptions<Answer, T, Argument> = {},
): QueryResult<T> & { fetch?: Fetch<T, Argument> } {
  const { cache, skipQueryOnMount = false } = options;
  const run = useFetch(query, dependencies, schema, options);
  const holder = useHolder(cache);

  const fetch = useMemo<Fetch<T, Argument> | undefined>(
    () =>
      run &&
      (async (argument) => {
        const loading = { ...holder.get(), loading: true, skipped: false };
        holder.set(loading);
        const outcome = await run(argument);
        // A newer run, a reset or a sign-out has put another result in place of this run's mark.
        if (holder.get() === loading) holder.set(outcome);
        return outcome;
      }),
    [holder, run],
  );

  useEffect(() => {
    if (!skipQueryOnMount) void fetch?.();
  }, [fetch, skipQueryOnMount]);

  const held = holder.get();
  return useMemo(() => ({ ...held, fetch }), [fetch, held]);
}

/** Hands out the call's run function, which never rejects, while the call is ready. */
export function useFetch<Answer, T = Answer, Argument = void>(
  query: Query<Answer, Argument>,
  dependencies: DependencyList,
  schema: Schema<Answer>,
  options: FetchOptions<Answer, T, Argument> = {},
): Fetch<T, Argument> | undefined {
  const { transformResponse, debugName, queryIsReady = true, onSuccess, onError } = options;
  // eslint-disable-next-line react-hooks/exhaustive-deps, react-hooks/use-memo -- the caller lists what its query depends on
  const stableQuery = useCallback(query, dependencies);
  const run = useCallback<Fetch<T, Argument>>(
    async (argument) => {
      const result = await runQuery(() => stableQuery(argument), schema, { transformResponse, debugName });
      if (result.error) onError?.(result, argument);
      else if (result.data) onSuccess?.(result, argument);
      return result;
    },
    [debugName, onError, onSuccess, schema, stableQuery, transformResponse],
  );
  return queryIsReady ? run : undefined;
}

function useHolder<T>(cache: TolvaState<QueryResult<T>> | undefined): Holder<T> {
  const tolva = useTolva();
  const [own] = useState(() => observable.box<QueryResult<T>>(notRun, { deep: false }));
  return useMemo(
    () =>
      cache
        ? { get: () => tolva.get(cache), set: (result) => tolva.set(cache, result) }
        : { get: () => own.get(), set: (result) => runInAction(() => own.set(result)) },
    [cache, own, tolva],
  );
}
