import type { FragmentProps } from './Fragment';

/** What several fragments are together. */
export interface FragmentsState<T = never> {
  /** Every one of them has data. */
  readonly hasData: boolean;
  readonly loading: boolean;
  readonly uninitialized: boolean;
  /** The first error among them. */
  readonly error?: Error;
  /** The data of those that have any. */
  readonly data?: T[];
}

/** A fragment, its props, or a state already combined. */
export type FragmentLike = FragmentProps<unknown> | FragmentsState<unknown>;

export function isFragmentsState(value: unknown): value is FragmentsState<unknown> {
  return typeof value === 'object' && value !== null && 'hasData' in value;
}

export function hasFragmentData(value: FragmentLike): boolean {
  return isFragmentsState(value) ? value.hasData : value.data !== undefined;
}

export function fragmentsState(fragments: readonly FragmentLike[]): FragmentsState {
  // Reads every input, so that whoever derives from the result follows them all.
  const states = fragments.map((fragment) => ({
    hasData: hasFragmentData(fragment),
    loading: Boolean(fragment.loading),
    uninitialized: Boolean(fragment.uninitialized),
    error: fragment.error,
  }));
  return {
    hasData: states.every(({ hasData }) => hasData),
    loading: states.some(({ loading }) => loading),
    uninitialized: states.some(({ uninitialized }) => uninitialized),
    error: states.find(({ error }) => error)?.error,
  };
}

/** The data of the fragments that have any. */
export function flatMap<T>(fragments: readonly FragmentProps<T>[]): T[] {
  return fragments.flatMap(({ data }) => (data === undefined ? [] : [data]));
}

export function getFragmentsStateWithData<T>(
  fragments: readonly FragmentProps<T>[],
): FragmentsState<T> & { data: T[] } {
  return { ...fragmentsState(fragments), data: flatMap(fragments) };
}
