import { makeObservable, observable, runInAction } from 'mobx';
import { signInState, tolvaSingleton, untrackedContext } from '#/state';

interface CooldownCallbacks {
  onStart?: () => void;
  onEnd?: () => void;
  /** A send was refused. */
  onInEffect?: () => void;
}

/** Refuses sends for a while once too many came too quickly. */
export class Cooldown {
  /** Times of the latest sends, newest first. */
  private events: number[] = [];
  private cooldown = false;
  private cooldownTimer?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly thresholdMs: number,
    private readonly eventCap: number,
    private readonly timeMs: number,
    private readonly callbacks: CooldownCallbacks = {},
  ) {
    makeObservable<Cooldown, 'cooldown'>(this, { cooldown: observable });
  }

  /** For handlers; who draws it reads `isActiveState`. */
  isActive(): boolean {
    return untrackedContext(() => this.cooldown);
  }

  isActiveState(): boolean {
    return this.cooldown;
  }

  /** Counts a send. Gives false while sends are refused; the one that starts the cooldown is still accepted. */
  trackEvent(): boolean {
    if (this.isActive()) {
      this.callbacks.onInEffect?.();
      return false;
    }
    const now = Date.now();
    this.events = [now, ...this.events].slice(0, this.eventCap);
    const oldest = this.events[this.eventCap - 1];
    if (oldest !== undefined && now - oldest < this.thresholdMs) this.start();
    return true;
  }

  start(): void {
    this.reset();
    runInAction(() => (this.cooldown = true));
    this.callbacks.onStart?.();
    this.cooldownTimer = setTimeout(() => {
      this.reset();
      this.callbacks.onEnd?.();
    }, this.timeMs);
  }

  /** Forgets what was counted, and allows sends again. */
  reset(): void {
    clearTimeout(this.cooldownTimer);
    this.events = [];
    runInAction(() => (this.cooldown = false));
  }
}

/** One for all chats. */
export const [quickMessagesCooldown] = tolvaSingleton({
  debugName: 'quickMessagesCooldown',
  create: (tolva) => {
    const cooldown = new Cooldown(10_000, 5, 30_000);
    tolva.get(signInState).onEnd(() => cooldown.reset());
    return cooldown;
  },
});
