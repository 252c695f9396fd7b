/*
 * Fills the shared onboarding frame with the page about friend updates, using three sample
 * notifications in place of a picture. It keeps no state and reads no variant, so its content is
 * the same for everyone apart from the language. The buttons come from the frame, which looks them
 * up by the page's name.
 */
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { Animation, Animations } from '#/ui/animations/Animation';
import { VStack } from '#/ui/primitives/Stack';
import { TestIdScreens } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { DummyNotification } from './DummyNotification';
import { OnboardingScreen } from './OnboardingScreen';

export function FriendUpdatesScreen() {
  // The samples show in the order written. Icons.Star makes the middle card the yellow one, as
  // DummyNotification goes by the icon and not by the title.
  return (
    <OnboardingScreen
      name={ScreenName.OnboardingFriendUpdates}
      testID={TestIdScreens.onboarding_friend_updates}
      headerContent={<Animation name={Animations.Bell} loop={false} />}
      title={__('TOVAK-MOBILE_FTUE_FRIEND-UPDATES-HEADER')}
      body={[__('TOVAK-MOBILE_FTUE_FRIEND-UPDATES-BODY')]}
    >
      <VStack gap={DimensionSpace.Small} style={styles.notifications}>
        <DummyNotification
          iconName={Icons.Chat}
          title={__('TOVAK-MOBILE_FTUE_FRIEND-UPDATES-NOTI_MESSAGES')}
        />
        <DummyNotification
          iconName={Icons.Star}
          title={__('TOVAK-MOBILE_FTUE_FRIEND-UPDATES-NOTI_FAVE-FRIENDS')}
        />
        <DummyNotification
          iconName={Icons.Controller}
          title={__('TOVAK-MOBILE_FTUE_FRIEND-UPDATES-NOTI_GAME-INVITES')}
        />
      </VStack>
    </OnboardingScreen>
  );
}

const styles = StyleSheet.create({
  notifications: { marginHorizontal: DimensionSpace.Larger, marginVertical: DimensionSpace.MediumLarge },
});
