import type { Disposer } from './Disposers';

/** The base of long-lived objects that release what they started when they end. */
export class Disposable {
  disposed = false;
  private disposers: Disposer[] = [];

  readonly dispose = (): void => {
    if (this.disposed) return;
    this.disposed = true;
    const disposers = this.disposers;
    this.disposers = [];
    for (const disposer of disposers) disposer();
  };

  /** Runs it at once when the object has already ended. */
  addDisposer(disposer: Disposer): void {
    if (this.disposed) disposer();
    else this.disposers.push(disposer);
  }

  removeDisposer(disposer: Disposer): void {
    const index = this.disposers.indexOf(disposer);
    if (index >= 0) this.disposers.splice(index, 1);
  }
}
