import { LOG_DEV, LogStyles } from '#/base/logging';
import { groupChatFragmentStore, quickMessagesFragmentStore } from '#/rtm/stores/chatState';
import type { QuickMessagesFragmentStore } from '#/rtm/stores/QuickMessagesFragmentStore';
import { signInState, type Tolva, tolvaSingleton } from '#/state';

export const SET_READ_DEBOUNCE_MS = 3000;

/** Tells the server up to when the user has read, by the key of the conversation in its store. */
export class ReadMarker {
  private readonly timers = new Map<string, ReturnType<typeof setTimeout>>();

  constructor(
    tolva: Tolva,
    private readonly store: Pick<
      QuickMessagesFragmentStore,
      'clearUnreadMessages' | 'getReadMark' | 'setReadTimestamp'
    >,
  ) {
    tolva.get(signInState).onEnd(() => {
      this.timers.forEach((timer) => clearTimeout(timer));
      this.timers.clear();
    });
  }

  clearUnreadMessagesLocally = (key: string): void => {
    try {
      this.store.clearUnreadMessages(key);
    } catch (error) {
      LOG_DEV('Failed to clear unread messages', error, LogStyles.other);
    }
  };

  setReadTimestampImmediately = (key: string): void => {
    this.clearUnreadMessagesLocally(key);
    this.cancel(key);
    void this.send(key, this.store.getReadMark(key));
  };

  /** Waits a moment, in case the user comes back; what is sent is what there was to read at this call. */
  setReadTimestampDebounced = (key: string): void => {
    this.clearUnreadMessagesLocally(key);
    this.cancel(key);
    const mark = this.store.getReadMark(key);
    const timer = setTimeout(() => {
      this.timers.delete(key);
      void this.send(key, mark);
    }, SET_READ_DEBOUNCE_MS);
    this.timers.set(key, timer);
  };

  private cancel(key: string): void {
    clearTimeout(this.timers.get(key));
    this.timers.delete(key);
  }

  private async send(key: string, mark: Date | undefined): Promise<void> {
    if (!mark) return;
    try {
      await this.store.setReadTimestamp(key, true, mark);
    } catch (error) {
      LOG_DEV('Failed to set read timestamp', error, LogStyles.other);
    }
  }
}

export const [, useReadMarker] = tolvaSingleton({
  debugName: 'readMarker',
  create: (tolva) => new ReadMarker(tolva, tolva.get(quickMessagesFragmentStore)),
});

export const [, useGroupReadMarker] = tolvaSingleton({
  debugName: 'groupReadMarker',
  create: (tolva) => new ReadMarker(tolva, tolva.get(groupChatFragmentStore)),
});
