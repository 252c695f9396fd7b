import { ScreenName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { AccountButton } from '#/players/identity/AccountButton';
import { TabScreen } from '#/ui/frames/TabScreen';
import { TestIdScreens } from '#/ui/testIds';
import { FriendInvitesList } from './FriendInvitesList';

/** Where the user answers what other players sent. */
export const NotificationsScreen = () => (
  <TabScreen
    accountButton={<AccountButton />}
    name={ScreenName.NotificationTabFriendRequests}
    title={__('TOVAK-MOBILE_TAB_NOTIFICATIONS')}
    testID={TestIdScreens.notifications}
  >
    <FriendInvitesList />
  </TabScreen>
);
