import { useEffect, useRef } from 'react';
import { errorHandler } from '#/base/errorHandler';
import { toError } from '#/base/toError';
import type { IdentityService } from '#/bridge/services';
import { keepTrying } from '#/data/askAgain';
import { getUser } from '#/data/user/userState';
import { useAppData } from '#/device/appData';
import { appInternetState } from '#/device/appStatus';
import { type Tolva, untrackedContext, useTolva } from '#/state';

/** Signs in whoever was signed in when the app last ran. */
export function useStartupSignIn(userId: string | undefined): void {
  const tolva = useTolva();
  const { appConfigState, tovakJsBindings } = useAppData();
  const isSigningIn = useRef(false);

  useEffect(() => {
    // Not observed: a sign-in by hand sets it too, and is not to be followed by another.
    const isDue = () =>
      untrackedContext(() => {
        const { data, loading } = getUser(tolva);
        return appConfigState.nativeConfig.loggedOnLastSession && !data && !loading;
      });
    if (isSigningIn.current || !isDue()) return;
    isSigningIn.current = true;
    void keepTrying(tolva, isDue, () => signInAgain(tolva, tovakJsBindings.Identity)).finally(
      () => (isSigningIn.current = false),
    );
  }, [appConfigState, tolva, tovakJsBindings, userId]);
}

/** Tells whether it has come to an end: a network that was lost meanwhile signs nobody out. */
async function signInAgain(tolva: Tolva, identity: IdentityService): Promise<boolean> {
  let hadNetwork = tolva.getUntracked(appInternetState);
  if (!hadNetwork) return false;
  const stopWatching = tolva.subscribeToUpdates(appInternetState, () => (hadNetwork = false));
  try {
    await identity.login({ bypassLoginPage: false });
  } catch (error) {
    if (!hadNetwork) return false;
    if (!toError(error).message.includes('onBrowserCancel()')) errorHandler(error, 'Login at startup');
    identity.userDeauthenticated.trigger({});
  } finally {
    stopWatching();
  }
  return true;
}
