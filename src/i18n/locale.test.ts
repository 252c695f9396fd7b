/*
 * Plays starts of the app with different device languages and stored choices, and checks which
 * locale is installed, stored and reported. The locale runtime reads the device while it loads, so
 * it is imported here for its types only and loaded afresh by `start`. Storage, layout direction
 * and device locales are mocks that outlive those loads, which lets a test prepare them beforehand
 * and inspect them afterwards.
 */
import type * as Locale from './locale';
import type * as Translate from './translate';

/**
 * Jest lifts the `jest.mock` calls above these lines and lets their factories refer to outer
 * variables only when the names begin with "mock".
 */
const mockStored = new Map<string, string>();
const mockStorage = {
  getItem: jest.fn((key: string) => Promise.resolve(mockStored.get(key) ?? null)),
  setItem: jest.fn((key: string, value: string) => Promise.resolve(void mockStored.set(key, value))),
};
const mockSetLayoutDirection = jest.fn();
let mockDeviceLocales = [{ languageTag: 'fr-FR', languageCode: 'fr' }];

jest.mock('#/platform/storage', () => ({ deviceStorage: mockStorage }));
jest.mock('#/platform/layoutDirection', () => ({ setLayoutDirection: mockSetLayoutDirection }));
jest.mock('#/platform/deviceLocale', () => ({ preferredLocales: () => mockDeviceLocales }));
jest.mock('#/base/logging');

/** A start of the app: the locale runtime reads the device once. */
function start() {
  // Both modules are loaded after the reset and thus share one new registry: the `__` returned
  // here reads the table that this `initTranslations` installs.
  jest.resetModules();
  return {
    ...jest.requireActual<typeof Locale>('./locale'),
    ...jest.requireActual<typeof Translate>('./translate'),
  };
}

beforeEach(() => {
  mockStored.clear();
  mockDeviceLocales = [{ languageTag: 'fr-FR', languageCode: 'fr' }];
});

// Device languages are tried in order, so Icelandic, which has no table, gives way to German.
// "pt-AO" has no entry of its own and falls back to that of "pt", which is Brazilian.
test.each([
  [['es-MX', 'fr-FR'], 'es-mx'],
  [['es-AR'], 'es-es'],
  [['pt-PT'], 'pt-pt'],
  [['pt-AO'], 'pt-br'],
  [['en-GB'], 'en-us'],
  [['is-IS', 'de-AT'], 'de-de'],
  [['is-IS'], 'en-us'],
  [[], 'en-us'],
  [['no-NO'], 'nb-no'],
  [['zh-Hans-SG'], 'zh-cn'],
  [['zh-Hant-HK'], 'zh-hk'],
  [['zh-Hant-TW'], 'zh-tw'],
])('a device set to %j gets %s', (tags, expected) => {
  const deviceLocales = tags.map((languageTag) => ({ languageTag, languageCode: languageTag.slice(0, 2) }));
  expect(start().getPreferredLanguage(deviceLocales)).toBe(expected);
});

test.each([
  ['the device decides at the first start', undefined, 'fr-fr'],
  ['the stored choice wins from then on', 'de-de', 'de-de'],
  ['an empty stored text counts as none', '', 'fr-fr'],
  ['an unsupported stored text becomes English', 'xx-yy', 'en-us'],
])('%s', async (_behaviour, stored, expected) => {
  if (stored !== undefined) mockStored.set('appLocale', stored);
  const { initTranslations, getCurrentLocale } = start();
  // Before anything is loaded, the device's language already counts as the current one.
  expect(getCurrentLocale()).toBe('fr-fr');
  expect(await initTranslations()).toBe(expected);
  // The outcome is written back, so "xx-yy" is replaced by "en-us" in the storage too.
  expect(mockStored.get('appLocale')).toBe(expected);
});

test('the app speaks a language although the storage fails, and the stored choice is not overwritten', async () => {
  mockStored.set('appLocale', 'de-de');
  // Fails just the one read; later calls use the map again.
  mockStorage.getItem.mockRejectedValueOnce(new Error('disk'));
  const { initTranslations, __ } = start();
  expect(await initTranslations()).toBe('fr-fr');
  // A key without a text comes back as itself, so any other result shows that a table is
  // installed.
  expect(__('TODAY')).not.toBe('TODAY');
  expect(mockStored.get('appLocale')).toBe('de-de');
});

test('Arabic mirrors the layout and every other language turns it back', async () => {
  const { setTranslationsByLocale, isRTL } = start();
  await setTranslationsByLocale('ar-sa');
  expect([isRTL(), mockSetLayoutDirection.mock.lastCall]).toEqual([true, [true]]);
  await setTranslationsByLocale('zh-hk');
  expect([isRTL(), mockSetLayoutDirection.mock.lastCall]).toEqual([false, [false]]);
});

test('Hong Kong keeps its own code', async () => {
  const { setTranslationsByLocale, getCurrentLocale, mapCurrentLocaleToNative } = start();
  await setTranslationsByLocale('zh-hk');
  expect([getCurrentLocale(), mapCurrentLocaleToNative()]).toEqual(['zh-hk', 'zh-HK']);
});
