import { getLocales } from 'expo-localization';
import type { DeviceLocale } from './deviceLocale';

export function preferredLocales(): readonly DeviceLocale[] {
  return getLocales();
}

/** Browsers name the hour cycle only for a format that shows hours. */
export function uses24HourClock(): boolean {
  const { hourCycle } = new Intl.DateTimeFormat(undefined, { hour: 'numeric' }).resolvedOptions();
  return hourCycle === 'h23' || hourCycle === 'h24';
}
