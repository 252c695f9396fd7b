import { ScrollView, StyleSheet } from 'react-native';
import { TabName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { EmptyArea, EmptyImageAssetType } from '#/ui/states/EmptyArea';
import { TestIdContainers } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { useFindFriendsAction } from '../discover/useFindFriendsAction';
import { PushNotificationReminder } from './PushNotificationReminder';

/** Shows who has no friends yet where to find some. */
export function FriendsScreenEmptyArea() {
  const findFriends = useFindFriendsAction(TabName.Friends);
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
        primaryAction={findFriends}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1, paddingHorizontal: DimensionSpace.Medium, paddingBottom: DimensionSpace.Small },
  content: { flexGrow: 1 },
});
