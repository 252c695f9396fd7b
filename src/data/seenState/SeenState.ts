import { action, computed, makeObservable, ObservableMap } from 'mobx';

export type SeenItemId = string | number;

/** Which items of a list the user has seen. What was seen can be learnt before the items come, or after. */
export class SeenState {
  /** The items of the list, with whether they were seen. */
  private readonly items = new ObservableMap<SeenItemId, boolean>();
  /** Seen earlier; their items are not in the list yet. */
  private readonly seenBefore = new Set<SeenItemId>();

  constructor(
    private readonly name: string,
    private readonly save: () => void,
  ) {
    makeObservable(this, {
      unseenItemCount: computed,
      setItems: action,
      addItem: action,
      removeItem: action,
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

  setItems(ids: readonly SeenItemId[]): void {
    ids.forEach((id) => this.addItem(id));
  }

  addItem(id: SeenItemId): void {
    if (this.items.has(id)) {
      console.error(`The item '${id}' has already been added to ${this.name} before`);
      return;
    }
    this.items.set(id, this.seenBefore.delete(id));
  }

  removeItem(id: SeenItemId): void {
    const wasSeen = this.items.get(id);
    this.items.delete(id);
    if (wasSeen) this.save();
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
