/*
 * Stores values under descriptor keys in observable maps, so that MobX reactions and observers
 * which read them run again on a change. Reads branch on the descriptor's kind: plain state comes
 * from a map or its default, derived values are computed, and singletons are created at first
 * read. Writes drop a value equal to its default, so a missing entry stands for the default.
 * Subscriptions are reactions around the same reads. State is found by `key`, so two descriptors
 * with one key would share a value, while singletons are found by the descriptor object itself.
 */
import {
  _isComputingDerivation,
  autorun,
  compareStructural,
  computed,
  getObserverTree,
  onBecomeObserved,
  onBecomeUnobserved,
  reaction,
  transaction,
  type IComputedValue,
} from 'mobx';
import { assertUnreachable } from '#/base/assertions';
import { Disposers, type Disposer } from '#/base/Disposers';
import { LOG_DEV, LogStyles } from '#/base/logging';
import { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import {
  type Equals,
  type TolvaCache,
  type TolvaProps,
  type TolvaReadable,
  type TolvaReadableMap,
  type TolvaSingleton,
  type TolvaState,
  type TolvaStateMap,
  type ValueOrUpdater,
} from './descriptors';
import { reactionWithCleanup, type CallbackWithCleanup, type ChangeCallback } from './reactionWithCleanup';
import { untrackedContext } from './untrackedContext';

/**
 * A function counts as an updater, so a state whose values are functions has to be set through
 * one: `() => handler`.
 */
export function isUpdater<T>(value: ValueOrUpdater<T>): value is (current: T) => T {
  return typeof value === 'function';
}

type Values = OptimizedObservableMap<string, unknown>;
type Derivations = Map<string, IComputedValue<unknown>>;

const createValues = (): Values => new OptimizedObservableMap(undefined, 'Tolva');
const createDerivations = (): Derivations => new Map();

function getOrCreate<T>(map: Map<string, T>, key: string, create: () => T): T {
  let value = map.get(key);
  if (value === undefined) {
    value = create();
    map.set(key, value);
  }
  return value;
}

/** The one reactive store of the app. Descriptors say what it can hold; it keeps only what differs from defaults. */
export class Tolva {
  private readonly state = createValues();
  /**
   * One inner map for each map descriptor, made at its first use and kept from then on, even when
   * emptied.
   */
  private readonly itemsByState = new Map<string, Values>();
  private readonly computed: Derivations = new Map();
  private readonly itemsByComputed = new Map<string, Derivations>();
  private readonly singletons = new Map<TolvaSingleton<unknown>, unknown>();
  /**
   * Descriptors whose `create` is still running; meeting one again means a cycle.
   */
  private readonly singletonsBeingCreated = new Set<TolvaSingleton<unknown>>();
  private readonly pendingReset = new Set<string>();
  /** Where something is stored that belongs to the signed-in user. */
  private readonly userBoundStates = new Set<
    Pick<TolvaState<unknown> | TolvaStateMap<unknown>, 'kind' | 'key'>
  >();

  private readonly computedProps: TolvaProps = {
    get: (descriptor) => this.get(descriptor),
    getItem: (descriptor, itemKey) => this.getItem(descriptor, itemKey),
  };

  /** For code outside every reactive context: reads record nothing. */
  readonly computedPropsUntracked: TolvaProps = {
    get: (descriptor) => this.getUntracked(descriptor),
    getItem: (descriptor, itemKey) => this.getItemUntracked(descriptor, itemKey),
  };

  get<T>(descriptor: TolvaReadable<T>): T {
    switch (descriptor.kind) {
      case 'tolvaState':
        return this.read(this.state, descriptor.key, descriptor.defaultValue);
      case 'tolvaComputed':
        return this.derive(this.computed, descriptor.key, descriptor.get, descriptor.equals);
      case 'tolvaSingleton':
        return this.getSingleton(descriptor);
      default:
        return assertUnreachable(`Unknown state: ${JSON.stringify(descriptor)}`, descriptor);
    }
  }

  getItem<T>(descriptor: TolvaReadableMap<T>, itemKey: string): T {
    switch (descriptor.kind) {
      case 'tolvaStateMap':
        // A read makes the inner map too if there is none, so the reader of an absent item has
        // something to observe.
        return this.read(this.itemsOf(descriptor), itemKey, descriptor.defaultValue);
      case 'tolvaComputedMap':
        return this.derive(
          getOrCreate(this.itemsByComputed, descriptor.key, createDerivations),
          itemKey,
          (props) => descriptor.get(itemKey, props),
          descriptor.equals,
        );
      default:
        return assertUnreachable(`Unknown state: ${JSON.stringify(descriptor)}`, descriptor);
    }
  }

  getUntracked<T>(descriptor: TolvaReadable<T>): T {
    return untrackedContext(() => this.get(descriptor));
  }

  getItemUntracked<T>(descriptor: TolvaReadableMap<T>, itemKey: string): T {
    return untrackedContext(() => this.getItem(descriptor, itemKey));
  }

  set<T>(descriptor: TolvaState<T>, value: ValueOrUpdater<T>): void {
    this.write(this.state, descriptor.key, descriptor, value);
  }

  setItem<T>(descriptor: TolvaStateMap<T>, itemKey: string, value: ValueOrUpdater<T>): void {
    this.write(this.itemsOf(descriptor), itemKey, descriptor, value);
  }

  reset<T>(descriptor: TolvaState<T>): void {
    this.state.delete(descriptor.key);
  }

  resetItem<T>(descriptor: TolvaStateMap<T>, itemKey: string): void {
    this.itemsOf(descriptor).delete(itemKey);
  }

  /** Puts everything back to its default that was declared as belonging to the signed-in user. */
  resetUserBound(): void {
    // Readers of several of these values wake once, after the last one is back. Only states
    // written with something other than their default are listed, so the rest need no visit.
    transaction(() => {
      for (const { kind, key } of this.userBoundStates) {
        // An inner map is cleared rather than removed, so readers stay attached to it.
        if (kind === 'tolvaState') this.state.delete(key);
        else this.itemsByState.get(key)?.clear();
      }
      this.userBoundStates.clear();
    });
  }

  subscribeToUpdates<T>(
    descriptor: TolvaReadable<T>,
    callback: ChangeCallback<T>,
    fireImmediately = false,
  ): Disposer {
    const equals = this.equalsOf(descriptor);
    // Fires on a change by the descriptor's equality: setting a new array with the same content
    // doesn't reach the callback. What the callback itself reads isn't tracked.
    return reaction(() => this.get(descriptor), callback, { equals, fireImmediately });
  }

  subscribeToItemUpdates<T>(
    descriptor: TolvaReadableMap<T>,
    itemKey: string,
    callback: ChangeCallback<T>,
    fireImmediately = false,
  ): Disposer {
    const equals = this.equalsOf(descriptor);
    return reaction(() => this.getItem(descriptor, itemKey), callback, { equals, fireImmediately });
  }

  subscribeToUpdatesWithCleanup<T>(
    descriptor: TolvaReadable<T>,
    callback: CallbackWithCleanup<T>,
    fireImmediately = false,
  ): Disposer {
    const equals = this.equalsOf(descriptor);
    return reactionWithCleanup(() => this.get(descriptor), callback, { equals, fireImmediately });
  }

  subscribeToItemUpdatesWithCleanup<T>(
    descriptor: TolvaReadableMap<T>,
    itemKey: string,
    callback: CallbackWithCleanup<T>,
    fireImmediately = false,
  ): Disposer {
    const equals = this.equalsOf(descriptor);
    return reactionWithCleanup(() => this.getItem(descriptor, itemKey), callback, {
      equals,
      fireImmediately,
    });
  }

  /** Runs at once and again whenever something it read changes. */
  autorun(run: (props: TolvaProps) => void, options?: Parameters<typeof autorun>[1]): Disposer {
    return autorun(() => run(this.computedProps), options);
  }

  /** Holds a cache value while its reader lives. */
  keepAlive<T>(descriptor: TolvaCache<T>): Disposer {
    // The read's result is unused; it makes this autorun an observer of the value, which is what
    // holds it.
    const stop = autorun(() => {
      this.get(descriptor);
    });
    return () => {
      // Has to come first: while this autorun still observes, the clean-up would find a reader and
      // wait for the `ttl` instead of resetting at once.
      stop();
      this.cleanUpOnUnobserved(descriptor);
    };
  }

  /** Resets a cache value at once when nobody reads it, else once its last reader has been gone for its `ttl`. */
  cleanUpOnUnobserved<T>(descriptor: TolvaCache<T>): void {
    const { key, ttl } = descriptor;
    const atom = this.state.getAtom(key);
    if (!atom) return;
    if (!getObserverTree(atom).observers?.length) {
      LOG_DEV('TolvaCache reset', descriptor, LogStyles.state);
      this.reset(descriptor);
      return;
    }
    // Several holders may let go while a reader remains; one watch is enough for a key, and a
    // second would run a timer of its own.
    if (this.pendingReset.has(key)) return;

    this.pendingReset.add(key);
    const watches = new Disposers();
    watches.add(
      onBecomeUnobserved(atom, () => {
        // With a `ttl` of 500: the last reader leaves and the timer starts; one that returns after
        // 400 cancels it, and its next departure starts a full 500 again. The outer watch stays in
        // place through this, until a timer runs out.
        const cancel = watches.addTimeout(() => {
          watches.disposeAll();
          this.pendingReset.delete(key);
          this.cleanUpOnUnobserved(descriptor);
        }, ttl);
        const unwatch = onBecomeObserved(atom, () => {
          cancel();
          watches.dispose(unwatch);
        });
        watches.add(unwatch);
      }),
    );
  }

  addExternalSingletonState<T>(descriptor: TolvaSingleton<T>, instance: T): void {
    // Adding the same instance again is allowed. Another one is refused, as readers may already
    // hold the first.
    if (this.singletons.has(descriptor) && this.singletons.get(descriptor) !== instance) {
      throw new Error(
        `Tried to add external singleton state to an already initiated singleton '${descriptor.key}'`,
      );
    }
    this.singletons.set(descriptor, instance);
  }

  hasExternalSingletonState<T>(descriptor: TolvaSingleton<T>): boolean {
    return this.singletons.has(descriptor);
  }

  dispose(): void {
    for (const instance of this.singletons.values()) {
      if (isDisposable(instance)) instance.dispose();
    }
  }

  private itemsOf<T>(descriptor: TolvaStateMap<T>): Values {
    return getOrCreate(this.itemsByState, descriptor.key, createValues);
  }

  private read<T>(values: Values, key: string, defaultValue: (key: string) => T): T {
    const value = values.get(key);
    // Absent, unless the stored value is itself `undefined`.
    return value === undefined && !values.has(key) ? defaultValue(key) : (value as T);
  }

  private readUntracked<T>(values: Values, key: string, defaultValue: T): T {
    // Untracked, so a reaction that sets a state through an updater doesn't come to depend on the
    // state it writes and set itself off again.
    return untrackedContext(() => this.read(values, key, () => defaultValue));
  }

  private write<T>(
    values: Values,
    key: string,
    descriptor: TolvaState<T> | TolvaStateMap<T>,
    valueOrUpdater: ValueOrUpdater<T>,
  ) {
    const defaultValue = descriptor.defaultValue(key);
    const value = isUpdater(valueOrUpdater)
      ? valueOrUpdater(this.readUntracked(values, key, defaultValue))
      : valueOrUpdater;
    const equals = descriptor.equals ?? compareStructural;
    // With a default of 0, setting 0 removes the entry, and the next read gives the default. A
    // custom `equals` decides here too: whatever it calls equal to the default isn't stored.
    if (value === defaultValue || equals(value, defaultValue)) {
      values.delete(key);
      return;
    }
    if (descriptor.userBound) this.userBoundStates.add(descriptor);
    values.set(key, value);
  }

  private derive<T>(
    derivations: Derivations,
    key: string,
    get: (props: TolvaProps) => T,
    equals: Equals<T> = compareStructural,
  ): T {
    const cached = derivations.get(key);
    if (cached) return cached.get() as T;
    // Outside a derivation nothing would observe a `computed`, so it would never become unobserved
    // and its entry would stay in the map. The value is worked out afresh and not kept.
    if (!_isComputingDerivation()) return get(this.computedPropsUntracked);

    const derivation = computed(() => get(this.computedProps), { equals, name: key });
    // Stored before its first `get`, so a derivation that reads itself meets this same `computed`
    // and MobX reports the cycle instead of recursing without end.
    derivations.set(key, derivation);
    // Keeps the map from growing with item keys nobody reads any more.
    onBecomeUnobserved(derivation, () => derivations.delete(key));
    return derivation.get();
  }

  private getSingleton<T>(descriptor: TolvaSingleton<T>): T {
    if (this.singletons.has(descriptor)) return this.singletons.get(descriptor) as T;
    if (this.singletonsBeingCreated.has(descriptor)) {
      const message = `Circular creation of singleton ${descriptor.key}`;
      console.error(message);
      throw new Error(message);
    }
    this.singletonsBeingCreated.add(descriptor);
    try {
      // A first read may happen while a screen part renders: what the object reads to come into being isn't the part's.
      const instance = untrackedContext(() => descriptor.create(this));
      // Reached only when `create` succeeds, so a failed creation is tried again at the next read.
      this.singletons.set(descriptor, instance);
      return instance;
    } finally {
      // Runs after a failure too; a descriptor left in the set would make the next read look like
      // a cycle.
      this.singletonsBeingCreated.delete(descriptor);
    }
  }

  private equalsOf<T>(descriptor: TolvaReadable<T> | TolvaReadableMap<T>): Equals<T> {
    return ('equals' in descriptor && descriptor.equals) || compareStructural;
  }
}

function isDisposable(instance: unknown): instance is { dispose(): void } {
  return (
    typeof instance === 'object' &&
    instance !== null &&
    'dispose' in instance &&
    typeof instance.dispose === 'function'
  );
}
