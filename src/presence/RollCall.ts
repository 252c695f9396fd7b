import type { Disposer } from '#/base/Disposers';
import type { TovakPresence } from './TovakPresence';

/** Friends who are around are told in one burst, at some time after the subscription; a pause of this length ends it. */
const BURST_PAUSE_MS = 200;
/** With no friend around, no burst ever comes. */
const LONGEST_SILENCE_MS = 3000;
const LONGEST_ROLL_CALL_MS = 5000;

/** Finds out when a new subscription has told of every friend who is around, since nothing says so. */
export class RollCall {
  private hasFriend = false;
  /** Known once the subscription has been answered. */
  private latestEnd?: number;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly onComplete: () => void) {}

  /** The subscription has been answered. */
  start(): void {
    this.latestEnd = Date.now() + LONGEST_ROLL_CALL_MS;
    this.completeAfter(this.hasFriend ? BURST_PAUSE_MS : LONGEST_SILENCE_MS);
  }

  /** A friend was told of. What changes meanwhile doesn't make the burst longer. */
  note({ updated: isChange }: TovakPresence): void {
    const isPartOfBurst = !this.hasFriend || !isChange;
    this.hasFriend = true;
    if (this.latestEnd === undefined || !isPartOfBurst) return;
    this.completeAfter(Math.min(BURST_PAUSE_MS, this.latestEnd - Date.now()));
  }

  readonly dispose: Disposer = () => {
    this.latestEnd = undefined;
    clearTimeout(this.timer);
  };

  private completeAfter(ms: number) {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => {
      this.dispose();
      this.onComplete();
    }, ms);
  }
}
