import { LOG_DEV, LogStyles } from '#/base/logging';
import { quickMessagesFragmentStore } from '#/rtm/stores/chatState';
import { signInState, type Tolva, tolvaSingleton } from '#/state';

export const SET_READ_DEBOUNCE_MS = 3000;

/** Tells the server up to when the user has read, by the other player's account id. */
export class ReadMarker {
  private readonly timers = new Map<string, ReturnType<typeof setTimeout>>();

  constructor(private readonly tolva: Tolva) {
    tolva.get(signInState).onEnd(() => {
      this.timers.forEach((timer) => clearTimeout(timer));
      this.timers.clear();
    });
  }

  clearUnreadMessagesLocally = (orvelPlayerId: string): void => {
    try {
      this.store.clearUnreadMessages(orvelPlayerId);
    } catch (error) {
      LOG_DEV('Failed to clear unread messages', error, LogStyles.other);
    }
  };

  setReadTimestampImmediately = (orvelPlayerId: string): void => {
    this.clearUnreadMessagesLocally(orvelPlayerId);
    this.cancel(orvelPlayerId);
    void this.send(orvelPlayerId, new Date());
  };

  /** Waits a moment, in case the user comes back; what is sent is the time of this call. */
  setReadTimestampDebounced = (orvelPlayerId: string): void => {
    this.clearUnreadMessagesLocally(orvelPlayerId);
    this.cancel(orvelPlayerId);
    const time = new Date();
    const timer = setTimeout(() => {
      this.timers.delete(orvelPlayerId);
      void this.send(orvelPlayerId, time);
    }, SET_READ_DEBOUNCE_MS);
    this.timers.set(orvelPlayerId, timer);
  };

  private get store() {
    return this.tolva.getUntracked(quickMessagesFragmentStore);
  }

  private cancel(orvelPlayerId: string): void {
    clearTimeout(this.timers.get(orvelPlayerId));
    this.timers.delete(orvelPlayerId);
  }

  private async send(orvelPlayerId: string, time: Date): Promise<void> {
    try {
      await this.store.setReadTimestamp(orvelPlayerId, true, time);
    } catch (error) {
      LOG_DEV('Failed to set read timestamp', error, LogStyles.other);
    }
  }
}

export const [readMarkerState, useDebouncedSetReadTimestamp] = tolvaSingleton({
  debugName: 'readMarker',
  create: (tolva) => new ReadMarker(tolva),
});
