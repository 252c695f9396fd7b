/*
 * Shows a tooltip that asks the user to allow notifications, for as long as the push state says it
 * should be visible. One button requests the permission and the other puts the reminder off, and
 * both hand their telemetry message to the push state rather than sending it here. The component
 * holds no state of its own, so several places can draw it and agree on whether it is shown.
 */
import { observer } from 'mobx-react-lite';
import type { StyleProp, ViewStyle } from 'react-native';
import { Icons } from '#/base/icons';
import { TabName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { usePushNotificationState } from '#/push/PushNotificationState';
import type { TelemetryMessage } from '#/telemetry/messages';
import { screenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { HStack } from '#/ui/primitives/Stack';
import { TestIdContainers } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { ToolTipWithHighlightedIcon } from '#/ui/tooltips/ToolTipWithHighlightedIcon';

/**
 * Shared by both buttons. The enabling one sends a copy with an option added, so this object is
 * never changed.
 */
const telemetryMessage: TelemetryMessage = {
  pg_id: screenNameTelemetry[TabName.Friends],
  destination_name: TelemetryDestination.NotificationsBanner,
  msg_id: TelemetryDestination.NotificationsBanner,
};

/** Asks, now and then, to allow notifications. */
export const PushNotificationReminder = observer(function PushNotificationReminder({
  style,
}: {
  /**
   * Applied to the tooltip itself, so a margin passed in takes no room while the reminder is
   * hidden.
   */
  style?: StyleProp<ViewStyle>;
}) {
  const push = usePushNotificationState();
  // Comes after the hook, so the hook runs in the hidden case as well.
  if (!push.isReminderVisible) return null;
  // The first button's label names the device settings once popupShown is set, and otherwise, also
  // without any reminderState, offers to enable. Its press is the same in both cases:
  // requestNotificationPermission has to deal with either situation.
  return (
    <ToolTipWithHighlightedIcon
      iconName={Icons.Notification}
      title={__('TOVAK-MOBILE_NOTIFICATION_TOOLTIP_EMPTY-DESC')}
      description={__('TOVAK-MOBILE_NOTIFICATION_TOOLTIP_BODY')}
      testID={TestIdContainers.pushNotificationReminder}
      style={style}
    >
      <HStack wrap style={{ marginTop: DimensionSpace.Smaller }}>
        <Button
          size={ButtonSize.Small}
          label={
            push.reminderState?.popupShown
              ? __('TOVAK-MOBILE_NOTIFICATION_TOOLTIP_CTA_DEVICE-SETTINGS')
              : __('TOVAK-MOBILE_NOTIFICATION_TOOLTIP_CTA_ENABLE')
          }
          onPress={() => void push.requestNotificationPermission({ ...telemetryMessage, option: 'enable' })}
        />
        <Button
          size={ButtonSize.Small}
          variant={ButtonVariant.Ghost}
          label={__('TOVAK-MOBILE_NOTIFICATION_TOOLTIP_CTA_SNOOZE')}
          onPress={() => push.dismissReminder(telemetryMessage)}
        />
      </HStack>
    </ToolTipWithHighlightedIcon>
  );
});
