/*
 * Lets components read fragments as props that also count as loading while first data is awaited.
 * The hooks that take a store get or make the fragments during the render and pass them on to the
 * hooks that take fragments. These read the fragments' fields in the render, so that `observer`
 * follows them, and add the flag of `useWaitForFragments`, which an effect ends once the fragments
 * settle or the patience runs out.
 */
import { untracked } from 'mobx';
import { useEffect, useMemo, useState } from 'react';
import type { FragmentProps, ReadableFragment } from './Fragment';
import { fragmentsState, getFragmentsStateWithData, type FragmentsState } from './fragmentsState';
import type { FragmentStore } from './FragmentStore';
import { FragmentPatience, fragmentsPromise } from './fragmentWaits';
import type { SingletonFragmentStore } from './SingletonFragmentStore';

/** Whether first data is still being waited for. */
export function useWaitForFragments(
  fragments: readonly ReadableFragment<unknown>[],
  patience: FragmentPatience,
): boolean {
  const ids = fragments.map(({ id }) => id).join();
  // One object for each wait; lists are often made anew in each render, so their ids tell them apart.
  // eslint-disable-next-line react-hooks/exhaustive-deps
  const wait = useMemo(() => ({ fragments, patience }), [ids, patience]);
  // Holds the finished wait itself and not a boolean, so a new wait counts as unfinished from its
  // first render, with nothing to set back.
  const [finishedWait, setFinishedWait] = useState<unknown>();

  useEffect(() => {
    if (wait.patience === FragmentPatience.None) return undefined;
    let isCancelled = false;
    void fragmentsPromise(wait.fragments, wait.patience).then(() => {
      if (!isCancelled) setFinishedWait(wait);
    });
    // A wait that was replaced or unmounted can still resolve later; the flag keeps it from
    // setting state.
    return () => {
      isCancelled = true;
    };
  }, [wait]);

  // Data ends the waiting in the very render that sees it, before the promise has resolved. An
  // empty list has all its data and is not waited for.
  return (
    patience !== FragmentPatience.None &&
    finishedWait !== wait &&
    !untracked(() => fragmentsState(fragments).hasData)
  );
}

export function useWaitForFragment(fragment: ReadableFragment<unknown>, patience: FragmentPatience): boolean {
  return useWaitForFragments([fragment], patience);
}

/** The fragment's props, loading also while first data is being waited for. For parts wrapped by `observer`. */
export function useFragmentPropsForFragment<T>(
  fragment: ReadableFragment<T>,
  patience: FragmentPatience,
): FragmentProps<T> {
  const isWaiting = useWaitForFragment(fragment, patience);
  // `loading` comes after the spread, so that the wait overrides the fragment's own value.
  return { ...fragment.toProps(), loading: Boolean(fragment.loading) || isWaiting };
}

export function useFragmentsStateForFragments<T>(
  fragments: readonly ReadableFragment<T>[],
  patience: FragmentPatience,
): FragmentsState<T> & { data: T[] } {
  const isWaiting = useWaitForFragments(fragments, patience);
  const state = getFragmentsStateWithData(fragments);
  return { ...state, loading: state.loading || isWaiting };
}

export function useFragmentProps<T>(
  id: string,
  store: FragmentStore<T>,
  patience: FragmentPatience,
): FragmentProps<T> {
  return useFragmentPropsForFragment(store.get(id), patience);
}

export function useFragmentsState<T>(
  ids: readonly string[],
  store: FragmentStore<T>,
  patience: FragmentPatience,
): FragmentsState<T> & { data: T[] } {
  return useFragmentsStateForFragments(store.getByIds(ids), patience);
}

export function useSingletonFragmentProps<T>(
  store: SingletonFragmentStore<T>,
  patience: FragmentPatience,
): FragmentProps<T> {
  return useFragmentPropsForFragment(store.get(), patience);
}
