import type { ComponentType, ReactElement } from 'react';
import { ScreenName } from '#/base/routeNames';
import { DevConfigScreen } from '#/dev/DevConfigScreen';
import { DevLogScreen } from '#/dev/DevLogScreen';
import { DevGuideScreen } from '#/dev/guide/DevGuideScreen';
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
import { FriendInvitesSentScreen } from '#/screens/notifications/FriendInvitesSentScreen';
import { GameInviteScreen } from '#/screens/notifications/GameInviteScreen';
import { EnableNotificationsScreen } from '#/screens/onboarding/flow/EnableNotificationsScreen';
import { FriendUpdatesScreen } from '#/screens/onboarding/flow/FriendUpdatesScreen';
import { WelcomeScreen } from '#/screens/onboarding/flow/WelcomeScreen';
import { ReportScreen } from '#/screens/report/ReportScreen';
import type { Tolva } from '#/state';

type ScreenTable = { [Name in keyof RouteParams]?: ComponentType<ScreenProps<Name>> };

/** Pushed on top of the tabs. */
const subScreens: ScreenTable = {
  [ScreenName.BitePrototypePuzzle]: BitePrototypePuzzleScreen,
  [ScreenName.BitePuzzle]: BitePuzzleScreen,
  [ScreenName.BitePuzzleDev]: BitePuzzleDevScreen,
  [ScreenName.Block]: BlockScreen,
  [ScreenName.BlockedPlayers]: BlockedPlayersScreen,
  [ScreenName.Chat]: ChatScreen,
  [ScreenName.FriendInvitesSent]: FriendInvitesSentScreen,
  [ScreenName.GameInvite]: GameInviteScreen,
  [ScreenName.Languages]: LanguagesScreen,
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
  [ScreenName.DevConfig]: DevConfigScreen,
  [ScreenName.DevGuide]: DevGuideScreen,
  [ScreenName.DevLog]: DevLogScreen,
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
