import type { QueryResult } from '../runQuery';
import type { Fragment, FragmentProps } from './Fragment';

/** Fetched props and the fragment they are for. */
export interface FragmentResult<T> {
  readonly id: string;
  readonly props: FragmentProps<T>;
}

/** What the fetch of a store's whole content gives: the props to apply, or an error. */
export interface SeedResult<T> {
  readonly data?: FragmentProps<T>;
  readonly error?: Error;
}

/** Applies fetched props to a fragment, whose data may be made from the fetched item. */
export type FragmentUpdater<T, Item = T> = (fragment: Fragment<T>, props: FragmentProps<Item>) => void;

/** Applies results to the fragments of a store, as one change. */
export type ApplyFragmentResults<T> = <Item>(
  results: readonly FragmentResult<Item>[],
  updater: FragmentUpdater<T, Item>,
) => void;

/** Lays fields over the props of fragments, as one change. */
export type UpdateFragments<T> = (fragments: readonly Fragment<T>[], props: FragmentProps<T>) => void;

/** Keeps the data that a fragment has when the new props bring none. */
export function defaultFragmentUpdater<T>(fragment: Fragment<T>, props: FragmentProps<T>): void {
  fragment.update({ ...props, data: props.data ?? fragment.data });
}

export function loadedProps<T>(data: T): FragmentProps<T> {
  return { data, loading: false, uninitialized: false };
}

export function toSingletonFragmentResult<T>({ data, error }: QueryResult<T>): SeedResult<T> {
  return data === undefined ? { error } : { data: loadedProps(data), error };
}

export function toFragmentResultList<T>(
  items: readonly T[] | undefined,
  toId: (item: T) => string,
): FragmentResult<T>[] {
  return (items ?? []).map((item) => ({ id: toId(item), props: loadedProps(item) }));
}

export function queryResultToFragmentProps<T>({
  data,
  error,
  loading,
  skipped,
}: QueryResult<T>): FragmentProps<T> {
  return { data, error, loading, uninitialized: skipped };
}
