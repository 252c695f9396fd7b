import type { GestureResponderEvent } from 'react-native';

/**
 * When the finger left the screen, on the clock of `performance.now()`: a busy phone tells of it late. What has no
 * time, or one that counts from another start and so lies ahead, counts as made just now.
 */
export function getPressTime(event?: GestureResponderEvent): number {
  // A browser and a phone write the name differently.
  const { timeStamp, timestamp = Infinity }: { timeStamp?: number; timestamp?: number } =
    event?.nativeEvent ?? {};
  return Math.min(timeStamp ?? timestamp, performance.now());
}
