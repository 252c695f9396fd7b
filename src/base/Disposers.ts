import { WARN_INTERNAL } from './logging';

/** Releases what was started. */
export type Disposer = () => void;

/** Several in one, in their order. */
export const stopAll =
  (...stops: readonly Disposer[]): Disposer =>
  () =>
    stops.forEach((stop) => stop());

/** Clean-up functions in order of addition or under a key; each runs at most once. */
export class Disposers {
  private readonly disposers = new Set<Disposer>();
  private readonly disposersByKey = new Map<string, Disposer>();
  private disposed = false;

  constructor(disposer?: Disposer) {
    if (disposer) this.add(disposer);
  }

  get isDisposed(): boolean {
    return this.disposed;
  }

  add(disposer: Disposer): void {
    if (this.disposed) WARN_INTERNAL('Disposers', 'Trying to add a new disposer when disposed');
    this.disposers.add(disposer);
  }

  /** Returns what cancels the timer. */
  addTimeout(callback: () => void, ms: number): Disposer {
    const clear = () => clearTimeout(timer);
    const timer = setTimeout(() => {
      this.remove(clear);
      callback();
    }, ms);
    this.add(clear);
    return () => this.dispose(clear);
  }

  /** Takes the place of what stood under the key, which then never runs. */
  set(key: string, disposer: Disposer): void {
    this.disposersByKey.set(key, disposer);
  }

  hasDisposer(disposer: string | Disposer): boolean {
    return typeof disposer === 'string' ? this.disposersByKey.has(disposer) : this.disposers.has(disposer);
  }

  remove(disposer: string | Disposer): Disposer | undefined {
    if (typeof disposer !== 'string') return this.disposers.delete(disposer) ? disposer : undefined;
    const found = this.disposersByKey.get(disposer);
    this.disposersByKey.delete(disposer);
    return found;
  }

  dispose(disposer: string | Disposer): void {
    this.remove(disposer)?.();
  }

  readonly disposeAll = (): void => {
    if (this.disposed) return;
    this.disposed = true;
    for (const disposer of [...this.disposersByKey.keys(), ...this.disposers]) this.dispose(disposer);
  };

  hasDisposers(): boolean {
    return this.disposers.size > 0 || this.disposersByKey.size > 0;
  }
}
