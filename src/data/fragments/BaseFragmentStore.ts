import { transaction, untracked, type IComputedValue } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import type { SignIn } from '#/state';
import type { StrategyExecutor } from '../strategies/StrategyExecutor';
import { StreamStrategyExecutor, type StreamStrategyOptions } from '../strategies/StreamStrategyExecutor';
import { initialFragmentProps, type Fragment } from './Fragment';
import type { ApplyFragmentResults, UpdateFragments } from './fragmentResults';

export interface FragmentStoreOptions {
  /** Names the store in warnings. */
  debugName?: string;
  /** Given by stores of user data: they start afresh when it ends. */
  signIn?: SignIn;
}

/** What stores of one and of many fragments share. */
export abstract class BaseFragmentStore<T> {
  private readonly strategies = new Map<string, StrategyExecutor>();

  /** Changes when fragments come or go, not when they load. */
  abstract readonly fragmentsList: IComputedValue<readonly Fragment<T>[]>;

  constructor(protected readonly options: FragmentStoreOptions = {}) {
    options.signIn?.onEnd(() => this.reset());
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
  useStrategy(slot: string, strategy: StrategyExecutor): Disposer {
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

  /** Ends the strategies and forgets all data. */
  reset(): void {
    this.dispose();
    const fragments = untracked(() => this.fragmentsList.get());
    transaction(() => fragments.forEach((fragment) => fragment.update(initialFragmentProps)));
  }

  dispose(): void {
    for (const slot of [...this.strategies.keys()]) this.removeStrategy(slot);
  }
}
