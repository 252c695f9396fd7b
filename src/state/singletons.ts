import { createKeys, type TolvaSingleton } from './descriptors';
import type { Tolva } from './Tolva';
import { useTolva } from './TolvaRoot';

const nextSingletonKey = createKeys();

/** An object that the store makes on its first read and keeps, and the accessor with which screen parts read it. */
export function tolvaSingleton<T>(options: {
  debugName: string;
  create: (tolva: Tolva) => T;
}): [TolvaSingleton<T>, () => T] {
  const descriptor: TolvaSingleton<T> = {
    kind: 'tolvaSingleton',
    key: nextSingletonKey(options.debugName),
    create: options.create,
  };
  return [descriptor, () => useTolva().get(descriptor)];
}

/** An object made elsewhere, which start-up puts into the store. */
export function tolvaExternalSingleton<T>(options: { debugName: string }): [TolvaSingleton<T>, () => T] {
  const result = tolvaSingleton<T>({
    debugName: options.debugName,
    create: () => {
      throw new Error(`External singleton '${result[0].key}' needs to be added to tolva before use`);
    },
  });
  return result;
}
