/*
 * Builds plain objects that describe pieces of state; a descriptor holds a default or a way to get
 * the value, while the current value is read and set through a `Tolva`. The factories tag each
 * descriptor with a `kind`, by which the readable unions can be narrowed, and draw its `key` from
 * a running counter. Calling a factory twice with the same options therefore gives two different
 * keys, so a descriptor has to be made once and shared, not rebuilt where it is used.
 */
import { IF_DEV } from '#/base/buildFlags';
import type { Tolva } from './Tolva';

export type Equals<T> = (a: T, b: T) => boolean;

/** A new value, or a function that makes it from the current one. */
export type ValueOrUpdater<T> = T | ((current: T) => T);

export interface TolvaState<T> {
  readonly kind: 'tolvaState';
  readonly key: string;
  readonly defaultValue: () => T;
  readonly equals?: Equals<T>;
  /** Whether the value belongs to the signed-in user and is reset when the sign-in ends. */
  readonly userBound: boolean;
}

export interface TolvaCache<T> extends TolvaState<T> {
  /** Milliseconds for which the value outlives its last reader. */
  readonly ttl: number;
}

export interface TolvaStateMap<T> {
  readonly kind: 'tolvaStateMap';
  readonly key: string;
  readonly defaultValue: (itemKey: string) => T;
  readonly equals?: Equals<T>;
  readonly userBound: boolean;
}

/** How a derived value reads other state. */
export interface TolvaProps {
  readonly get: <T>(descriptor: TolvaReadable<T>) => T;
  readonly getItem: <T>(descriptor: TolvaReadableMap<T>, itemKey: string) => T;
}

export interface TolvaComputed<T> {
  readonly kind: 'tolvaComputed';
  readonly key: string;
  readonly get: (props: TolvaProps) => T;
  readonly equals?: Equals<T>;
}

export interface TolvaComputedMap<T> {
  readonly kind: 'tolvaComputedMap';
  readonly key: string;
  readonly get: (itemKey: string, props: TolvaProps) => T;
  readonly equals?: Equals<T>;
}

export interface TolvaSingleton<T> {
  readonly kind: 'tolvaSingleton';
  readonly key: string;
  readonly create: (tolva: Tolva) => T;
}

export type TolvaReadable<T> = TolvaState<T> | TolvaComputed<T> | TolvaSingleton<T>;
export type TolvaReadableMap<T> = TolvaStateMap<T> | TolvaComputedMap<T>;

/** Gives each descriptor of one family its own key. */
export function createKeys(): (debugName: string) => string {
  let count = 0;
  // The number depends on the order in which descriptors are created, so a key can't serve as a
  // lasting name in storage. The first call of a family gets 0, the next 1.
  return (debugName) => `${IF_DEV(debugName, '')}${count++}`;
}

/**
 * Plain, cached and mapped state draw from one counter and both computed kinds from another, so
 * the same number can occur in both families.
 */
const nextStateKey = createKeys();
const nextComputedKey = createKeys();

interface StateOptions<Default, T> {
  debugName: string;
  default: Default;
  equals?: Equals<T>;
  userBound?: boolean;
}

interface ComputedOptions<Get, T> {
  debugName: string;
  get: Get;
  equals?: Equals<T>;
}

export function tolvaState<T>(options: StateOptions<T, T>): TolvaState<T> {
  const { debugName, default: defaultValue, equals, userBound = false } = options;
  return {
    kind: 'tolvaState',
    key: nextStateKey(debugName),
    // Hands out the same reference on each call, so an object given as default must not be
    // mutated: a later reset would bring back the changed object.
    defaultValue: () => defaultValue,
    equals,
    userBound,
  };
}

const DEFAULT_TTL_MS = 1000;

/** A value that is let go when nobody reads it any more. */
export function tolvaCache<T>(options: StateOptions<T, T> & { ttl?: number }): TolvaCache<T> {
  // The spread keeps the kind `tolvaState`, so only the presence of `ttl` tells a cache apart.
  // With `??` a `ttl` of 0 stays 0; leaving it out gives 1000.
  return { ...tolvaState(options), ttl: options.ttl ?? DEFAULT_TTL_MS };
}

export function tolvaStateMap<T>(options: StateOptions<(itemKey: string) => T, T>): TolvaStateMap<T> {
  const { debugName, default: defaultValue, equals, userBound = false } = options;
  // Unlike in `tolvaState`, the default is already a function here, so it is passed on unwrapped
  // and can give each item key its own value.
  return { kind: 'tolvaStateMap', key: nextStateKey(debugName), defaultValue, equals, userBound };
}

export function tolvaComputed<T>(options: ComputedOptions<TolvaComputed<T>['get'], T>): TolvaComputed<T> {
  const { debugName, get, equals } = options;
  return { kind: 'tolvaComputed', key: nextComputedKey(debugName), get, equals };
}

export function tolvaComputedMap<T>(
  options: ComputedOptions<TolvaComputedMap<T>['get'], T>,
): TolvaComputedMap<T> {
  const { debugName, get, equals } = options;
  return { kind: 'tolvaComputedMap', key: nextComputedKey(debugName), get, equals };
}
