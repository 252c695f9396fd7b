import { useEffect, useRef } from 'react';
import { errorHandler } from '#/base/errorHandler';
import { getUser } from '#/data/user/userState';
import { useAppData } from '#/device/appData';
import { appInternetState } from '#/device/appStatus';
import { untrackedContext, useTolva, useTolvaGet } from '#/state';

const TICK_INTERVAL_MS = 1000 / 60;

/** Lets native answers and events arrive, and signs in whoever was signed in when the app last ran. */
export function useNativeEvents(userId: string | undefined): void {
  const tolva = useTolva();
  const { appConfigState, api, tovakJsBindings } = useAppData();
  const hasNetwork = useTolvaGet(appInternetState);
  const isSigningIn = useRef(false);

  useEffect(() => {
    if (__TEST__) return;
    const timer = setInterval(() => api.tick(), TICK_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [api]);

  useEffect(() => {
    // Not observed: a sign-in by hand sets it too, and is not to be followed by another.
    const wasSignedIn = untrackedContext(() => appConfigState.nativeConfig.loggedOnLastSession);
    if (!wasSignedIn || userId || getUser(tolva).loading || !hasNetwork || isSigningIn.current) return;
    const { Identity } = tovakJsBindings;
    isSigningIn.current = true;
    Identity.login({ bypassLoginPage: false })
      .catch((error: Error) => {
        // A lost network signs nobody out: the next try follows when it is back.
        if (!tolva.getUntracked(appInternetState)) return;
        if (!error.message.includes('onBrowserCancel()')) errorHandler(error, 'Login at startup');
        Identity.userDeauthenticated.trigger({});
      })
      .finally(() => (isSigningIn.current = false));
  }, [appConfigState, hasNetwork, tolva, tovakJsBindings, userId]);
}
