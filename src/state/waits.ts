import { autorun } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { untrackedContext } from './untrackedContext';

/** The message of the error that a timed-out wait reports. */
export const WHEN_TIMEOUT = 'WHEN_TIMEOUT';

/** Anything but null and absence. */
type Present = NonNullable<unknown>;

interface WaitOptions {
  /** Milliseconds after which the wait gives up. */
  timeout?: number;
  onError?: (error: unknown) => void;
}

interface Wait<Ready> {
  /** Runs the effect once, with the first value that is ready; returns what cancels the wait or undoes the effect. */
  <T>(getter: () => T, effect: (value: T & Ready) => Disposer | void, options?: WaitOptions): Disposer;
  promise<T>(getter: () => T, options?: { timeout?: number }): Promise<T & Ready>;
}

function createWait<Ready>(isReady: (value: unknown) => boolean): Wait<Ready> {
  function wait<T>(
    getter: () => T,
    effect: (value: T & Ready) => Disposer | void,
    options?: WaitOptions,
  ): Disposer {
    let isOver = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let cleanUp: Disposer | void;

    const stop = autorun(
      (run) => {
        const value = getter();
        if (!isReady(value)) return;
        isOver = true;
        run.dispose();
        clearTimeout(timer);
        cleanUp = untrackedContext(() => effect(value as T & Ready));
      },
      { onError: options?.onError },
    );

    if (!isOver && options?.timeout !== undefined) {
      timer = setTimeout(() => {
        stop();
        options.onError?.(new Error(WHEN_TIMEOUT));
      }, options.timeout);
    }

    return () => {
      stop();
      clearTimeout(timer);
      const run = cleanUp;
      cleanUp = undefined;
      run?.();
    };
  }

  wait.promise = <T>(getter: () => T, options?: { timeout?: number }) =>
    new Promise<T & Ready>((resolve, reject) => {
      wait(getter, (value) => resolve(value), { timeout: options?.timeout || undefined, onError: reject });
    });

  return wait;
}

/** Null counts as ready. */
export const whenDefined = createWait<Present | null>((value) => value !== undefined);
/** An absent value counts as ready. */
export const whenNonNull = createWait<Present | undefined>((value) => value !== null);
export const whenTruthy = createWait<Present>(Boolean);
