import { useEffect, useState } from 'react';
import { errorHandler } from '#/base/errorHandler';
import { sleep } from '#/base/sleep';
import { getCurrentLocale } from '#/i18n/locale';
import { loadFonts } from '#/platform/fonts';

/** The app rather starts in another typeface than late. */
const LONGEST_WAIT_MS = 2000;

/** Whether texts may be drawn. */
export function useAppFonts(): boolean {
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const loading = loadFonts(getCurrentLocale()).catch((error: unknown) => errorHandler(error, 'Fonts'));
    void Promise.race([loading, sleep(LONGEST_WAIT_MS)]).then(() => setReady(true));
  }, []);
  return isReady;
}
