import { TabName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { showTab } from '#/overlays/navigation';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { useVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry, TelemetryDestination, TelemetryOption } from '#/telemetry/vocabulary';

/** What an empty list offers: the way to the tab where new friends are found. */
export function useFindFriendsAction(from: TabName): { label: string; onPress: () => void } {
  const veskClient = useVeskClient();
  return {
    label: __('TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_CTA_FIND-FRIENDS'),
    onPress: () => {
      triggerTelemetryMessage(veskClient, {
        pg_id: screenNameTelemetry[from],
        destination_name: TelemetryDestination.EmptyState,
        msg_id: TelemetryDestination.EmptyState,
        option: TelemetryOption.FindFriends,
      });
      showTab(TabName.Discover);
    },
  };
}
