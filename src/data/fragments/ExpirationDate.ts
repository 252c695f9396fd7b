/** Calls back when the earliest of the awaited times has come. */
export class ExpirationDate {
  private timer?: ReturnType<typeof setTimeout>;
  private earliest = Infinity;

  constructor(private readonly callback: () => void) {}

  /** Whether the time, in milliseconds since the epoch, has come; if not, the callback runs once it has. */
  expireOn(time: number): boolean {
    const remaining = time - Date.now();
    if (remaining <= 0) return true;
    if (time < this.earliest) {
      clearTimeout(this.timer);
      this.earliest = time;
      this.timer = setTimeout(() => {
        this.earliest = Infinity;
        this.callback();
      }, remaining);
    }
    return false;
  }

  readonly dispose = (): void => {
    clearTimeout(this.timer);
  };
}
