/** The platform fires timers at once that are set for longer. */
const LONGEST_TIMER_MS = 2 ** 31 - 1;

/** Calls back when the earliest of the awaited times has come; for one that is weeks away, also before. */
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
      this.timer = setTimeout(
        () => {
          this.earliest = Infinity;
          this.callback();
        },
        Math.min(remaining, LONGEST_TIMER_MS),
      );
    }
    return false;
  }

  readonly dispose = (): void => {
    clearTimeout(this.timer);
  };
}
