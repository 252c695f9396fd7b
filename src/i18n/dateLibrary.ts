import dayjs, { type PluginFunc } from 'dayjs';
import 'dayjs/locale/ar-sa';
import 'dayjs/locale/cs';
import 'dayjs/locale/da';
import 'dayjs/locale/de';
import 'dayjs/locale/es';
import 'dayjs/locale/es-mx';
import 'dayjs/locale/fi';
import 'dayjs/locale/fr';
import 'dayjs/locale/it';
import 'dayjs/locale/ja';
import 'dayjs/locale/ko';
import 'dayjs/locale/nb';
import 'dayjs/locale/nl';
import 'dayjs/locale/pl';
import 'dayjs/locale/pt';
import 'dayjs/locale/pt-br';
import 'dayjs/locale/ru';
import 'dayjs/locale/sv';
import 'dayjs/locale/tr';
import 'dayjs/locale/zh-cn';
import 'dayjs/locale/zh-hk';
import 'dayjs/locale/zh-tw';
import advancedFormat from 'dayjs/plugin/advancedFormat';
import isSameOrAfter from 'dayjs/plugin/isSameOrAfter';
import isToday from 'dayjs/plugin/isToday';
import isYesterday from 'dayjs/plugin/isYesterday';
import localizedFormat from 'dayjs/plugin/localizedFormat';
import relativeTime from 'dayjs/plugin/relativeTime';
import { uses24HourClock } from '#/platform/deviceLocale';
import { getCurrentLocale, type LocaleCode } from './locale';

const dateLocales: Record<LocaleCode, string> = {
  'ar-sa': 'ar-sa',
  'cs-cz': 'cs',
  'da-dk': 'da',
  'de-de': 'de',
  'en-us': 'en',
  'es-es': 'es',
  'es-mx': 'es-mx',
  'fi-fi': 'fi',
  'fr-fr': 'fr',
  'it-it': 'it',
  'ja-jp': 'ja',
  'ko-kr': 'ko',
  'nl-nl': 'nl',
  'nb-no': 'nb',
  'pl-pl': 'pl',
  'pt-br': 'pt-br',
  'pt-pt': 'pt',
  'ru-ru': 'ru',
  'sv-se': 'sv',
  'tr-tr': 'tr',
  'zh-cn': 'zh-cn',
  'zh-tw': 'zh-tw',
  'zh-hk': 'zh-hk',
};

/** Months stand inside sentences ("since May 2026"), where these languages decline them. */
const declinedMonths = {
  cs: 'ledna února března dubna května června července srpna září října listopadu prosince',
  pl: 'stycznia lutego marca kwietnia maja czerwca lipca sierpnia września października listopada grudnia',
  ru: 'января февраля марта апреля мая июня июля августа сентября октября ноября декабря',
};
for (const [name, months] of Object.entries(declinedMonths)) dayjs.Ls[name]!.months = months.split(' ');

/** Drops the meridiem and counts hours to 24; text in brackets is literal. */
function to24Hours(pattern: string): string {
  return pattern.replace(/\[[^\]]*\]| [Aa]|[Aa] ?|h/g, (part) => {
    if (part.startsWith('[')) return part;
    return part === 'h' ? 'H' : '';
  });
}

const deviceClock: PluginFunc = (_options, dayClass) => {
  const prototype = dayClass.prototype as { format: (this: dayjs.Dayjs, pattern?: string) => string };
  const { format } = prototype;
  prototype.format = function (pattern) {
    return format.call(this, pattern && uses24HourClock() ? to24Hours(pattern) : pattern);
  };
};

dayjs.extend(relativeTime);
dayjs.extend(advancedFormat);
dayjs.extend(isSameOrAfter);
dayjs.extend(isToday);
dayjs.extend(isYesterday);
dayjs.extend(deviceClock);
// Last, so that tokens such as "LT" are expanded before the clock rewrites the pattern.
dayjs.extend(localizedFormat);

export { dayjs as dateLibrary };

export function setDateLocale(locale: LocaleCode): void {
  dayjs.locale(dateLocales[locale]);
}

// This runs when the first date is shown, in the language that the app has started in.
setDateLocale(getCurrentLocale());

/** Where a month and its year aren't just written side by side. */
const monthAndYearPatterns: Readonly<Record<string, string>> = {
  es: 'MMMM [de] YYYY',
  'es-mx': 'MMMM [de] YYYY',
  ja: 'YYYY年M月',
  ko: 'YYYY년 M월',
  pt: 'MMMM [de] YYYY',
  'pt-br': 'MMMM [de] YYYY',
  'zh-cn': 'YYYY年M月',
  'zh-hk': 'YYYY年M月',
  'zh-tw': 'YYYY年M月',
};

/** "March 2026" as the date's language writes it. */
export function formatMonthAndYear(date: dayjs.Dayjs): string {
  return date.format(monthAndYearPatterns[date.locale()] ?? 'MMMM YYYY');
}

/** The weekday as a heading of its own, with a capital also where sentences write it small. */
export function formatWeekdayTitle(date: dayjs.Dayjs): string {
  const weekday = date.format('dddd');
  return weekday.charAt(0).toUpperCase() + weekday.slice(1);
}
