import type { GestureResponderEvent } from 'react-native';
import { operatingSystem } from '#/platform/operatingSystem';

/**
 * When the finger left the screen, on the clock of `performance.now()`: a busy phone tells of it late. What has no
 * time, or one that counts from another start and so lies ahead, counts as made just now. So does every press on an
 * iPhone, whose touches are timed by a clock that stands still while it sleeps.
 */
export function getPressTime(event?: GestureResponderEvent): number {
  const now = performance.now();
  if (operatingSystem === 'ios') return now;
  // A browser and a phone write the name differently.
  const { timeStamp, timestamp = Infinity }: { timeStamp?: number; timestamp?: number } =
    event?.nativeEvent ?? {};
  return Math.min(timeStamp ?? timestamp, now);
}
