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
  [ScreenName.BitePrototypePuzzle]: later('BitePrototypePuzzleScreen'),
  [ScreenName.BitePuzzle]: later('BitePuzzleScreen'),
  [ScreenName.BitePuzzleDev]: later('BitePuzzleDevScreen'),
  [ScreenName.Block]: later('BlockScreen'),
  [ScreenName.BlockedPlayers]: later('BlockedPlayersScreen'),
  [ScreenName.Chat]: later('ChatScreen'),
  [ScreenName.FirstPartyFriends]: later('FirstPartyFriendsScreen'),
  [ScreenName.FriendInvitesSent]: later('FriendInvitesSentScreen'),
  [ScreenName.FriendRecommendations]: later('FriendRecommendationsScreen'),
  [ScreenName.GameInvite]: later('GameInviteScreen'),
  [ScreenName.GroupChat]: later('GroupChatScreen'),
  [ScreenName.Languages]: later('LanguagesScreen'),
  [ScreenName.ManageGroup]: later('ManageGroupScreen'),
  [ScreenName.MutualFriends]: later('MutualFriendsScreen'),
  [ScreenName.PushNotifications]: later('PushNotificationsScreen'),
  [ScreenName.Report]: later('ReportScreen'),
  [ScreenName.Settings]: later('SettingsScreen'),
  [ScreenName.Unblock]: later('UnblockScreen'),
};

/** The pages of the welcome flow. */
const onboardingScreens: ScreenTable = {
  [ScreenName.OnboardingWelcome]: WelcomeScreen,
  [ScreenName.OnboardingFriendUpdates]: FriendUpdatesScreen,
  [ScreenName.OnboardingEnableNotifications]: EnableNotificationsScreen,
};

/** Also beside the login screen. */
const devScreens: ScreenTable = {
  [ScreenName.DevConfig]: later('DevConfigScreen'),
  [ScreenName.DevGuide]: later('DevGuideScreen'),
  [ScreenName.DevLog]: later('DevLogScreen'),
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
