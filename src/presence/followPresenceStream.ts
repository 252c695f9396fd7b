/*
 * Connects the presence stream of the service to the presence store. Each time a stream is
 * attached, its notifications are validated and turned into presence records before the store
 * follows them. Starts are reported both as a metric and in the development log.
 */
import type { Disposer } from '#/base/Disposers';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import type { Tolva } from '#/state';
import { ValidatedStream } from '#/streams/ValidatedStream';
import { DevLogType, devLogState } from '#/telemetry/devLog';
import { metricClientState } from '#/telemetry/metricClientState';
import { presenceFragmentStoreState } from './PresenceFragmentStore';
import { presenceNotificationResponse, presenceNotificationToTovakPresence } from './presenceNotification';
import { keepStreamAttached } from './streamAttachment';

export function followPresenceStream(tolva: Tolva): Disposer {
  const report = (value: string, message: string) => {
    tolva.get(metricClientState).addEvent({ eventType: 'tovak_mobile_presence', value });
    tolva.get(devLogState).addLog({ type: DevLogType.Presence, message });
  };
  return keepStreamAttached(tolva, {
    name: 'Presence.Stream',
    attach: () => tolva.getUntracked(tovakBindingsState).PresenceSession.attachToPresenceSession({}),
    onStream: (stream, { isReconnect }) => {
      // A reconnect is reported twice, first as such and then as a start, so the number of starts
      // includes the reconnects.
      if (isReconnect) report('reconnect', 'Stream restarted');
      report('started', 'Stream started');
      const presences = new ValidatedStream(
        stream,
        presenceNotificationResponse,
        ({ presenceNotification }) => presenceNotificationToTovakPresence(presenceNotification),
      );
      // The store's disposer goes back to keepStreamAttached, as it is what ends the following of
      // this one stream.
      return tolva.get(presenceFragmentStoreState).setValidatedStream(presences);
    },
  });
}
