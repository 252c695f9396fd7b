import { useEffect } from 'react';
import type { BaseStream } from '#/streams/BaseStream';
import { MetricTypeCount, type MetricClient } from '#/telemetry/MetricClient';
import { useMetricClient } from '#/telemetry/metricClientState';

export function reportStreamError(metricClient: MetricClient, label: string, error: Error): void {
  metricClient.addEvent({ metric: MetricTypeCount.StreamError, value: label, message: error.message });
}

/** Counts the errors of a stream while the screen part is shown. */
export function useReportStreamError(label: string, stream: BaseStream<unknown> | undefined): void {
  const metricClient = useMetricClient();
  const errorEvent = stream?.error;
  useEffect(
    () => errorEvent?.subscribe((error) => reportStreamError(metricClient, label, error)),
    [metricClient, errorEvent, label],
  );
}
