import { Linking } from 'react-native';
import { WARN_INTERNAL } from './logging';

/** The browser needs a moment to come up; a second tap until then means the same page. */
const OPENING_MS = 1000;

let last = { address: '', time: -Infinity };

/** Opens an address in the device's own browser. */
export function openPage(address: string): void {
  const time = performance.now();
  if (address === last.address && time - last.time < OPENING_MS) return;
  last = { address, time };
  Linking.openURL(address).catch((error: unknown) => WARN_INTERNAL('A page could not be opened', error));
}
