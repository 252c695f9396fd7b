/*
 * Runs the welcome pages in a stack of their own, which opens at the first page listed for the
 * player's variant. The variant only picks the start here: all the onboarding pages are registered
 * whichever it is. Gestures are off, so a swipe does not lead back a page.
 */
import { createStackNavigator } from '#/platform/stackNavigator';
import { getOnboardingVariant, onboardingPages } from '#/screens/onboarding/flow/onboardingVariant';
import { useTolva } from '#/state';
import { Coverable } from '#/ui/frames/Coverable';
import { AppBackground } from '#/ui/theme/AppBackground';
import { onboardingSubScreens } from './routes';

const Stack = createStackNavigator();

/** The welcome of a new player. Its last page leads to the main screens. */
export function OnboardingFlow() {
  const [firstPage] = onboardingPages[getOnboardingVariant(useTolva())];
  return (
    <AppBackground>
      <Coverable>
        <Stack.Navigator
          initialRouteName={firstPage}
          screenOptions={{ headerShown: false, animation: 'slide_from_right', gestureEnabled: false }}
        >
          {onboardingSubScreens(Stack)}
        </Stack.Navigator>
      </Coverable>
    </AppBackground>
  );
}
