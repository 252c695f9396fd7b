import { ScrollView, StyleSheet } from 'react-native';
import { ScreenName, TabName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { useVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry, TelemetryDestination, TelemetryOption } from '#/telemetry/vocabulary';
import { EmptyArea, EmptyImageAssetType } from '#/ui/states/EmptyArea';
import { TestIdContainers } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { PushNotificationReminder } from './PushNotificationReminder';

/** Shows who has no friends yet where to find some. */
export function FriendsScreenEmptyArea() {
  const veskClient = useVeskClient();
  const findFriends = () => {
    triggerTelemetryMessage(veskClient, {
      pg_id: screenNameTelemetry[TabName.Friends],
      destination_name: TelemetryDestination.EmptyState,
      msg_id: TelemetryDestination.EmptyState,
      option: TelemetryOption.FindFriends,
    });
    globalNavigate(ScreenName.DrawerContainer, {
      screen: ScreenName.TabContainer,
      params: { screen: TabName.Discover },
    });
  };
  return (
    <ScrollView
      testID={TestIdContainers.friendScreenEmpty}
      style={styles.area}
      contentContainerStyle={styles.content}
    >
      <PushNotificationReminder />
      <EmptyArea
        emptyImageAssetType={EmptyImageAssetType.FriendPlatformLogos}
        title={__('TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_CTA')}
        body={__('TOVAK-MOBILE_FRIENDS-LIST_EMPTY_BODY-TEXT')}
        primaryAction={{
          label: __('TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_CTA_FIND-FRIENDS'),
          onPress: findFriends,
        }}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1, paddingHorizontal: DimensionSpace.Medium, paddingBottom: DimensionSpace.Small },
  content: { flexGrow: 1 },
});
