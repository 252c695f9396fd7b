/*
 * Greets the user by name on an onboarding page, with a logo above and a picture below the text.
 * The name is read from the user state on each render, so the observer wrapper lets the title
 * follow when that state changes. The frame around it is shared with other callers through
 * OnboardingScreen's props.
 */
import { observer } from 'mobx-react-lite';
import { Image, StyleSheet } from 'react-native';
import logo from '#assets/logos/logo_kinnet.png';
import welcome from '#assets/onboarding/onboarding_welcome.png';
import { ScreenName } from '#/base/routeNames';
import { PlayerNetworkId } from '#/data/playerIdentity';
import { useUser } from '#/data/user/userState';
import { __ } from '#/i18n/translate';
import { ResponsiveImage } from '#/ui/primitives/ResponsiveImage';
import { TestIdImages, TestIdScreens } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { OnboardingScreen } from './OnboardingScreen';

export const WelcomeScreen = observer(function WelcomeScreen() {
  const user = useUser().data;
  // The Orvel persona comes first. With an empty list find() gives undefined and the name of the
  // sign-in is used; while there is no user data at all, both are undefined and the title gets an
  // empty name.
  const persona =
    user?.personas.find(({ playerNetworkId }) => playerNetworkId === PlayerNetworkId.Orvel) ??
    // Known from the sign-in, also while the player cards can't be had.
    user?.personaInfo;
  return (
    <OnboardingScreen
      name={ScreenName.OnboardingWelcome}
      testID={TestIdScreens.onboarding_welcome}
      headerContent={
        <Image source={logo} resizeMode="contain" accessibilityLabel="Kinnet" style={styles.logo} />
      }
      title={__('TOVAK-MOBILE_FTUE_WELCOME-HEADER', { '%playerID%': persona?.displayName ?? '' })}
      body={[__('TOVAK-MOBILE_FTUE_GAMES-BODY1'), __('TOVAK-MOBILE_FTUE_GAMES-BODY')]}
    >
      <ResponsiveImage
        asset={welcome}
        aspectRatio={1.2357142857142858}
        testID={TestIdImages.onboardingWelcome}
        containerStyle={styles.picture}
      />
    </OnboardingScreen>
  );
});

const styles = StyleSheet.create({
  logo: { width: 185, height: 48 },
  // Reaches over the page's margins.
  picture: { marginHorizontal: -DimensionSpace.Medium },
});
