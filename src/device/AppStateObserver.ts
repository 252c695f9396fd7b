import type { Disposer } from '#/base/Disposers';
import { SimpleEvent } from '#/base/SimpleEvent';
import { onAppStateChange } from '#/platform/appLifecycle';
import { tolvaSingleton } from '#/state';

/** One event when the app leaves the foreground, one when it comes back, however many steps the platform takes. */
export class AppStateObserver {
  readonly onBackground = new SimpleEvent();
  readonly onResume = new SimpleEvent();
  private inForeground = true;
  readonly dispose: Disposer;

  constructor() {
    this.dispose = onAppStateChange((state) => {
      if (this.inForeground && (state === 'background' || state === 'inactive')) {
        this.inForeground = false;
        this.onBackground.trigger();
      } else if (!this.inForeground && state === 'active') {
        this.inForeground = true;
        this.onResume.trigger();
      }
    });
  }
}

export const [appStateObserverState, useAppStateObserverState] = tolvaSingleton({
  debugName: 'appStateObserverState',
  create: () => new AppStateObserver(),
});
