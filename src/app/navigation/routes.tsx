import type { ComponentType, ReactElement } from 'react';
import { ScreenName } from '#/base/routeNames';
import { isProductionStoreBuild } from '#/device/environment';
import type { RouteParams, ScreenProps } from '#/overlays/routeParams';
import { BitePuzzleDevScreen } from '#/puzzles/dev/BitePuzzleDevScreen';
import { BitePrototypePuzzleScreen, BitePuzzleScreen } from '#/puzzles/play/puzzleScreens';
import { LanguagesScreen } from '#/screens/account/LanguagesScreen';
import { PushNotificationsScreen } from '#/screens/account/PushNotificationsScreen';
import { SettingsScreen } from '#/screens/account/SettingsScreen';
import { BlockedPlayersScreen } from '#/screens/blocking/BlockedPlayersScreen';
import { BlockScreen, UnblockScreen } from '#/screens/blocking/ConfirmBlockScreens';
import { ChatScreen } from '#/screens/chat/ChatScreen';
import { FriendRecommendationsScreen } from '#/screens/discover/FriendRecommendationsScreen';
import { MutualFriendsScreen } from '#/screens/friends/MutualFriendsScreen';
import { FriendInvitesSentScreen } from '#/screens/notifications/FriendInvitesSentScreen';
import { GameInviteScreen } from '#/screens/notifications/GameInviteScreen';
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
  [ScreenName.FriendInvitesSent]: later(() => import('#/screens/notifications/FriendInvitesSentScreen')),
  [ScreenName.GameInvite]: later(() => import('#/screens/notifications/GameInviteScreen')),
  [ScreenName.GroupChat]: later(() => import('#/screens/chat/groups/GroupChatScreen')),
  [ScreenName.Languages]: later(() => import('#/screens/account/LanguagesScreen')),
  [ScreenName.ManageGroup]: later(() => import('#/screens/chat/groups/ManageGroupScreen')),
  [ScreenName.PushNotifications]: later(() => import('#/screens/account/PushNotificationsScreen')),
  [ScreenName.Report]: later(() => import('#/screens/report/ReportScreen')),
  [ScreenName.Settings]: later(() => import('#/screens/account/SettingsScreen')),
  [ScreenName.Unblock]: later(() => import('#/screens/blocking/ConfirmBlockScreens'), 'UnblockScreen'),
  [ScreenName.BitePrototypePuzzle]: BitePrototypePuzzleScreen,
  [ScreenName.BitePuzzle]: BitePuzzleScreen,
  [ScreenName.BitePuzzleDev]: BitePuzzleDevScreen,
  [ScreenName.Block]: BlockScreen,
  [ScreenName.BlockedPlayers]: BlockedPlayersScreen,
  [ScreenName.Chat]: ChatScreen,
  [ScreenName.FriendInvitesSent]: FriendInvitesSentScreen,
  [ScreenName.FriendRecommendations]: FriendRecommendationsScreen,
  [ScreenName.GameInvite]: GameInviteScreen,
  [ScreenName.Languages]: LanguagesScreen,
  [ScreenName.MutualFriends]: MutualFriendsScreen,
  [ScreenName.PushNotifications]: PushNotificationsScreen,
  [ScreenName.Report]: ReportScreen,
  [ScreenName.Settings]: SettingsScreen,
  [ScreenName.Unblock]: UnblockScreen,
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
