/*
 * Records a stream error as a telemetry event with its label and message.
 */
import { MetricTypeCount, type MetricClient } from '#/telemetry/MetricClient';

export function reportStreamError(metricClient: MetricClient, label: string, error: Error): void {
  metricClient.addEvent({ metric: MetricTypeCount.StreamError, value: label, message: error.message });
}
