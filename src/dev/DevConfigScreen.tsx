/*
 * Lets a developer point the app at a devservice and put stored state back to its start. The
 * devservice part keeps a draft of the address and the switch in component state; nothing is
 * stored until the persist button has checked the address, asked the service and handed the write
 * to restartWhenStored. The resets act at once, through the state object that holds the data, and
 * only the one clearing the devservice config goes through restartWhenStored.
 */
import { observer } from 'mobx-react-lite';
import { useEffect, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { useUserId } from '#/data/user/userState';
import { useAppData } from '#/device/appData';
import { __skip } from '#/i18n/translate';
import { DEFAULT_DEVSERVICE_ADDRESS, parseDevserviceAddress } from '#/net/devservice/devserviceAddress';
import { testDevserviceUrl } from '#/net/devservice/devserviceClient';
import { useErrorToast } from '#/overlays/showToast';
import { usePushNotificationState } from '#/push/PushNotificationState';
import { useOnboardingState } from '#/screens/onboarding/OnboardingState';
import {
  DEFAULT_RECO_NUDGE_STATE,
  useFriendRecoNudgeState,
} from '#/social/recommendations/FriendRecoNudgeState';
import { useTolva } from '#/state';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { InputField } from '#/ui/controls/InputField';
import { InputFieldState } from '#/ui/controls/InputFieldState';
import { Switch } from '#/ui/controls/Switch';
import { SubScreen } from '#/ui/frames/SubScreen';
import { useConfirmModal } from '#/ui/modals/showConfirmModal';
import { Divider } from '#/ui/primitives/Divider';
import { Headline } from '#/ui/primitives/Headline';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text, textLineHeights } from '#/ui/primitives/Text';
import { TEST_ID_PREFIX, TestIdInputs } from '#/ui/testIds';
import { CoreColor, TovakThemeId } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { chooseTheme } from '#/ui/theme/themeChoice';
import { restartWhenStored } from './restartWhenStored';

export const DevConfigScreen = () => (
  <SubScreen name={ScreenName.DevConfig} title={__skip('App Settings')}>
    <VStack>
      <DevserviceSettings />
      <Divider style={styles.divider} />
      <Resets />
    </VStack>
  </SubScreen>
);

/**
 * Cuts at the first slash and keeps the port: 'host:8080/env/profile' gives 'host:8080'. A text
 * without a slash comes back whole.
 */
const hostOf = (address: string) => address.split('/')[0];

/**
 * Takes the parser's throw as the verdict and drops its result, so the accepted format stays the
 * one parseDevserviceAddress defines.
 */
function isWellFormed(address: string): boolean {
  try {
    parseDevserviceAddress(address);
    return true;
  } catch {
    return false;
  }
}

function DevserviceSettings() {
  const tolva = useTolva();
  const { appConfigState } = useAppData();
  const confirm = useConfirmModal();
  const showError = useErrorToast();
  // Read once on mount by the lazy initializer, so that reset and the host comparison in persist
  // keep referring to the values the screen opened with, even if the config changes meanwhile.
  // Without a stored address the default one is used, and without a stored flag the switch starts
  // off.
  const [initial] = useState(() => {
    const { devServiceUrl, useDevService } = appConfigState.nativeConfig;
    return { address: devServiceUrl ?? DEFAULT_DEVSERVICE_ADDRESS, isUsed: useDevService ?? false };
  });
  // The committed address, which Reachability tests. Text still being typed lives in the field
  // alone, so the service is not asked at each keystroke.
  const [address, setAddress] = useState(initial.address);
  const [isUsed, setUsed] = useState(initial.isUsed);
  /** The service is asked once more before its address is stored. */
  const [isAsking, setAsking] = useState(false);
  /** Its text becomes the address when its editing ends. */
  const [field] = useState(() => new InputFieldState(initial.address));

  // Commits the text and also returns it: setAddress shows only in the next render, while persist
  // needs the trimmed value right away. It can run twice for one edit, at the end of editing and
  // on blur, and the second run with the same text changes nothing.
  const finishEditing = () => {
    // A pasted address often brings a blank along.
    const text = field.textUntracked.trim();
    setAddress(text);
    return text;
  };

  // The text is committed first, since the button can be pressed while the field is still being
  // edited. A malformed address ends here with a toast, whereas an unreachable one can still be
  // stored after a confirmation.
  const persist = async () => {
    Keyboard.dismiss();
    const chosen = finishEditing();
    // The next start would ignore it and use the usual services.
    if (!isWellFormed(chosen)) {
      showError({
        title: __skip('Not an address of a devservice'),
        message: __skip('Write it as host:port/env/profile'),
      });
      return;
    }
    // Used for both outcomes below. It holds the isUsed of the render in which the button was
    // pressed, so flipping the switch while the service is being asked does not change what is
    // stored. Spreading false adds no key: going from 'a:1/x/y' to 'a:1/x/z' leaves httpsPort out
    // of the update, while going to 'b:1/x/y' passes it as undefined.
    const apply = () =>
      void restartWhenStored(
        tolva,
        appConfigState.persistNativeConfig({
          devServiceUrl: chosen,
          devServiceUseTls: true,
          useDevService: isUsed,
          // Another service has its chat on another port.
          ...(hostOf(chosen) !== hostOf(initial.address) && { httpsPort: undefined }),
        }),
      );
    setAsking(true);
    const isReachable = await testDevserviceUrl(chosen);
    setAsking(false);
    if (isReachable) apply();
    else {
      confirm({
        title: __skip('Devservice not reachable'),
        message: __skip('Persist and reload anyway?'),
        confirmButtonProps: { label: __skip('Apply anyway'), onPress: apply },
      });
    }
  };

  // The field and the state each hold a copy of the address, so both are set; with only one of
  // them, the text shown and the address tested would differ. Nothing is stored here.
  const reset = () => {
    field.setText(initial.address);
    setAddress(initial.address);
    setUsed(initial.isUsed);
  };

  // Emptying the field clears the committed address at once, while other changes wait until
  // editing ends. The key on Reachability mounts a new line for each address, so it starts at
  // 'Loading' and not with the answer for the address before.
  return (
    <>
      <Headline size={TextSize.Size1}>{__skip('Devservice')}</Headline>
      <HStack>
        <Text style={styles.fill}>{__skip('Use Devservice')}</Text>
        <Switch
          accessibilityLabel={__skip('Use Devservice')}
          testID={`${TEST_ID_PREFIX}switch_devservice`}
          value={isUsed}
          onValueChange={setUsed}
        />
      </HStack>
      <Text color={CoreColor.TextIconShade}>{__skip('Specify the full url to your profile')}</Text>
      <InputField
        icon={Icons.Orvel}
        placeholder={__skip('Devservice url')}
        autoCapitalize="none"
        autoCorrect={false}
        field={field}
        testID={TestIdInputs.devServiceUrl}
        onChangeText={(text) => !text && setAddress('')}
        onEndEditing={finishEditing}
        onBlur={finishEditing}
      />
      <View style={styles.reachability}>
        <Reachability key={address} address={address} />
      </View>
      {!isUsed && <Text color={CoreColor.YellowPrimary}>{__skip('Not using devservice')}</Text>}
      <HStack wrap>
        <Button
          isInline
          size={ButtonSize.Small}
          label={__skip('Persist settings and reload app')}
          isLoading={isAsking}
          onPress={persist}
        />
        <Button isInline size={ButtonSize.Small} label={__skip('Reset to initial values')} onPress={reset} />
      </HStack>
    </>
  );
}

/** Asks the service at the address once; another address has a line of its own. */
function Reachability({ address }: { address: string }) {
  // Undefined means that the answer is still pending, as opposed to false for a service that could
  // not be reached.
  const [isReachable, setReachable] = useState<boolean>();
  useEffect(() => {
    // Lowered by the cleanup, so an answer that arrives after the line has gone is dropped.
    let isShown = true;
    void testDevserviceUrl(address).then((result) => isShown && setReachable(result));
    return () => {
      isShown = false;
    };
  }, [address]);
  if (isReachable === undefined) return <Text color={CoreColor.TextIconShade}>{__skip('Loading')}</Text>;
  return isReachable ? (
    <Text color={CoreColor.SystemSuccess}>{__skip('Devservice reachable')}</Text>
  ) : (
    <Text color={CoreColor.YellowPrimary}>{__skip(`Could not access url ${address}. TLS is enabled.`)}</Text>
  );
}

const Resets = observer(function Resets() {
  const tolva = useTolva();
  const userId = useUserId().data;
  const { appConfigState } = useAppData();
  const push = usePushNotificationState();
  const onboarding = useOnboardingState();
  const recoNudge = useFriendRecoNudgeState();

  // The label is the button's text and its React key in one, so it must be unique. The buttons
  // appear in the order in which the entries are written.
  const resets: Record<string, () => void> = {
    'Reset Hidden Tooltips': () => {
      // Seen tooltips and the friend recommendation nudge are kept in two places, so both are
      // written; neither write waits for the other.
      void appConfigState.persistJsConfig({ tooltipsSeen: [], coachMarksSeen: [] });
      void recoNudge.updateRecoNudgeState(DEFAULT_RECO_NUDGE_STATE);
    },
    'Reset Notification Tooltip': () =>
      void push.updateReminderState({ lastDateMs: 0, dismissedCount: 0, popupShown: false }),
    'Reset Onboarding Flow': () => {
      chooseTheme(tolva, userId, TovakThemeId.Default);
      void onboarding.updateOnboardingState({ isOnboardingCompleted: false, onboardingCompletedOnMs: 0 });
    },
    'Clear Persisted DevService Config': () =>
      void restartWhenStored(
        tolva,
        appConfigState.persistNativeConfig({
          devServiceUrl: undefined,
          devServiceUseTls: undefined,
          useDevService: undefined,
          httpsPort: undefined,
        }),
      ),
  };
  return (
    <>
      <Headline size={TextSize.Size1}>{__skip('Resets')}</Headline>
      {Object.entries(resets).map(([label, onPress]) => (
        <Button key={label} variant={ButtonVariant.Secondary} label={__skip(label)} onPress={onPress} />
      ))}
    </>
  );
});

/**
 * The minimum height is three lines of Size2 text, so switching between a short status and a
 * message of up to three such lines leaves the layout as it is.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  /** Room for a long address: the buttons below must not move under the finger that ends its editing. */
  reachability: { minHeight: 3 * textLineHeights.Size2 },
  divider: { marginTop: DimensionSpace.Medium },
});
