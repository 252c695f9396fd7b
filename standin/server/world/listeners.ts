/** Who wants to hear what, by key. */
export class Listeners<T> {
  private readonly byKey = new Map<string, Set<(event: T) => void>>();

  add(key: string, listener: (event: T) => void): () => void {
    const listeners = this.byKey.get(key) ?? new Set();
    // Set.add returns the set, so this stores a new set and its listener at once. The same
    // function added twice is called once.
    this.byKey.set(key, listeners.add(listener));
    return () => listeners.delete(listener);
  }

  tell(key: string, event: T): void {
    for (const listener of this.byKey.get(key) ?? []) listener(event);
  }
}
