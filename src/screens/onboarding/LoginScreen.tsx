/*
 * Shows the intro film with the login texts and two sign-in buttons over it, and takes the boot
 * splash away. The splash goes at whichever comes first, the film being loaded or a timer running
 * out. Both buttons call the same login with a different flag, and its isBusy pauses the film and
 * raises the loading overlay.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useCallback, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppConfigButtons } from '#/dev/AppConfigButtons';
import { __ } from '#/i18n/translate';
import { bootSplash } from '#/platform/bootSplash';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { VersionText } from '#/ui/frames/VersionText';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { FullScreenLoadingOverlay } from '#/ui/states/FullScreenLoadingOverlay';
import { TestIdButtons, TestIdScreens } from '#/ui/testIds';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { IntroVideo } from './IntroVideo';
import { KinnetLogo } from './KinnetLogo';
import { useLogin } from './useLogin';

/** The splash leaves without the video when that takes longer to load. */
const LONGEST_SPLASH_MS = 500;

export function LoginScreen() {
  const { isBusy, login } = useLogin();
  // Must keep its identity: a new function on each render would restart the timer below. It can
  // run more than once, as when the film is ready after 200 ms and the timer still fires at 500.
  const hideSplash = useCallback(() => void bootSplash.hide({ fade: true }), []);
  useEffect(() => {
    const timer = setTimeout(hideSplash, LONGEST_SPLASH_MS);
    // Ends the timer with the screen, so that it can't fire after the login screen has gone.
    return () => clearTimeout(timer);
  }, [hideSplash]);

  // Later siblings are drawn over earlier ones: the film, its gradient, the content, then the
  // overlay above everything. The gradients take no touches, so they can't swallow a press.
  return (
    <View style={styles.screen}>
      <IntroVideo isPaused={isBusy} onLoaded={hideSplash} />
      <LinearGradient
        pointerEvents="none"
        colors={['rgba(0,0,0,0)', '#141414']}
        style={StyleSheet.absoluteFill}
      />
      <View testID={TestIdScreens.login} style={styles.content}>
        {/* Large texts and small phones lead the column up to where the film plays. */}
        <LinearGradient
          pointerEvents="none"
          colors={['rgba(11,15,30,0)', 'rgba(11,15,30,0.85)', 'rgba(11,15,30,0.95)']}
          locations={[0, 0.1, 0.2]}
          style={styles.shade}
        />
        <KinnetLogo />
        <Text center size={TextSize.Size1}>
          {__('TOVAK-MOBILE_SPLASH-SCREEN_MESSAGE_BODY')}
        </Text>
        <VStack gap={DimensionSpace.Medium} style={styles.buttons}>
          <Button
            label={__('TOVAK-MOBILE_SPLASH-SCREEN_LOGIN_CTA')}
            testID={TestIdButtons.signIn}
            onPress={() => void login(false)}
          />
          <Button
            variant={ButtonVariant.Secondary}
            label={__('TOVAK-MOBILE_SPLASH-SCREEN_IN-GAME-LOGIN_CTA')}
            labelLines={2}
            testID={TestIdButtons.inGameSignIn}
            onPress={() => void login(true)}
          />
          <VersionText />
        </VStack>
        <AppConfigButtons />
      </View>
      <FullScreenLoadingOverlay visible={isBusy} />
    </View>
  );
}

/**
 * The negative top starts the shade above the content, so that it fades in before the first line.
 * With a shade 500 high, the stops put 0.85 opacity at 50 and 0.95 from 100 down.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: 'flex-end' },
  content: { padding: DimensionSpace.Medium, paddingBottom: DimensionSpace.Macro },
  shade: { ...StyleSheet.absoluteFill, top: -DimensionSpace.Largest },
  buttons: { marginTop: DimensionSpace.Large },
});
