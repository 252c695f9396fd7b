import { appStateObserverState } from '#/device/AppStateObserver';
import { tolvaSingleton, whenDefined, type Tolva, type TolvaReadable } from '#/state';
import { metricClientState } from './metricClientState';
import type { TelemetryScreen } from './vocabulary';

/** Measures how long screens wait for their first data, each once in a run of the app. */
export class ScreenLoadTracker {
  private resumeCount = 0;
  private readonly trackedScreenLoads = new Set<TelemetryScreen>();

  constructor(private readonly tolva: Tolva) {
    tolva.get(appStateObserverState).onResume.subscribe(() => {
      this.resumeCount += 1;
    });
  }

  trackScreenLoadTime<T>(
    screen: TelemetryScreen,
    descriptor: TolvaReadable<{ data?: T }>,
    countItems: (data: T) => number,
  ): void {
    if (this.trackedScreenLoads.has(screen)) return;
    this.trackedScreenLoads.add(screen);

    const { resumeCount, tolva } = this;
    const start = Date.now();
    whenDefined(
      () => tolva.get(descriptor).data,
      (data) => {
        // Time in the background says nothing about the screen.
        if (this.resumeCount !== resumeCount) return;
        tolva.get(metricClientState).addEvent({
          eventType: 'tovak_mobile_page_load_duration',
          duration: Date.now() - start,
          value: screen,
          itemCount: countItems(data),
        });
      },
    );
  }
}

export const [screenLoadTrackerState, useScreenLoadTracker] = tolvaSingleton({
  debugName: 'screenLoadTrackerState',
  create: (tolva) => new ScreenLoadTracker(tolva),
});
