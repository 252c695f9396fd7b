import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useRef } from 'react';
import { triggerTelemetryMessage, type TelemetryMessage } from './messages';
import type { VeskClient } from './VeskClient';
import { useVeskClient } from './veskClientState';

/** Something that was seen. Without a page id nothing is reported. */
export type TelemetryImpression = Pick<
  TelemetryMessage,
  'pg_id' | 'msg_id' | 'destination_name' | 'option' | 'context' | 'index'
>;

function triggerTelemetryImpression(client: VeskClient, impression?: TelemetryImpression): void {
  if (!impression?.pg_id) return;
  const { pg_id, msg_id, destination_name, option, context, index } = impression;
  triggerTelemetryMessage(client, {
    msg_id: msg_id || pg_id,
    pg_id,
    status: 'impression',
    ...(destination_name && { destination_name }),
    ...(option && { option }),
    ...(context && { context }),
    ...(index && { index }),
  });
}

/** Reports an impression once, when the screen part is first shown. */
export function useTelemetryImpression(impression?: TelemetryImpression): void {
  const client = useVeskClient();
  const first = useRef(impression);
  useEffect(() => triggerTelemetryImpression(client, first.current), [client]);
}

/** Reports the latest impression each time the screen gains focus. */
export function useTelemetryImpressionOnFocus(impression?: TelemetryImpression): void {
  const client = useVeskClient();
  const latest = useRef(impression);
  useEffect(() => {
    latest.current = impression;
  });
  useFocusEffect(useCallback(() => triggerTelemetryImpression(client, latest.current), [client]));
}
