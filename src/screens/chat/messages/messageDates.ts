import type { Dayjs } from 'dayjs';
import { dateLibrary, formatWeekdayTitle } from '#/i18n/dateLibrary';
import { __ } from '#/i18n/translate';

/** The day in words and the time; or no day, and the full date. */
export interface DateLabel {
  title: string;
  date: string;
}

const LONGEST_SILENCE_MS = 60 * 60_000;

export const getFormattedTime = (date: Dayjs): string => date.format('LT');

export function getFormattedDate(date: Dayjs): DateLabel {
  const time = getFormattedTime(date);
  if (date.isToday()) return { title: __('TODAY'), date: time };
  if (date.isYesterday()) return { title: __('YESTERDAY'), date: time };
  if (date.isBefore(dateLibrary().subtract(1, 'week'))) return { title: '', date: date.format('llll') };
  return { title: formatWeekdayTitle(date), date: time };
}

/** Whether so much time passed between two messages that the later one begins a new stretch of conversation. */
export const isLongSilence = (earlierMs: number, laterMs: number): boolean =>
  Math.abs(laterMs - earlierMs) > LONGEST_SILENCE_MS;
