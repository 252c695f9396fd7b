import { LOG_DEV, LogStyles } from '#/base/logging';
import { appStateObserverState } from '#/device/AppStateObserver';
import { groupChatFragmentStore, quickMessagesFragmentStore } from '#/rtm/stores/chatState';
import type { QuickMessagesFragmentStore } from '#/rtm/stores/QuickMessagesFragmentStore';
import { signInState, type Tolva, tolvaSingleton } from '#/state';

export const SET_READ_DEBOUNCE_MS = 3000;

/** Tells the server up to when the user has read, by the key of the conversation in its store. */
export class ReadMarker {
  private readonly waiting = new Map<string, { timer: ReturnType<typeof setTimeout>; send: () => void }>();

  constructor(
    tolva: Tolva,
    private readonly store: Pick<
      QuickMessagesFragmentStore,
      'clearUnreadMessages' | 'getReadMark' | 'setReadTimestamp'
    >,
  ) {
    tolva.get(signInState).onEnd(() => [...this.waiting.keys()].forEach((key) => this.cancel(key)));
    // Phones stop the timers of an app that is away, and may end it.
    tolva
      .get(appStateObserverState)
      .onBackground.subscribe(() => [...this.waiting.values()].forEach(({ send }) => send()));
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
    const send = () => {
      this.cancel(key);
      void this.send(key, mark);
    };
    this.waiting.set(key, { send, timer: setTimeout(send, SET_READ_DEBOUNCE_MS) });
  };

  private cancel(key: string): void {
    clearTimeout(this.waiting.get(key)?.timer);
    this.waiting.delete(key);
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
