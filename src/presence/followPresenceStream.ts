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
  return keepStreamAttached(tolva, {
    name: 'Presence.Stream',
    attach: () => tolva.getUntracked(tovakBindingsState).PresenceSession.attachToPresenceSession({}),
    onStream: (stream, { isReconnect }) => {
      const value = isReconnect ? 'reconnect' : 'started';
      tolva.get(metricClientState).addEvent({ eventType: 'tovak_mobile_presence', value });
      const message = isReconnect ? 'Stream restarted' : 'Stream started';
      tolva.get(devLogState).addLog({ type: DevLogType.Presence, message });
      const presences = new ValidatedStream(
        stream,
        presenceNotificationResponse,
        ({ presenceNotification }) => presenceNotificationToTovakPresence(presenceNotification),
      );
      return tolva.get(presenceFragmentStoreState).setValidatedStream(presences);
    },
  });
}
