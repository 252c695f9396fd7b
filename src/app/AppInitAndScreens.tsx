import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useUser, useUserId } from '#/data/user/userState';
import { useAppData } from '#/device/appData';
import { appInternetState } from '#/device/appStatus';
import { onBackKey } from '#/platform/backKey';
import { dismissKeyboard } from '#/platform/keyboard';
import { loadLaterCodeWhenIdle } from '#/platform/LaterCode';
import { usePushNotificationState } from '#/push/PushNotificationState';
import { NoConnectionArea } from '#/screens/onboarding/NoConnectionArea';
import { useOnboardingState } from '#/screens/onboarding/OnboardingState';
import { useTolvaGet } from '#/state';
import { useTelemetryBootEvents } from '#/telemetry/bootTelemetry';
import { ErrorArea } from '#/ui/frames/ErrorArea';
import { useSplashScreen } from '#/ui/splash/SplashScreenProvider';
import { LoadingScreen } from '#/ui/states/LoadingScreen';
import { later } from './later';
import { LoginStack } from './navigation/LoginStack';
import { useAssertionErrorHandler } from './useAssertionErrorHandler';
import { useStartupSignIn } from './useStartupSignIn';

const MainStack = later('MainStack');
const OnboardingFlow = later('OnboardingFlow');

/** Decides what is on screen, and runs what runs for as long as anything is. */
export const AppInitAndScreens = observer(function AppInitAndScreens() {
  const userId = useUserId().data;
  useStartupSignIn(userId);
  // Made before anybody signs in, to hear of the notification that opened the app.
  usePushNotificationState();
  useTelemetryBootEvents();
  useAssertionErrorHandler();

  const { hideSplashScreen } = useSplashScreen();
  const { loggedOnLastSession } = useAppData().appConfigState.nativeConfig;
  const hasNetwork = useTolvaGet(appInternetState);
  const { isOnboardingStateReady, showOnboardingFlow } = useOnboardingState();
  const isUserReady = userId !== undefined && isOnboardingStateReady;
  // Nobody waits unknowing for a sign-in that doesn't come to an end.
  const { error } = useUser();
  const failure = isUserReady ? undefined : error;
  const isSettled = isUserReady || failure !== undefined;

  useEffect(() => {
    if (isSettled) void hideSplashScreen();
  }, [hideSplashScreen, isSettled]);
  useEffect(loadLaterCodeWhenIdle, []);

  if (isUserReady) {
    return (
      <>
        {showOnboardingFlow ? <OnboardingFlow /> : <MainStack />}
        {!hasNetwork && <NoConnectionCover />}
      </>
    );
  }
  if (!hasNetwork) return <NoConnectionArea />;
  if (failure) return <ErrorArea error={failure} />;
  if (!loggedOnLastSession) return <LoginStack />;
  return <LoadingScreen />;
});

/** Hides the screens, which stay as they are: after a tunnel, the user goes on where they were. */
function NoConnectionCover() {
  useEffect(() => {
    void dismissKeyboard();
    // Nothing behind the cover may move.
    return onBackKey(() => true);
  }, []);
  return (
    <View accessibilityViewIsModal style={StyleSheet.absoluteFill}>
      <NoConnectionArea />
    </View>
  );
}
