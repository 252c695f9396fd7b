/*
 * Adds an ordered view to a keyed map by deriving it in a MobX computed.
 */
import { computed } from 'mobx';
import { OptimizedObservableMap } from '#/base/OptimizedObservableMap';

/** A keyed collection that is also read in order. */
export class ObservableSortedItems<K, T> extends OptimizedObservableMap<K, T> {
  private readonly sorted;

  constructor(entries: Iterable<readonly [K, T]> | undefined, compare: (a: T, b: T) => number) {
    super(entries);
    this.sorted = computed<readonly T[]>(() => this.values().sort(compare));
  }

  getSortedList(): readonly T[] {
    // While a reaction observes the list, it is sorted again only after something the computation
    // read has changed.
    return this.sorted.get();
  }
}
