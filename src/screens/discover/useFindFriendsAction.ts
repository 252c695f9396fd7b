import { TabName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { showTab } from '#/overlays/navigation';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { useVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry, TelemetryDestination, TelemetryOption } from '#/telemetry/vocabulary';

/** Reports what people do about an empty list. */
export function useEmptyStateReport(page: TabName): (option: TelemetryOption) => void {
  const veskClient = useVeskClient();
  return (option) =>
    triggerTelemetryMessage(veskClient, {
      pg_id: screenNameTelemetry[page],
      destination_name: TelemetryDestination.EmptyState,
      msg_id: TelemetryDestination.EmptyState,
      option,
    });
}

/** What an empty list offers: the way to the tab where new friends are found. */
export function useFindFriendsAction(from: TabName): { label: string; onPress: () => void } {
  const report = useEmptyStateReport(from);
  return {
    label: __('TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_CTA_FIND-FRIENDS'),
    onPress: () => {
      report(TelemetryOption.FindFriends);
      showTab(TabName.Discover);
    },
  };
}
