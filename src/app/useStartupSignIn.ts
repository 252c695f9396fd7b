import { useEffect, useRef } from 'react';
import { errorHandler } from '#/base/errorHandler';
import { toError } from '#/base/toError';
import type { IdentityService } from '#/bridge/services';
import { keepTrying } from '#/data/askAgain';
import { getUser } from '#/data/user/userState';
import { useAppData } from '#/device/appData';
import { appInternetState } from '#/device/appStatus';
import { LONGEST_SIGN_IN_MS, startForegroundTimeout } from '#/device/foregroundTimeout';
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
    void keepTrying(tolva, isDue, () => signInAgain(tolva, tovakJsBindings.Identity, isDue)).finally(
      () => (isSigningIn.current = false),
    );
  }, [appConfigState, tolva, tovakJsBindings, userId]);
}

/** Tells whether it has come to an end: a network that was lost meanwhile signs nobody out. */
async function signInAgain(tolva: Tolva, identity: IdentityService, isDue: () => boolean): Promise<boolean> {
  let hadNetwork = tolva.getUntracked(appInternetState);
  if (!hadNetwork) return false;
  const stopWatching = tolva.subscribeToUpdates(appInternetState, () => (hadNetwork = false));
  try {
    await loginInTime(tolva, identity);
  } catch (error) {
    if (!hadNetwork) return false;
    // The native part can have signed them in without an answer to the call.
    if (!isDue()) return true;
    if (!toError(error).message.includes('onBrowserCancel()')) errorHandler(error, 'Login at startup');
    identity.userDeauthenticated.trigger({});
  } finally {
    stopWatching();
  }
  return true;
}

/** A call without an answer goes on: the native part tells of a sign-in that succeeds after all. */
function loginInTime(tolva: Tolva, identity: IdentityService): Promise<unknown> {
  return new Promise((resolve, reject) => {
    const stopTimeout = startForegroundTimeout(tolva, LONGEST_SIGN_IN_MS, () =>
      reject(new Error('The sign-in has no answer')),
    );
    identity.login({ bypassLoginPage: false }).then(resolve, reject).finally(stopTimeout);
  });
}
