import { untracked } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import type { OptimizedObservableMap } from '#/base/OptimizedObservableMap';

/**
 * Sets the key before the server has agreed, or deletes it when there is no value. The returned function puts back
 * what was there, unless somebody who knows better has changed it since.
 */
export function changeOptimistically<V>(
  collection: OptimizedObservableMap<string, V> | undefined,
  key: string,
  value?: V,
): Disposer {
  const put = (next?: V) => {
    if (next === undefined) collection?.delete(key);
    else collection?.set(key, next);
  };
  const read = () => untracked(() => collection?.get(key));
  const previous = read();
  put(value);
  return () => {
    if (read() === value) put(previous);
  };
}
