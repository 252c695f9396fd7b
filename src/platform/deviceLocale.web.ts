import type { DeviceLocale } from './deviceLocale';

export function preferredLocales(): readonly DeviceLocale[] {
  // Tests run without a browser.
  const tags = globalThis.navigator?.languages ?? [Intl.DateTimeFormat().resolvedOptions().locale];
  return tags.map((languageTag) => ({ languageTag, languageCode: new Intl.Locale(languageTag).language }));
}

/** Browsers name the hour cycle only for a format that shows hours. */
export function uses24HourClock(): boolean {
  const { hourCycle } = new Intl.DateTimeFormat(undefined, { hour: 'numeric' }).resolvedOptions();
  return hourCycle === 'h23' || hourCycle === 'h24';
}
