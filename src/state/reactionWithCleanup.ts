import { reaction, type IEqualsComparer } from 'mobx';
import type { Disposer } from '#/base/Disposers';

export type ChangeCallback<T> = (value: T, previous: T | undefined) => void;
export type CallbackWithCleanup<T> = (value: T, previous: T | undefined) => Disposer | void;

/** A reaction whose callback may return what undoes it, before its next run and at the end. */
export function reactionWithCleanup<T>(
  read: () => T,
  callback: CallbackWithCleanup<T>,
  options: { equals: IEqualsComparer<T>; fireImmediately: boolean },
): Disposer {
  let cleanUp: Disposer | void;
  const runCleanUp = () => {
    const run = cleanUp;
    cleanUp = undefined;
    run?.();
  };
  const stop = reaction(
    read,
    (value, previous) => {
      runCleanUp();
      cleanUp = callback(value, previous);
    },
    options,
  );
  return () => {
    stop();
    runCleanUp();
  };
}
