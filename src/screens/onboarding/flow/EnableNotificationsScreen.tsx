/*
 * Fills the shared onboarding frame with the page about favourite friends: a star animation, texts
 * and a picture. The buttons aren't set here; the frame finds them by the page's name. Only the
 * body text depends on the onboarding variant.
 */
import { observer } from 'mobx-react-lite';
import favourites from '#assets/onboarding/onboarding_favourites.png';
import { ScreenName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { useTolva } from '#/state';
import { Animation, Animations } from '#/ui/animations/Animation';
import { ResponsiveImage } from '#/ui/primitives/ResponsiveImage';
import { TestIdImages, TestIdScreens } from '#/ui/testIds';
import { OnboardingScreen } from './OnboardingScreen';
import { getOnboardingVariant } from './onboardingVariant';

export const EnableNotificationsScreen = observer(function EnableNotificationsScreen() {
  // Just the exact value 'AlternativeOrder' picks the other body text; any other result falls back
  // to the usual one. It is read during render, so the observer can follow observable state behind
  // it.
  const isAskedLater = getOnboardingVariant(useTolva()) === 'AlternativeOrder';
  return (
    <OnboardingScreen
      name={ScreenName.OnboardingEnableNotifications}
      testID={TestIdScreens.onboarding_enable_notifications}
      headerContent={<Animation name={Animations.Star} loop={false} />}
      title={__('TOVAK-MOBILE_FTUE_FAVE-FRIENDS-HEADER')}
      body={[
        __(
          isAskedLater
            ? 'TOVAK-MOBILE_FTUE-FAVE-FRIENDS-BODY-VARIANT'
            : 'TOVAK-MOBILE_FTUE-FAVE-FRIENDS-BODY',
        ),
      ]}
    >
      <ResponsiveImage
        asset={favourites}
        aspectRatio={1.2793103448275862}
        testID={TestIdImages.onboardingFavourites}
      />
    </OnboardingScreen>
  );
});
