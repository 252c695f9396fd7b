import { observer } from 'mobx-react-lite';
import { createContext, type PropsWithChildren, useContext, useMemo, useState } from 'react';
import { useAppData } from '#/device/appData';
import { appInternetState } from '#/device/appStatus';
import { bootSplash } from '#/platform/bootSplash';
import { untrackedContext, useTolvaGet } from '#/state';
import { SplashScreen } from './SplashScreen';

interface Splash {
  /** To be called by whatever is ready to be seen. Calling it again is harmless. */
  hideSplashScreen: () => Promise<void>;
}

const SplashContext = createContext<Splash | undefined>(undefined);

export function useSplashScreen(): Splash {
  const splash = useContext(SplashContext);
  if (!splash) throw new Error('useSplashScreen must be used within SplashScreenProvider');
  return splash;
}

/** Covers the automatic sign-in of somebody who was signed in when the app last ran. */
export const SplashScreenProvider = observer(function SplashScreenProvider({ children }: PropsWithChildren) {
  const { appConfigState } = useAppData();
  const hasNetwork = useTolvaGet(appInternetState);
  const [isCovered, setIsCovered] = useState(() =>
    untrackedContext(() => appConfigState.nativeConfig.loggedOnLastSession),
  );
  const splash = useMemo<Splash>(
    () => ({
      hideSplashScreen: async () => {
        await bootSplash.hide({ fade: true });
        setIsCovered(false);
      },
    }),
    [],
  );
  return (
    <SplashContext value={splash}>
      {children}
      {isCovered && hasNetwork && <SplashScreen />}
    </SplashContext>
  );
});
