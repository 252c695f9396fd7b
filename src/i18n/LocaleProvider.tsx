/*
 * Gives the tree below it the language that the app runs in and a way to switch it. A switch
 * installs and stores the chosen locale, tells the native part and then schedules a restart; an
 * error on the way puts the previous locale back.
 */
import { createContext, useContext, useMemo, useState, type PropsWithChildren } from 'react';
import { globalEventEmitter } from '#/base/globalEventEmitter';
import { withDeadline } from '#/base/withDeadline';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import { LanguageArea } from '#/platform/layoutDirection';
import {
  getCurrentLocale,
  getSupportedRTL,
  mapCurrentLocaleToNative,
  setTranslationsByLocale,
  type LocaleCode,
} from './locale';

const RESTART_DELAY_MS = 1000;
const LONGEST_CHANGE_MS = 10_000;

export interface LocaleContextValue {
  /** The language the app started in; a switch takes effect with the restart that ends it. */
  locale?: LocaleCode;
  updatingToLocale?: LocaleCode;
  /** Switches the language and restarts the app. A failed switch rejects and changes nothing. */
  updateLocale: (locale: LocaleCode) => Promise<void>;
}

const LocaleContext = createContext<LocaleContextValue>({
  // Without a provider the call only logs and resolves, so its caller sees no failure.
  updateLocale: () => {
    console.error('LanguageProvider is not rendered!');
    return Promise.resolve();
  },
});

export function useLocale(): LocaleContextValue {
  return useContext(LocaleContext);
}

/** Stands below start-up, which has loaded the language. */
export function LocaleProvider({ children }: PropsWithChildren) {
  const { Utilities } = useTovakBindings();
  // Read once at mount: the screens keep "en-us" while the runtime already holds "de-de", until
  // the restart.
  const [locale] = useState(getCurrentLocale);
  const [updatingToLocale, setUpdatingToLocale] = useState<LocaleCode>();

  const context = useMemo<LocaleContextValue>(() => {
    const updateLocale = async (chosen: LocaleCode) => {
      const previous = getCurrentLocale();
      setUpdatingToLocale(chosen);
      try {
        await setTranslationsByLocale(chosen);
        // Must follow the installation, as the code is read from the runtime: "de-de" gives
        // "de-DE" only once it is current.
        const change = Utilities.changeLocale({ locale: mapCurrentLocaleToNative() });
        await withDeadline(change, LONGEST_CHANGE_MS);
      } catch (error) {
        // An error of the undoing itself is dropped, so that the caller gets the one that ended
        // the switch.
        await setTranslationsByLocale(previous).catch(() => undefined);
        setUpdatingToLocale(undefined);
        throw error;
      }
      // `updatingToLocale` stays set during this second, and the promise resolves before the
      // restart.
      setTimeout(() => globalEventEmitter.emit('triggerRestart'), RESTART_DELAY_MS);
    };
    return { locale, updatingToLocale, updateLocale };
  }, [Utilities, locale, updatingToLocale]);

  return (
    <LocaleContext value={context}>
      <LanguageArea language={locale} rightToLeft={getSupportedRTL(locale)}>
        {children}
      </LanguageArea>
    </LocaleContext>
  );
}
