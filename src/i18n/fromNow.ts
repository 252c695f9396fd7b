import { useCallback, useSyncExternalStore } from 'react';
import { __, replace } from './translate';

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const DAY_MS = 24 * HOUR_MS;
const WEEK_MS = 7 * DAY_MS;
const FIVE_WEEKS_MS = 5 * WEEK_MS;

const COUNT_PATTERN = '[num] [unit]';

interface Unit {
  singular: string;
  plural: string;
}

interface Units {
  fiveWeeks: string;
  weeks: Unit;
  days: Unit;
  hours: Unit;
  minutes: Unit;
  seconds: string;
}

export interface FromNow {
  str: string;
  /** Time until the text can next change; absent when it stays. */
  nextUpdateMs?: number;
}

let cachedUnits: Units | undefined;

export function fillUnitsCache(): Units {
  cachedUnits ??= {
    fiveWeeks: __('MORE-THAN-4-WEEKS'),
    weeks: { singular: __('WEEK_SINGULAR'), plural: __('WEEK_PLURAL') },
    days: { singular: __('DAY_SINGULAR'), plural: __('DAY_PLURAL') },
    hours: { singular: __('HOUR_SINGULAR'), plural: __('HOURS_PLURAL') },
    minutes: { singular: __('MINUTE_SINGULAR'), plural: __('MINUTE_PLURAL') },
    seconds: __('LESS-THAN-A-MINUTE_1'),
  };
  return cachedUnits;
}

export function clearCachedUnits(): void {
  cachedUnits = undefined;
}

export function getFromNow(countPattern: string, units: Units, time: number): FromNow {
  const now = Date.now();
  const distance = Math.abs(now - time);
  const isFuture = time > now;

  const counted = (lengthMs: number, unit: Unit, stepMs?: number): FromNow => {
    const count = Math.floor(distance / lengthMs);
    const str = countPattern
      .replace('[num]', String(count))
      .replace('[unit]', () => (count === 1 ? unit.singular : unit.plural));
    return { str, nextUpdateMs: stepMs && untilNextStep(stepMs) };
  };
  // Ahead, a whole count still holds and falls a moment later.
  const untilNextStep = (stepMs: number): number =>
    isFuture ? (distance % stepMs) + 1 : stepMs - (distance % stepMs);
  // The last unit before a future time falls into the next smaller one is watched by smaller steps.
  const step = (lengthMs: number, smallerMs: number): number =>
    isFuture && distance < 2 * lengthMs ? smallerMs : lengthMs;

  if (distance >= FIVE_WEEKS_MS && !isFuture) return { str: units.fiveWeeks };
  if (distance >= WEEK_MS) return counted(WEEK_MS, units.weeks);
  if (distance >= DAY_MS) return counted(DAY_MS, units.days, step(DAY_MS, HOUR_MS));
  if (distance >= HOUR_MS) return counted(HOUR_MS, units.hours, step(HOUR_MS, MINUTE_MS));
  if (distance >= MINUTE_MS) return counted(MINUTE_MS, units.minutes, MINUTE_MS);
  return { str: units.seconds, nextUpdateMs: untilNextStep(MINUTE_MS) };
}

/** A text about a time, kept current by one timer that fires when the text can change. */
export function useLiveText(read: () => FromNow): string {
  const subscribe = useCallback(
    (onChange: () => void) => {
      let timer: ReturnType<typeof setTimeout> | undefined;
      const waitForNextChange = () => {
        const { nextUpdateMs } = read();
        if (nextUpdateMs === undefined) return;
        timer = setTimeout(() => {
          onChange();
          waitForNextChange();
        }, nextUpdateMs);
      };
      waitForNextChange();
      return () => clearTimeout(timer);
    },
    [read],
  );
  return useSyncExternalStore(subscribe, () => read().str);
}

/** The text of `getFromNow` as it is by now. */
export const useFromNow = (countPattern: string, units: Units, time: number): string =>
  useLiveText(useCallback(() => getFromNow(countPattern, units, time), [countPattern, units, time]));

function getTimeString(text: string, units: Units, template?: string): string {
  if (text === units.seconds || text === units.fiveWeeks) return text;
  if (template) return replace(template, { '%time%': text });
  // The tables' units fit into their sentence, but for the days that German declines: "3 Tage", "vor 3 Tagen".
  return __('TIME_AGO', { '%time%': text.replace(/Tage$/, 'Tagen') });
}

/** How long ago (or ahead) a time is, as live text: "5 mins ago". */
export function useTovakFromNow(time: number, template?: string): string {
  const units = fillUnitsCache();
  return getTimeString(useFromNow(COUNT_PATTERN, units, time), units, template);
}

export function getStaticFromNow(time: number, template?: string): string {
  const units = fillUnitsCache();
  return getTimeString(getFromNow(COUNT_PATTERN, units, time).str, units, template);
}
