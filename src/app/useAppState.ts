import { useEffect } from 'react';
import { appInternetState, appStateStatus } from '#/device/appStatus';
import { onAppStateChange } from '#/platform/appLifecycle';
import { onReachabilityChange } from '#/platform/reachability';
import { useTolva } from '#/state';
import { DevLogType, useDevLog } from '#/telemetry/devLog';
import { useMetricClient } from '#/telemetry/metricClientState';

/** Mirrors the platform's app state into the store, and counts the returns to the foreground. */
export function useAppState(): void {
  const tolva = useTolva();
  const metricClient = useMetricClient();
  const devLog = useDevLog();
  useEffect(
    () =>
      onAppStateChange((state) => {
        const previous = tolva.getUntracked(appStateStatus);
        if (state === 'active' && (previous === 'inactive' || previous === 'background')) {
          metricClient.addEvent({ eventType: 'tovak_mobile_boot_resume', status: 'success' });
        }
        tolva.set(appStateStatus, state);
        devLog.addLog({ type: DevLogType.App, message: `App set to state ${state}` });
      }),
    [devLog, metricClient, tolva],
  );
}

/** Mirrors whether there is a network. An undetermined state counts as connected. */
export function useAppInternetState(): void {
  const tolva = useTolva();
  useEffect(
    () => onReachabilityChange((isConnected) => tolva.set(appInternetState, isConnected !== false)),
    [tolva],
  );
}
