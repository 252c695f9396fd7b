import type { ComponentType, ReactElement } from 'react';
import { ScreenName } from '#/base/routeNames';
import { isProductionStoreBuild } from '#/device/environment';
import type { RouteParams, ScreenProps } from '#/overlays/routeParams';
import { EnableNotificationsScreen } from '#/screens/onboarding/flow/EnableNotificationsScreen';
import { FriendUpdatesScreen } from '#/screens/onboarding/flow/FriendUpdatesScreen';
import { WelcomeScreen } from '#/screens/onboarding/flow/WelcomeScreen';
import type { Tolva } from '#/state';
import { later } from './later';

type ScreenTable = { [Name in keyof RouteParams]?: ComponentType<ScreenProps<Name>> };

/** Pushed on top of the tabs. */
const subScreens: ScreenTable = {
  [ScreenName.BitePrototypePuzzle]: later(
    () => import('#/puzzles/play/puzzleScreens'),
    'BitePrototypePuzzleScreen',
  ),
  [ScreenName.BitePuzzle]: later(() => import('#/puzzles/play/puzzleScreens'), 'BitePuzzleScreen'),
  [ScreenName.BitePuzzleDev]: later(() => import('#/puzzles/dev/BitePuzzleDevScreen')),
  [ScreenName.Block]: later(() => import('#/screens/blocking/ConfirmBlockScreens'), 'BlockScreen'),
  [ScreenName.BlockedPlayers]: later(() => import('#/screens/blocking/BlockedPlayersScreen')),
  [ScreenName.Chat]: later(() => import('#/screens/chat/ChatScreen')),
  [ScreenName.FirstPartyFriends]: later(() => import('#/screens/friends/console/FirstPartyFriendsScreen')),
  [ScreenName.FriendInvitesSent]: later(() => import('#/screens/notifications/FriendInvitesSentScreen')),
  [ScreenName.FriendRecommendations]: later(() => import('#/screens/discover/FriendRecommendationsScreen')),
  [ScreenName.GameInvite]: later(() => import('#/screens/notifications/GameInviteScreen')),
  [ScreenName.GroupChat]: later(() => import('#/screens/chat/groups/GroupChatScreen')),
  [ScreenName.Languages]: later(() => import('#/screens/account/LanguagesScreen')),
  [ScreenName.ManageGroup]: later(() => import('#/screens/chat/groups/ManageGroupScreen')),
  [ScreenName.MutualFriends]: later(() => import('#/screens/friends/MutualFriendsScreen')),
  [ScreenName.PushNotifications]: later(() => import('#/screens/account/PushNotificationsScreen')),
  [ScreenName.Report]: later(() => import('#/screens/report/ReportScreen')),
  [ScreenName.Settings]: later(() => import('#/screens/account/SettingsScreen')),
  [ScreenName.Unblock]: later(() => import('#/screens/blocking/ConfirmBlockScreens'), 'UnblockScreen'),
};

/** The pages of the welcome flow. */
const onboardingScreens: ScreenTable = {
  [ScreenName.OnboardingWelcome]: WelcomeScreen,
  [ScreenName.OnboardingFriendUpdates]: FriendUpdatesScreen,
  [ScreenName.OnboardingEnableNotifications]: EnableNotificationsScreen,
};

/** Also beside the login screen. */
const devScreens: ScreenTable = {
  [ScreenName.DevConfig]: later(() => import('#/dev/DevConfigScreen')),
  [ScreenName.DevGuide]: later(() => import('#/dev/guide/DevGuideScreen')),
  [ScreenName.DevLog]: later(() => import('#/dev/DevLogScreen')),
};

interface StackNavigator {
  Screen: (props: { name: string; component: ComponentType }) => ReactElement | null;
}

const screensOf = (table: ScreenTable) => (Stack: StackNavigator) =>
  Object.entries(table).map(([name, component]) => (
    <Stack.Screen key={name} name={name} component={component as ComponentType} />
  ));

export const allSubScreens = screensOf(subScreens);
export const onboardingSubScreens = screensOf(onboardingScreens);
export const allDevSubScreens = (Stack: StackNavigator, tolva: Tolva) =>
  isProductionStoreBuild(tolva) ? [] : screensOf(devScreens)(Stack);
