/*
 * Maps route names to screens for the main stack and for the welcome flow, and makes of each map a
 * function that a navigator calls with its own Stack. Screens of the main stack go through later()
 * and may show a loading screen first, while the welcome pages are imported directly. The tables
 * are built once, so the components stay the same when a navigator redraws.
 */
import { ScreenName } from '#/base/routeNames';
import { EnableNotificationsScreen } from '#/screens/onboarding/flow/EnableNotificationsScreen';
import { FriendUpdatesScreen } from '#/screens/onboarding/flow/FriendUpdatesScreen';
import { WelcomeScreen } from '#/screens/onboarding/flow/WelcomeScreen';
import { later } from '../later';
import { screensOf, type ScreenTable } from './devRoutes';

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

/**
 * A name that is missing from its table is not registered, so navigating to it leads nowhere.
 */
export const allSubScreens = screensOf(subScreens);
/**
 * OnboardingFlow starts at a page by name, so each variant's first page has to be among these.
 */
export const onboardingSubScreens = screensOf(onboardingScreens);
