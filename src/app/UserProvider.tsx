/*
 * Keeps the user's data in step with the native identity events, and holds back its children until
 * it listens to both. A sign-in installs a seed for the user's record; a sign-out removes it,
 * disposes the player info store and ends the sign-in state. removeSeed links the two handlers:
 * while it is set, somebody is signed in.
 */
import { transaction } from 'mobx';
import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect, useState } from 'react';
import type { Disposer } from '#/base/Disposers';
import { initializePlayerInfoStoreState } from '#/data/players/playerInfoState';
import { seedUser } from '#/data/user/seedUser';
import { UserContext, userFragmentStoreState, userState } from '#/data/user/userState';
import { useAppData } from '#/device/appData';
import { signInState, useTolva, useTolvaGet } from '#/state';
import { useSplashScreen } from '#/ui/splash/SplashScreenProvider';

/** Follows the native sign-in: fills the user's record after it, and forgets everything of theirs when it ends. */
export const UserProvider = observer(function UserProvider({ children }: PropsWithChildren) {
  const tolva = useTolva();
  const { appConfigState, tovakJsBindings } = useAppData();
  const { hideSplashScreen } = useSplashScreen();
  const [isSubscribed, setIsSubscribed] = useState(false);
  const { Identity } = tovakJsBindings;

  useEffect(() => {
    let removeSeed: Disposer | undefined;
    const endSession = () => {
      removeSeed?.();
      removeSeed = undefined;
      tolva.get(initializePlayerInfoStoreState).dispose();
    };
    const forgetUser = () => {
      endSession();
      tolva.get(signInState).end();
    };
    const unsubscribeFromSignIn = Identity.userAuthenticated.subscribe(() => {
      // A sign-in may find the last user's seed still in place. That session has to go before the
      // new seed is set, or forgetUser would remove the new one.
      if (removeSeed) forgetUser();
      removeSeed = tolva.get(userFragmentStoreState).setSeedStrategy({ fetch: () => seedUser(tolva) });
      void appConfigState.persistNativeConfig({ loggedOnLastSession: true });
    });
    const unsubscribeFromSignOut = Identity.userDeauthenticated.subscribe(() => {
      void hideSplashScreen();
      // At once for whoever looks: no screen may see a signed-out user with the last one's data.
      transaction(() => {
        forgetUser();
        void appConfigState.persistNativeConfig({ loggedOnLastSession: false });
      });
    });
    // Effects of children run before those of their parent, so children mounted any earlier could
    // set off a sign-in that nobody hears.
    setIsSubscribed(true);
    // Unmounting clears the session's data but leaves signInState alone, since nobody has signed
    // out.
    return () => {
      unsubscribeFromSignIn();
      unsubscribeFromSignOut();
      endSession();
    };
  }, [Identity, appConfigState, hideSplashScreen, tolva]);

  const user = useTolvaGet(userState);
  return isSubscribed && <UserContext value={user}>{children}</UserContext>;
});
