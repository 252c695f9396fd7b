/*
 * Decides which language the app speaks and installs it: layout direction, texts and current code.
 * The device's preferences are matched once, when the module loads; `initTranslations` then puts
 * the stored choice, if there is one, in their place. Later switches go through
 * `setTranslationsByLocale`, which shares the loading and installing with start-up and also stores
 * the result. The current locale is module state that other modules read through getters.
 */
import { WARN_INTERNAL } from '#/base/logging';
import { withDeadline } from '#/base/withDeadline';
import { preferredLocales, type DeviceLocale } from '#/platform/deviceLocale';
import { setLayoutDirection } from '#/platform/layoutDirection';
import { deviceStorage } from '#/platform/storage';
import enUs from './tables/en-us.json';
import { setTranslations, type StringTable } from './translate';

/**
 * The type and the set derive from this list. A new code also needs an entry in `translatedTables`
 * here and in `dateLocales` of the date library, or their record types don't compile; a missing
 * device tag goes unnoticed.
 */
const localeCodes = [
  'ar-sa',
  'cs-cz',
  'da-dk',
  'de-de',
  'en-us',
  'es-es',
  'es-mx',
  'fi-fi',
  'fr-fr',
  'it-it',
  'ja-jp',
  'ko-kr',
  'nl-nl',
  'nb-no',
  'pl-pl',
  'pt-br',
  'pt-pt',
  'ru-ru',
  'sv-se',
  'tr-tr',
  'zh-cn',
  'zh-tw',
  'zh-hk',
] as const;
export type LocaleCode = (typeof localeCodes)[number];

/** In the order in which the languages screen lists them. */
export const supportedLocales: ReadonlySet<LocaleCode> = new Set(localeCodes);
export const fallbackLocale: LocaleCode = 'en-us';
export const fallbackIsRTL = false;
export const LS_LOCALE_KEY = 'appLocale';

const rightToLeftLocales: ReadonlySet<string> = new Set<LocaleCode>(['ar-sa']);

/** The tables of all other languages, loaded when chosen. Hong Kong reads the one of Taiwan. */
const translatedTables: Record<Exclude<LocaleCode, 'en-us'>, () => Promise<{ default: StringTable }>> = {
  'ar-sa': () => import('./tables/ar-sa.json'),
  'cs-cz': () => import('./tables/cs-cz.json'),
  'da-dk': () => import('./tables/da-dk.json'),
  'de-de': () => import('./tables/de-de.json'),
  'es-es': () => import('./tables/es-es.json'),
  'es-mx': () => import('./tables/es-mx.json'),
  'fi-fi': () => import('./tables/fi-fi.json'),
  'fr-fr': () => import('./tables/fr-fr.json'),
  'it-it': () => import('./tables/it-it.json'),
  'ja-jp': () => import('./tables/ja-jp.json'),
  'ko-kr': () => import('./tables/ko-kr.json'),
  'nb-no': () => import('./tables/nb-no.json'),
  'nl-nl': () => import('./tables/nl-nl.json'),
  'pl-pl': () => import('./tables/pl-pl.json'),
  'pt-br': () => import('./tables/pt-br.json'),
  'pt-pt': () => import('./tables/pt-pt.json'),
  'ru-ru': () => import('./tables/ru-ru.json'),
  'sv-se': () => import('./tables/sv-se.json'),
  'tr-tr': () => import('./tables/tr-tr.json'),
  'zh-cn': () => import('./tables/zh-cn.json'),
  'zh-hk': () => import('./tables/zh-tw.json'),
  'zh-tw': () => import('./tables/zh-tw.json'),
};

/**
 * English is part of the bundle and needs no loading, which is why it can serve as the last resort
 * at start-up.
 */
async function loadTable(locale: LocaleCode): Promise<StringTable> {
  return locale === 'en-us' ? enUs : (await translatedTables[locale]()).default;
}

/**
 * Keys are in lower case, as `localeOfTag` looks them up. "zh-Hant-TW" has no entry, nor has
 * "zh-hant", so it ends at "zh" and gets "zh-tw".
 */
const localesByDeviceTag = new Map<string, LocaleCode>([
  ['ar', 'ar-sa'],
  ['cs', 'cs-cz'],
  ['da', 'da-dk'],
  ['de', 'de-de'],
  ['en', 'en-us'],
  ['es', 'es-es'],
  ['es-mx', 'es-mx'],
  ['fi', 'fi-fi'],
  ['fr', 'fr-fr'],
  ['it', 'it-it'],
  ['ja', 'ja-jp'],
  ['ko', 'ko-kr'],
  ['nl', 'nl-nl'],
  ['nb', 'nb-no'],
  ['no', 'nb-no'],
  ['pl', 'pl-pl'],
  ['pt', 'pt-br'],
  ['pt-pt', 'pt-pt'],
  ['ru', 'ru-ru'],
  ['sv', 'sv-se'],
  ['tr', 'tr-tr'],
  ['zh', 'zh-tw'],
  ['zh-cn', 'zh-cn'],
  ['zh-hans', 'zh-cn'],
  ['zh-hk', 'zh-hk'],
  ['zh-hant-hk', 'zh-hk'],
]);

/** The locale of a tag, or of the longest part of it that is known: "zh-Hans-SG", "zh-Hans", "zh". */
function localeOfTag(tag: string): LocaleCode | undefined {
  const subtags = tag.toLowerCase().split('-');
  // Longest first, or "es-MX" would stop at "es" and get the Spanish of Spain.
  for (let length = subtags.length; length > 0; length--) {
    const locale = localesByDeviceTag.get(subtags.slice(0, length).join('-'));
    if (locale) return locale;
  }
}

export function getPreferredLanguage(deviceLocales: readonly DeviceLocale[]): LocaleCode {
  for (const { languageTag, languageCode } of deviceLocales) {
    // The bare language code is asked only when no part of the tag is known.
    const locale = localeOfTag(languageTag) ?? localeOfTag(languageCode ?? '');
    if (locale) return locale;
  }
  return fallbackLocale;
}

export function getSupportedRTL(locale: string): boolean {
  return isSupported(locale) ? rightToLeftLocales.has(locale) : fallbackIsRTL;
}

function isSupported(locale: string): locale is LocaleCode {
  return supportedLocales.has(locale as LocaleCode);
}

/**
 * Stays as it was at load, whatever is chosen later; only `currentLocale` moves.
 */
const deviceLocale = getPreferredLanguage(preferredLocales());
let currentLocale = deviceLocale;

export function getCurrentLocale(): LocaleCode {
  return currentLocale;
}

/** As the native part and the backends write it: "en-US". */
const toNative = (locale: LocaleCode): string => locale.replace(/-.+/, (region) => region.toUpperCase());

export const mapCurrentLocaleToNative = (): string => toNative(currentLocale);

/** The language that the app takes when nobody has chosen another. */
export const mapDeviceLocaleToNative = (): string => toNative(deviceLocale);

/**
 * Has no `await`, so no other code runs between the three changes and sees the texts of one
 * language with the direction of another.
 */
function install(locale: LocaleCode, table: StringTable): void {
  const rightToLeft = getSupportedRTL(locale);
  setLayoutDirection(rightToLeft);
  setTranslations(table, rightToLeft);
  currentLocale = locale;
}

async function loadAndInstall(code: string): Promise<LocaleCode> {
  // An unknown code isn't an error: "xx-yy" becomes "en-us", and the caller learns it from the
  // result.
  const locale = isSupported(code) ? code : fallbackLocale;
  // The table is awaited before `install` begins, so a load that fails or takes too long leaves
  // the previous language whole.
  install(locale, await withDeadline(loadTable(locale)));
  return locale;
}

/** Installs a locale's texts and direction, and stores the choice. */
export async function setTranslationsByLocale(code: string): Promise<LocaleCode> {
  const locale = await loadAndInstall(code);
  // Comes after the installation: when storing fails, this rejects with the new language already
  // in use, and a caller who wants the old one must set it again, as `LocaleProvider` does.
  await deviceStorage.setItem(LS_LOCALE_KEY, locale);
  return locale;
}

/** Installs the stored locale, else the device's. The app always gets a language, whatever fails. */
export async function initTranslations(): Promise<LocaleCode> {
  try {
    const stored = await deviceStorage.getItem(LS_LOCALE_KEY);
    // `||` rather than `??`, so that an empty stored text also gives way to the device's language.
    await setTranslationsByLocale(stored || currentLocale);
  } catch (error) {
    WARN_INTERNAL('Locale not loaded or not stored', error);
    // Installs without storing, so a choice that couldn't be read isn't overwritten by the
    // device's language. If only the storing failed, `currentLocale` is already the stored choice
    // and stays. Should this load fail too, the bundled English table is installed.
    await loadAndInstall(currentLocale).catch(() => install(fallbackLocale, enUs));
  }
  return currentLocale;
}
