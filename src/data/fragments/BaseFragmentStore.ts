import { transaction, untracked, type IComputedValue } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { signInState, type Tolva } from '#/state';
import type { QueryResult } from '../runQuery';
import { FetchStrategyExecutor } from '../strategies/FetchStrategyExecutor';
import { StreamStrategyExecutor, type StreamStrategyOptions } from '../strategies/StreamStrategyExecutor';
import { FailedFragments } from './FailedFragments';
import { Fragment, initialFragmentProps } from './Fragment';
import type { ApplyFragmentResults, UpdateFragments } from './fragmentResults';

/** Fills the store until it is disposed. */
interface Strategy {
  dispose: Disposer;
}

export interface FragmentStoreOptions {
  /** Names the store in warnings. */
  debugName?: string;
  /** False: the data outlives the sign-in. */
  isUserBound?: boolean;
  /** False: what fills the store makes good its own failures, as a lasting connection does. */
  isAskedAgain?: boolean;
}

/**
 * What stores of one and of many fragments share. Each starts afresh when the sign-in ends. An `error` left in a fragment
 * has it asked for again until it succeeds: after a pause it is `uninitialized` once more, which all strategies follow.
 */
export abstract class BaseFragmentStore<T> {
  private readonly strategies = new Map<string, Strategy>();
  private readonly failed?: FailedFragments<T>;

  /** Changes when fragments come or go, not when they load. */
  abstract readonly fragmentsList: IComputedValue<readonly Fragment<T>[]>;

  constructor(
    protected readonly tolva: Tolva,
    private readonly options: FragmentStoreOptions = {},
  ) {
    if (options.isAskedAgain ?? true) this.failed = new FailedFragments(tolva);
    if (options.isUserBound ?? true) tolva.get(signInState).onEnd(() => this.reset());
  }

  protected createFragment(id: string): Fragment<T> {
    return new Fragment<T>(id, initialFragmentProps, this.failed?.settle);
  }

  /** The fragment for the id, made when missing. */
  protected abstract getForResult(id: string): Fragment<T>;

  /** Lays the given fields over each fragment's props. */
  readonly updateFragments: UpdateFragments<T> = (fragments, props) => {
    transaction(() => {
      for (const fragment of fragments) fragment.update({ ...untracked(() => fragment.toProps()), ...props });
    });
  };

  readonly applyFragmentResults: ApplyFragmentResults<T> = (results, updater) => {
    transaction(() => {
      for (const { id, props } of results) updater(this.getForResult(id), props);
    });
  };

  /** Keeps the strategy in its slot, ending the one before; returns what ends it. */
  useStrategy(slot: string, strategy: Strategy): Disposer {
    this.removeStrategy(slot);
    this.strategies.set(slot, strategy);
    return () => {
      if (this.strategies.get(slot) === strategy) this.strategies.delete(slot);
      strategy.dispose();
    };
  }

  removeStrategy(slot: string): void {
    const strategy = this.strategies.get(slot);
    this.strategies.delete(slot);
    strategy?.dispose();
  }

  /** The options with what the store adds to them. */
  getStrategyOptions<Options extends { debugName?: string }>(options: Options): Options {
    return { ...options, debugName: options.debugName ?? this.options.debugName };
  }

  /** Applies the items of an endless stream, which starts at once. */
  setStreamStrategy<Item>(options: StreamStrategyOptions<T, Item>): Disposer {
    const strategy = new StreamStrategyExecutor(this.getStrategyOptions(options), this.applyFragmentResults);
    return this.useStrategy('Stream', strategy);
  }

  /** Fetches each fragment by a call of its own, whenever it is uninitialized. */
  setFetchStrategy(fetch: (fragmentId: string) => Promise<QueryResult<T>>): Disposer {
    const strategy = new FetchStrategyExecutor(fetch, this.updateFragments, this.fragmentsList);
    return this.useStrategy('Fetch', strategy);
  }

  /** Ends the strategies and forgets all data. */
  reset(): void {
    this.dispose();
    const fragments = untracked(() => this.fragmentsList.get());
    transaction(() => fragments.forEach((fragment) => fragment.update(initialFragmentProps)));
  }

  dispose(): void {
    for (const slot of [...this.strategies.keys()]) this.removeStrategy(slot);
    this.failed?.clear();
  }
}
