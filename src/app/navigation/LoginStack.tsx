/*
 * Builds the signed-out stack: the login screen first, then the developer screens if the build has
 * them. Toasts and modals follow the navigator as siblings, so they lie above whichever screen is
 * open.
 */
import { ScreenName } from '#/base/routeNames';
import { createStackNavigator } from '#/platform/stackNavigator';
import { LoginScreen } from '#/screens/onboarding/LoginScreen';
import { useTolva } from '#/state';
import { ModalOverlay } from '#/ui/modals/ModalOverlay';
import { ToastOverlay } from '#/ui/toasts/ToastOverlay';
import { allDevSubScreens } from './devRoutes';

/**
 * Made once, because a new navigator per drawing would lose its screens' state.
 */
const Stack = createStackNavigator();

/** What a signed-out person can reach. */
export function LoginStack() {
  const tolva = useTolva();
  return (
    <>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name={ScreenName.Login} component={LoginScreen} />
        {allDevSubScreens(Stack, tolva)}
      </Stack.Navigator>
      <ToastOverlay />
      <ModalOverlay />
    </>
  );
}
