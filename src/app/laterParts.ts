/*
 * Gathers the code that may come after the sign-in screen into one table of functions, each of
 * which gives back an import when called. later() finds an entry by its key and draws what it
 * returns. The keys are also the names that later() accepts, because its types are taken from this
 * table: renaming one breaks its callers at type checking and not on the screen.
 */
import { overrideWithDevservice } from '#/net/devservice/overrideWithDevservice';
import { DevConfigScreen } from '#/dev/DevConfigScreen';
import { DevLogScreen } from '#/dev/DevLogScreen';
import { DevGuideScreen } from '#/dev/guide/DevGuideScreen';
import { BitePuzzleDevScreen } from '#/puzzles/dev/BitePuzzleDevScreen';
import { BiteOverviewScreen } from '#/puzzles/overview/BiteOverviewScreen';
import { BitePrototypePuzzleScreen, BitePuzzleScreen } from '#/puzzles/play/puzzleScreens';
import { LanguagesScreen } from '#/screens/account/LanguagesScreen';
import { PushNotificationsScreen } from '#/screens/account/PushNotificationsScreen';
import { SettingsScreen } from '#/screens/account/SettingsScreen';
import { BlockedPlayersScreen } from '#/screens/blocking/BlockedPlayersScreen';
import { BlockScreen, UnblockScreen } from '#/screens/blocking/ConfirmBlockScreens';
import { ChatScreen } from '#/screens/chat/ChatScreen';
import { GroupChatScreen } from '#/screens/chat/groups/GroupChatScreen';
import { ManageGroupScreen } from '#/screens/chat/groups/ManageGroupScreen';
import { InboxScreen } from '#/screens/chat/inbox/InboxScreen';
import { DiscoverScreen } from '#/screens/discover/DiscoverScreen';
import { FriendRecommendationsScreen } from '#/screens/discover/FriendRecommendationsScreen';
import { MutualFriendsScreen } from '#/screens/friends/MutualFriendsScreen';
import { FirstPartyFriendsScreen } from '#/screens/friends/console/FirstPartyFriendsScreen';
import { FriendInvitesSentScreen } from '#/screens/notifications/FriendInvitesSentScreen';
import { GameInviteScreen } from '#/screens/notifications/GameInviteScreen';
import { NotificationsScreen } from '#/screens/notifications/NotificationsScreen';
import { ReportScreen } from '#/screens/report/ReportScreen';
import { MainStack } from './navigation/MainStack';
import { OnboardingFlow } from './navigation/OnboardingFlow';
import { SignedIn } from './SignedIn';
import { SyncError, SyncOverlay } from './updatesSyncScreens';

/**
 * Everything but the way to the sign-in screen. A browser fetches it in one piece, and each part runs when it is first
 * asked for. A piece of its own for some of it would bring what both use back into the first one.
 */
export const laterParts = {
  // Handed over, not called: whoever takes this entry gets the function itself. It is no
  // component, so it is not one for later() to draw.
  overrideWithDevservice: () => overrideWithDevservice,
  // The import is read inside the function and not while the table is built. An entry that held
  // the component directly would need every screen's module to have run by then.
  DevConfigScreen: () => DevConfigScreen,
  DevLogScreen: () => DevLogScreen,
  DevGuideScreen: () => DevGuideScreen,
  BitePuzzleDevScreen: () => BitePuzzleDevScreen,
  BiteOverviewScreen: () => BiteOverviewScreen,
  BitePrototypePuzzleScreen: () => BitePrototypePuzzleScreen,
  BitePuzzleScreen: () => BitePuzzleScreen,
  LanguagesScreen: () => LanguagesScreen,
  PushNotificationsScreen: () => PushNotificationsScreen,
  SettingsScreen: () => SettingsScreen,
  BlockedPlayersScreen: () => BlockedPlayersScreen,
  BlockScreen: () => BlockScreen,
  UnblockScreen: () => UnblockScreen,
  ChatScreen: () => ChatScreen,
  GroupChatScreen: () => GroupChatScreen,
  ManageGroupScreen: () => ManageGroupScreen,
  // Opened as a tab, like the overview, discover and notifications screens. The other screens here
  // are routes pushed on a stack.
  InboxScreen: () => InboxScreen,
  DiscoverScreen: () => DiscoverScreen,
  FriendRecommendationsScreen: () => FriendRecommendationsScreen,
  MutualFriendsScreen: () => MutualFriendsScreen,
  FirstPartyFriendsScreen: () => FirstPartyFriendsScreen,
  FriendInvitesSentScreen: () => FriendInvitesSentScreen,
  GameInviteScreen: () => GameInviteScreen,
  NotificationsScreen: () => NotificationsScreen,
  ReportScreen: () => ReportScreen,
  // Brings the tabs and the route tables along, and these name screens of this same table through
  // later(). The circle does no harm, because later() takes just the type from here and imports
  // the code on demand.
  MainStack: () => MainStack,
  // Its pages are imported directly by the routes, so they arrive with this piece and need no
  // entries of their own.
  OnboardingFlow: () => OnboardingFlow,
  SignedIn: () => SignedIn,
  SyncError: () => SyncError,
  SyncOverlay: () => SyncOverlay,
};
