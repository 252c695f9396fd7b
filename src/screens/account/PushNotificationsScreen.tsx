/*
 * Shows a switch for each push type and, while notifications aren't enabled, a banner that asks
 * for permission. Two shared states work side by side: one knows about the permission, the other
 * holds the values of the switches and is loaded when the screen mounts. A switch writes through
 * updateSetting and takes its value from that same state, so no copy is kept here.
 */
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { usePushNotificationState } from '#/push/PushNotificationState';
import { PushSettingType, usePushSettingsState } from '#/push/PushSettingsState';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { Switch } from '#/ui/controls/Switch';
import { SubScreen } from '#/ui/frames/SubScreen';
import { Divider } from '#/ui/primitives/Divider';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { TestIdButtons } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';

/**
 * The pairs stand in the order of the rows, and each type is also a React key, so it may occur
 * only once. The labels stay untranslated here and go through __ during rendering: this array is
 * built once, when the module loads, and would otherwise keep the language of that moment.
 */
const labels = [
  [
    PushSettingType.PlayerOnline,
    'TOVAK-MOBILE_ACCOUNT_SETTINGS_PUSH-NOTIFICATIONS_SECTION-LABEL_FRIENDS-ONLINE',
  ],
  [PushSettingType.GameInvite, 'TOVAK-MOBILE_ACCOUNT_SETTINGS_PUSH-NOTIFICATIONS_SECTION-LABEL_GAME-INVITES'],
  [
    PushSettingType.DirectMessage,
    'TOVAK-MOBILE_ACCOUNT_SETTINGS_PUSH-NOTIFICATIONS_SECTION-LABEL_FRIEND-MESSAGES',
  ],
  [PushSettingType.FriendInvite, 'TOVAK-MOBILE_NOTIFICATIONS_TAB_FRIEND-REQUESTS'],
] as const;

/** What the user is notified of. */
export const PushNotificationsScreen = observer(function PushNotificationsScreen() {
  // Decides only about the banner. The rows below are rendered either way.
  const { hasPushNotificationsEnabled } = usePushNotificationState();
  const settings = usePushSettingsState();
  // Runs on mount, and again if the state object is replaced. The void matters: React treats what
  // an effect returns as its cleanup function, and a promise isn't one.
  useEffect(() => void settings.load(), [settings]);
  return (
    <SubScreen
      name={ScreenName.PushNotifications}
      title={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_SECTION-LABEL_PUSH-NOTIFICATIONS')}
    >
      {!hasPushNotificationsEnabled && <PermissionBanner />}
      {labels.map(([type, label]) => (
        <PushTypeToggle key={type} type={type} label={__(label)} />
      ))}
    </SubScreen>
  );
});

/**
 * Whether the popup was shown changes only the label; the press makes the same request in both
 * cases. Without a reminderState the label offers to enable notifications.
 */
const PermissionBanner = observer(function PermissionBanner() {
  const push = usePushNotificationState();
  return (
    <VStack style={styles.banner}>
      <Text bold>
        {__('TOVAK-MOBILE_ACCOUNT_SETTINGS_PUSH-NOTIFICATIONS_TOGGLE-LABEL')}{' '}
        <Text bold color={CoreColor.StatusBusy}>
          {__('TOVAK-MOBILE_ACCOUNT_SETTINGS_PUSH-NOTIFICATIONS_TOGGLE-LABEL_OFF')}
        </Text>
      </Text>
      <Button
        variant={ButtonVariant.Tertiary}
        icon={Icons.Notification}
        labelLines={2}
        label={
          push.reminderState?.popupShown
            ? __('TOVAK-MOBILE_ACCOUNT_SETTINGS_PUSH-NOTIFICATIONS_DEVICE-SETTINGS_CTA')
            : __('TOVAK-MOBILE_ACCOUNT_SETTINGS_PUSH-NOTIFICATIONS_ENABLE_CTA')
        }
        onPress={() => void push.requestNotificationPermission()}
      />
    </VStack>
  );
});

const PushTypeToggle = observer(function PushTypeToggle({
  type,
  label,
}: {
  type: PushSettingType;
  label: string;
}) {
  // Until the settings are there the switch is left out, so no position is shown that wasn't
  // loaded. If they are there but not available, the switch keeps its value, is disabled, and the
  // label changes colour.
  const push = usePushSettingsState();
  return (
    <>
      <HStack style={styles.row}>
        <Text
          size={TextSize.Size2}
          color={push.isAvailable ? CoreColor.TextIconLight : CoreColor.TextIconShade}
          style={styles.label}
        >
          {label}
        </Text>
        {push.settings && (
          <Switch
            accessibilityLabel={label}
            testID={TestIdButtons.pushSettingSwitch}
            disabled={!push.isAvailable}
            value={push.settings[type]}
            onValueChange={(isOn) => void push.updateSetting(type, isOn)}
          />
        )}
      </HStack>
      <Divider />
    </>
  );
});

/**
 * The minimum height holds the row open while it has no switch, and flex lets a long label wrap
 * instead of pushing the switch out.
 */
const styles = StyleSheet.create({
  banner: { paddingVertical: DimensionSpace.Medium },
  row: { minHeight: 64 },
  label: { flex: 1 },
});
