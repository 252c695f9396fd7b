import { getCalendars, getLocales } from 'expo-localization';

export interface DeviceLocale {
  languageCode: string | null;
  languageTag: string;
}

/** The languages the person chose on the device, most preferred first. */
export function preferredLocales(): readonly DeviceLocale[] {
  return getLocales();
}

export function uses24HourClock(): boolean {
  return getCalendars()[0]?.uses24hourClock ?? false;
}
