/*
 * Switches between two lists, game invites and friend invites, under a bar of chips with dots for
 * unseen items. The route's params choose the first tab and can choose again while the screen
 * stays mounted; in between the user's own choice holds. The chosen tab drives the bar, the
 * content and the page view that is reported. The bar observes the unseen counts itself, so a
 * changed count needn't render the screen again.
 */
import { type RouteProp, useFocusEffect, useRoute } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { useCallback, useState } from 'react';
import type { TabName } from '#/base/routeNames';
import { ScreenName, SubTabTypeNotifications } from '#/base/routeNames';
import { useFriendInvitesSeenStatus, useGameInvitesSeenStatus } from '#/data/seenState/seenStates';
import { __ } from '#/i18n/translate';
import { AccountButton } from '#/players/identity/AccountButton';
import { usePageViewState } from '#/telemetry/pageViews';
import { type SubTab, SubTabChip, SubTabContent, SubTabNavigationBar } from '#/ui/controls/SubTabs';
import { TabScreen } from '#/ui/frames/TabScreen';
import { TestIdChipTabs, TestIdScreens } from '#/ui/testIds';
import { FriendInvitesList } from './FriendInvitesList';
import { NotificationsList } from './NotificationsList';

type NotificationsTab = SubTab<SubTabTypeNotifications>;

const updatesTab: NotificationsTab = {
  type: SubTabTypeNotifications.Notifications,
  screenName: ScreenName.NotificationTabNotifications,
};
const requestsTab: NotificationsTab = {
  type: SubTabTypeNotifications.Invites,
  screenName: ScreenName.NotificationTabFriendRequests,
};

/**
 * Comes from the route's params, so tab is any string and not known to name a real tab.
 */
interface DefaultTab {
  tab?: string;
}

/**
 * Only the exact type of the requests tab opens it. A missing record, a missing tab or an unknown
 * string leads to the updates.
 */
const findTab = (defaultTab?: DefaultTab) =>
  defaultTab?.tab === requestsTab.type ? requestsTab : updatesTab;

/** Where the user answers what other players sent. */
export function NotificationsScreen() {
  const pageViews = usePageViewState();
  const { params } = useRoute<RouteProp<{ [TabName.Notifications]?: { defaultTab?: DefaultTab } }>>();
  const defaultTab = params?.defaultTab;
  // The record last acted on, compared by identity. If one asked for the requests and the user
  // then chose the updates, the same record leaves that choice alone, while a new record with the
  // same content opens the requests again.
  const [followed, setFollowed] = useState(defaultTab);
  const [tab, setTab] = useState(() => findTab(defaultTab));
  // Each tapped notification brings a record of its own, though it may ask for the same as the one before.
  if (followed !== defaultTab) {
    // Setting state during render makes React render again before it goes on to the children, so
    // the old tab's list isn't drawn first. Without this line the condition would stay true and
    // the renders would never end.
    setFollowed(defaultTab);
    setTab(findTab(defaultTab));
  }
  // Runs on focus and again when the tab changes under focus; what handlePageView returns serves
  // as the cleanup. findTab returns the constants themselves, so a new record for the tab already
  // shown reports no second view.
  useFocusEffect(useCallback(() => pageViews.handlePageView(tab.screenName), [pageViews, tab]));
  return (
    <TabScreen
      accountButton={<AccountButton />}
      // Each sub-tab reports a page view of its own.
      name={ScreenName.Unknown}
      title={__('TOVAK-MOBILE_TAB_NOTIFICATIONS')}
      testID={TestIdScreens.notifications}
      extraHeaderContent={<NotificationsSubTabBar currentTabType={tab.type} onSetTab={setTab} />}
      contentKey={tab.type}
    >
      <SubTabContent tab={updatesTab.type} currentTab={tab.type}>
        <NotificationsList />
      </SubTabContent>
      <SubTabContent tab={requestsTab.type} currentTab={tab.type}>
        <FriendInvitesList />
      </SubTabContent>
    </TabScreen>
  );
}

const NotificationsSubTabBar = observer(function NotificationsSubTabBar(props: {
  currentTabType: SubTabTypeNotifications;
  onSetTab: (tab: NotificationsTab) => void;
}) {
  const gameInvites = useGameInvitesSeenStatus();
  const friendInvites = useFriendInvitesSeenStatus();
  return (
    <SubTabNavigationBar>
      <SubTabChip
        {...props}
        tab={updatesTab}
        label={__('TOVAK-MOBILE_NOTIFICATIONS_TAB_UPDATES')}
        showDot={gameInvites.getUnseenCount() > 0}
        testID={TestIdChipTabs.notifications}
      />
      <SubTabChip
        {...props}
        tab={requestsTab}
        label={__('TOVAK-MOBILE_NOTIFICATIONS_TAB_FRIEND-REQUESTS')}
        showDot={friendInvites.getUnseenCount() > 0}
        testID={TestIdChipTabs.invites}
      />
    </SubTabNavigationBar>
  );
});
