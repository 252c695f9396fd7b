import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { useUser, useUserId } from '#/data/user/userState';
import { useAppData } from '#/device/appData';
import { appInternetState } from '#/device/appStatus';
import { NoConnectionArea } from '#/screens/onboarding/NoConnectionArea';
import { useTolvaGet } from '#/state';
import { useTelemetryBootEvents } from '#/telemetry/bootTelemetry';
import { ErrorArea } from '#/ui/frames/ErrorArea';
import { Center } from '#/ui/primitives/Center';
import { Spinner } from '#/ui/primitives/Spinner';
import { useSplashScreen } from '#/ui/splash/SplashScreenProvider';
import { AppBackground } from '#/ui/theme/AppBackground';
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
  // What the last attempt to load the user ended with; nobody waits for a sign-in that can't come to an end.
  const { error, loading, willRetry } = useUser();
  const failure = isUserReady || loading || willRetry ? undefined : error;
  const isSettled = isUserReady || failure !== undefined;

  useEffect(() => {
    if (isSettled) void hideSplashScreen();
  }, [hideSplashScreen, isSettled]);

  if (!hasNetwork) return <NoConnectionArea />;
  if (failure) return <ErrorArea error={failure} />;
  if (isUserReady) return <MainStack />;
  if (!loggedOnLastSession) return <LoginStack />;
  return (
    <AppBackground>
      <Center>
        <Spinner />
      </Center>
    </AppBackground>
  );
});
