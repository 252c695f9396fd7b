/*
 * Gives React components access to the store that `TolvaRoot` provides. Getters read while
 * rendering, so a component has to be a MobX `observer` to render again on a change. Setters and
 * resetters are memoised and don't subscribe the component to anything. Subscriptions and cache
 * holds live in effects, which hand the store's disposer back to React as their clean-up.
 */
import { transaction } from 'mobx';
import { useCallback, useEffect, type DependencyList } from 'react';
import type { Disposer } from '#/base/Disposers';
import type {
  TolvaCache,
  TolvaProps,
  TolvaReadable,
  TolvaReadableMap,
  TolvaState,
  TolvaStateMap,
  ValueOrUpdater,
} from './descriptors';
import type { ChangeCallback } from './reactionWithCleanup';
import type { Tolva } from './Tolva';
import { useTolva } from './TolvaRoot';

type Setter<T> = (value: ValueOrUpdater<T>) => void;

export function useTolvaGet<T>(descriptor: TolvaReadable<T>): T {
  return useTolva().get(descriptor);
}

export function useTolvaGetItem<T>(descriptor: TolvaReadableMap<T>, itemKey: string): T {
  return useTolva().getItem(descriptor, itemKey);
}

export function useTolvaSet<T>(descriptor: TolvaState<T>): Setter<T> {
  const tolva = useTolva();
  // The same function from render to render while descriptor and store stay the same, so it can be
  // passed on or listed as a dependency.
  return useCallback((value) => tolva.set(descriptor, value), [descriptor, tolva]);
}

export function useTolvaSetItem<T>(descriptor: TolvaStateMap<T>, itemKey: string): Setter<T> {
  const tolva = useTolva();
  // A different `itemKey` gives a new setter, while an old one keeps writing to its old item.
  return useCallback((value) => tolva.setItem(descriptor, itemKey, value), [descriptor, itemKey, tolva]);
}

export function useTolvaReset<T>(descriptor: TolvaState<T>): () => void {
  const tolva = useTolva();
  return useCallback(() => tolva.reset(descriptor), [descriptor, tolva]);
}

export function useTolvaResetItem<T>(descriptor: TolvaStateMap<T>, itemKey: string): () => void {
  const tolva = useTolva();
  return useCallback(() => tolva.resetItem(descriptor, itemKey), [descriptor, itemKey, tolva]);
}

export function useTolvaGetSet<T>(descriptor: TolvaState<T>): [T, Setter<T>] {
  return [useTolvaGet(descriptor), useTolvaSet(descriptor)];
}

export function useTolvaGetSetResetItem<T>(
  descriptor: TolvaStateMap<T>,
  itemKey: string,
): [T, Setter<T>, () => void] {
  return [
    useTolvaGetItem(descriptor, itemKey),
    useTolvaSetItem(descriptor, itemKey),
    useTolvaResetItem(descriptor, itemKey),
  ];
}

/** Holds the cache value while the screen part is shown. */
export function useTolvaSetCache<T>(descriptor: TolvaCache<T>): Setter<T> {
  const tolva = useTolva();
  // When the part goes, the value is reset at once if nothing else reads it, else once its last
  // reader has been gone for the `ttl`.
  useEffect(() => tolva.keepAlive(descriptor), [descriptor, tolva]);
  return useTolvaSet(descriptor);
}

/**
 * A handler over the store: the factory gets untracked reads and returns what each call runs, as one transaction.
 * Only the inputs renew it.
 */
export function useTolvaCallback<Arguments extends unknown[], Result>(
  factory: (props: TolvaProps) => (...callArguments: Arguments) => Result,
  inputs: DependencyList,
): (...callArguments: Arguments) => Result {
  const tolva = useTolva();
  // The factory runs at each call, not while rendering, so its reads are current. The transaction
  // ends when the handler returns: writes after an `await` in it fall outside.
  return useCallback(
    (...callArguments: Arguments) =>
      transaction(() => factory(tolva.computedPropsUntracked)(...callArguments)),
    // eslint-disable-next-line react-hooks/exhaustive-deps, react-hooks/use-memo -- the caller names what the factory uses
    [...inputs, tolva],
  );
}

/** Subscribes while the screen part is shown, anew when the inputs change. */
function useSubscription(subscribe: (tolva: Tolva) => Disposer, inputs: DependencyList) {
  // The spread inputs need the same length in each render, as React compares them position by
  // position.
  const tolva = useTolva();
  // eslint-disable-next-line react-hooks/exhaustive-deps -- the caller names what the subscription uses
  useEffect(() => subscribe(tolva), [...inputs, tolva]);
}

/**
 * `callback` isn't compared: one that uses props must name them in `inputs`, or the subscription
 * goes on calling the older callback with old values. With `fireImmediately`, each new
 * subscription calls it again.
 */
export function useTolvaChangeCallback<T>(
  callback: ChangeCallback<T>,
  inputs: DependencyList,
  descriptor: TolvaReadable<T>,
  fireImmediately = false,
): void {
  useSubscription(
    (tolva) => tolva.subscribeToUpdates(descriptor, callback, fireImmediately),
    [...inputs, descriptor, fireImmediately],
  );
}

export function useTolvaItemChangeCallback<T>(
  callback: ChangeCallback<T>,
  inputs: DependencyList,
  descriptor: TolvaReadableMap<T>,
  itemKey: string,
  fireImmediately = false,
): void {
  // `itemKey` is among the inputs, so another key ends the old item's subscription and starts one
  // for the new.
  useSubscription(
    (tolva) => tolva.subscribeToItemUpdates(descriptor, itemKey, callback, fireImmediately),
    [...inputs, descriptor, itemKey, fireImmediately],
  );
}
