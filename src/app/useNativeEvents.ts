import { useEffect } from 'react';
import { errorHandler } from '#/base/errorHandler';
import { getUser } from '#/data/user/userState';
import { useAppData } from '#/device/appData';
import { untrackedContext, useTolva } from '#/state';

const TICK_INTERVAL_MS = 1000 / 60;

/** Lets native answers and events arrive, and signs in whoever was signed in when the app last ran. */
export function useNativeEvents(userId: string | undefined): void {
  const tolva = useTolva();
  const { appConfigState, api, tovakJsBindings } = useAppData();

  useEffect(() => {
    if (__TEST__) return;
    const timer = setInterval(() => api.tick(), TICK_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [api]);

  useEffect(() => {
    // Not observed: a sign-in by hand sets it too, and is not to be followed by another.
    const wasSignedIn = untrackedContext(() => appConfigState.nativeConfig.loggedOnLastSession);
    if (!wasSignedIn || userId || getUser(tolva).loading) return;
    const { Identity } = tovakJsBindings;
    Identity.login({ bypassLoginPage: false }).catch((error: Error) => {
      if (!error.message.includes('onBrowserCancel()')) errorHandler(error, 'Login at startup');
      Identity.userDeauthenticated.trigger({});
    });
  }, [appConfigState, tolva, tovakJsBindings, userId]);
}
