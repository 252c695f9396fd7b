import { Linking } from 'react-native';
import { WARN_INTERNAL } from './logging';

/** Opens an address in the device's own browser. */
export function openPage(address: string): void {
  Linking.openURL(address).catch((error: unknown) => WARN_INTERNAL('A page could not be opened', error));
}
