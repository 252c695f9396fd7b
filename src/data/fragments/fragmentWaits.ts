import { whenTruthy } from '#/state';
import type { FragmentProps, ReadableFragment } from './Fragment';
import { getFragmentsStateWithData, type FragmentsState } from './fragmentsState';

/** How long a reader waits for first data, in milliseconds. */
export enum FragmentPatience {
  None = 0,
  Row = 1000,
  Page = 8000,
  Process = 10000,
}

/** Whether waiting can bring nothing more: there is data, or none could be had for a while. */
function isSettled({ data, loading, uninitialized }: FragmentProps<unknown>): boolean {
  return data !== undefined || !(loading || uninitialized);
}

function wait<Result>(isOver: () => boolean, patience: number, read: () => Result): Promise<Result> {
  if (!patience) return Promise.resolve(read());
  return new Promise((resolve) => {
    const finish = () => resolve(read());
    whenTruthy(isOver, finish, { timeout: patience, onError: finish });
  });
}

/** Gives the props once the fragment has settled, at the latest when the patience has run out. Never rejects. */
export function fragmentPromise<T>(
  fragment: ReadableFragment<T>,
  patience: number = FragmentPatience.Process,
): Promise<FragmentProps<T>> {
  return wait(
    () => isSettled(fragment),
    patience,
    () => fragment.toProps(),
  );
}

/** The same for several; the result's `data` holds what has loaded. */
export function fragmentsPromise<T>(
  fragments: readonly FragmentProps<T>[],
  patience: number = FragmentPatience.Process,
): Promise<FragmentsState<T> & { data: T[] }> {
  return wait(
    () => fragments.every(isSettled),
    patience,
    () => getFragmentsStateWithData(fragments),
  );
}
