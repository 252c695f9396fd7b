import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { useUserId } from '#/data/user/userState';
import { useAppData } from '#/device/appData';
import { appInternetState } from '#/device/appStatus';
import { NoConnectionArea } from '#/screens/onboarding/NoConnectionArea';
import { useTolvaGet } from '#/state';
import { useTelemetryBootEvents } from '#/telemetry/bootTelemetry';
import { useSplashScreen } from '#/ui/splash/SplashScreenProvider';
import { LoginStack } from './navigation/LoginStack';
import { MainStack } from './navigation/MainStack';
import { useAppInternetState, useAppState } from './useAppState';
import { useAssertionErrorHandler } from './useAssertionErrorHandler';
import { useNativeEvents } from './useNativeEvents';

/** Decides what is on screen, and runs what runs for as long as anything is. */
export const AppInitAndScreens = observer(function AppInitAndScreens() {
  const userId = useUserId().data;
  useNativeEvents(userId);
  useAppState();
  useAppInternetState();
  useTelemetryBootEvents();
  useAssertionErrorHandler();

  const { hideSplashScreen } = useSplashScreen();
  const { loggedOnLastSession } = useAppData().appConfigState.nativeConfig;
  const hasNetwork = useTolvaGet(appInternetState);
  const isUserReady = userId !== undefined;

  useEffect(() => {
    if (isUserReady) void hideSplashScreen();
  }, [hideSplashScreen, isUserReady]);

  if (!hasNetwork) return <NoConnectionArea />;
  if (isUserReady) return <MainStack />;
  return loggedOnLastSession ? null : <LoginStack />;
});
