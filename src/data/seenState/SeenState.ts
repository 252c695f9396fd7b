import { action, computed, makeObservable, ObservableMap } from 'mobx';

export type SeenItemId = string | number;

/** Which items of a list the user has seen. What was seen can be learnt before the items come, or after. */
export class SeenState {
  /** The items of the list, with whether they were seen. */
  private readonly items = new ObservableMap<SeenItemId, boolean>();
  /** Seen earlier; their items are not in the list yet. */
  private readonly seenBefore = new Set<SeenItemId>();

  constructor(private readonly save: () => void) {
    makeObservable(this, {
      unseenItemCount: computed,
      setItems: action,
      setItemsSeen: action,
      addItemsSeenInPreviousSession: action,
      clear: action,
    });
  }

  get unseenItemCount(): number {
    return [...this.items.values()].filter((isSeen) => !isSeen).length;
  }

  getUnseenCount(): number {
    return this.unseenItemCount;
  }

  /** Nothing for an item that is not in the list. */
  isItemSeen(id: SeenItemId): boolean | undefined {
    return this.items.get(id);
  }

  getSeenItems(): SeenItemId[] {
    return [...this.items].filter(([, isSeen]) => isSeen).map(([id]) => id);
  }

  /** The list has just these items now. */
  setItems(ids: readonly SeenItemId[]): void {
    const listed = new Set(ids);
    const gone = [...this.items.keys()].filter((id) => !listed.has(id));
    const hasSeenGone = gone.some((id) => this.items.get(id));
    gone.forEach((id) => this.items.delete(id));
    for (const id of listed) if (!this.items.has(id)) this.items.set(id, this.seenBefore.delete(id));
    if (hasSeenGone) this.save();
  }

  setItemSeen(id: SeenItemId): void {
    if (this.items.get(id) === false) this.setItemsSeen([id]);
  }

  setItemsSeen(ids: Iterable<SeenItemId>): void {
    for (const id of ids) if (this.items.has(id)) this.items.set(id, true);
    // Before the list is there, a save would forget what was seen of it.
    if (this.items.size > 0) this.save();
  }

  setAllItemsAsSeen(): void {
    this.setItemsSeen([...this.items.keys()]);
  }

  addItemsSeenInPreviousSession(ids: readonly SeenItemId[]): void {
    for (const id of ids) {
      if (this.items.has(id)) this.items.set(id, true);
      else this.seenBefore.add(id);
    }
  }

  clear(): void {
    this.items.clear();
    this.seenBefore.clear();
  }
}
