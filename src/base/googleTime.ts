/**
 * Turns seconds and nanoseconds into milliseconds, with absent parts as zero: 1 s and 500,000 ns
 * give 1000.5.
 */
const MS_PER_SECOND = 1000;
const NANOS_PER_MS = 1_000_000;

export function googleDurationToMs({ seconds = 0, nanos = 0 }: { seconds?: number; nanos?: number }): number {
  return seconds * MS_PER_SECOND + nanos / NANOS_PER_MS;
}

export function googleTimestampToMs(timestamp: { seconds: number; nanos?: number }): number {
  return googleDurationToMs(timestamp);
}
