/*
 * Draws the bottom tabs from one table and leaves the bar itself to NavigationBar. The friends
 * screen is imported directly and can show at once, while the other tabs go through later() and
 * may show a loading screen first.
 */
import { createBottomTabNavigator, type BottomTabBarProps } from '@react-navigation/bottom-tabs';
import type { ComponentProps, ComponentType } from 'react';
import { TabName } from '#/base/routeNames';
import { unreadChatMessagesCount } from '#/rtm/stores/chatState';
import { FriendsScreen } from '#/screens/friends/FriendsScreen';
import { unseenNotificationsState } from '#/screens/notifications/unseenNotifications';
import { NavigationBar } from '#/ui/navigation/NavigationBar';
import { TestIdTabs } from '#/ui/testIds';
import { AppBackground } from '#/ui/theme/AppBackground';
import { later } from '../later';

/**
 * The name is both the route and the React key, so it must be unique in the table. The testID ends
 * up on the tab's button, not on its screen.
 */
interface TabRoute {
  name: TabName;
  component: ComponentType;
  testID: string;
}

/**
 * The order here is the order of the tabs, and the navigator opens on the first. later() is called
 * once per entry, outside any component, so each tab keeps the same component between drawings.
 */
const tabs: readonly TabRoute[] = [
  { name: TabName.Friends, component: FriendsScreen, testID: TestIdTabs.friends },
  { name: TabName.Inbox, component: later('InboxScreen'), testID: TestIdTabs.inbox },
  { name: TabName.Rudo, component: later('BiteOverviewScreen'), testID: TestIdTabs.bite },
  { name: TabName.Discover, component: later('DiscoverScreen'), testID: TestIdTabs.discover },
  { name: TabName.Notifications, component: later('NotificationsScreen'), testID: TestIdTabs.notifications },
];

/** What the badges of the tabs count. */
const counts: ComponentProps<typeof NavigationBar>['counts'] = {
  [TabName.Inbox]: unreadChatMessagesCount,
  [TabName.Notifications]: unseenNotificationsState,
};

const Tab = createBottomTabNavigator();
/**
 * Nothing is counted here, so a new message does not redraw Tabs.
 */
const renderTabBar = (props: BottomTabBarProps) => <NavigationBar {...props} counts={counts} />;

export function Tabs() {
  return (
    <AppBackground>
      <Tab.Navigator
        detachInactiveScreens={false}
        screenOptions={{ headerShown: false, animation: 'shift' }}
        tabBar={renderTabBar}
      >
        {tabs.map(({ name, component, testID }) => (
          <Tab.Screen key={name} name={name} component={component} options={{ tabBarButtonTestID: testID }} />
        ))}
      </Tab.Navigator>
    </AppBackground>
  );
}
