/**
 * Everything but the way to the sign-in screen. A browser fetches it in one piece, and each part runs when it is due.
 * A piece of its own for some of it would bring what both use back into the first one.
 */
export { overrideWithDevservice } from '#/net/devservice/overrideWithDevservice';
export { DevConfigScreen } from '#/dev/DevConfigScreen';
export { DevLogScreen } from '#/dev/DevLogScreen';
export { DevGuideScreen } from '#/dev/guide/DevGuideScreen';
export { BitePuzzleDevScreen } from '#/puzzles/dev/BitePuzzleDevScreen';
export { BiteOverviewScreen } from '#/puzzles/overview/BiteOverviewScreen';
export { BitePrototypePuzzleScreen, BitePuzzleScreen } from '#/puzzles/play/puzzleScreens';
export { LanguagesScreen } from '#/screens/account/LanguagesScreen';
export { PushNotificationsScreen } from '#/screens/account/PushNotificationsScreen';
export { SettingsScreen } from '#/screens/account/SettingsScreen';
export { BlockedPlayersScreen } from '#/screens/blocking/BlockedPlayersScreen';
export { BlockScreen, UnblockScreen } from '#/screens/blocking/ConfirmBlockScreens';
export { ChatScreen } from '#/screens/chat/ChatScreen';
export { GroupChatScreen } from '#/screens/chat/groups/GroupChatScreen';
export { ManageGroupScreen } from '#/screens/chat/groups/ManageGroupScreen';
export { InboxScreen } from '#/screens/chat/inbox/InboxScreen';
export { DiscoverScreen } from '#/screens/discover/DiscoverScreen';
export { FriendRecommendationsScreen } from '#/screens/discover/FriendRecommendationsScreen';
export { MutualFriendsScreen } from '#/screens/friends/MutualFriendsScreen';
export { FirstPartyFriendsScreen } from '#/screens/friends/console/FirstPartyFriendsScreen';
export { FriendInvitesSentScreen } from '#/screens/notifications/FriendInvitesSentScreen';
export { GameInviteScreen } from '#/screens/notifications/GameInviteScreen';
export { NotificationsScreen } from '#/screens/notifications/NotificationsScreen';
export { ReportScreen } from '#/screens/report/ReportScreen';
export { MainStack } from './navigation/MainStack';
export { OnboardingFlow } from './navigation/OnboardingFlow';
export { SignedIn } from './SignedIn';
export { SyncError, SyncOverlay } from './updatesSyncScreens';
