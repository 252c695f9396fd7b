// Every value equals its member's name. Values travel as route names and telemetry keys: never reword them.

/** Routes of the navigation tree, and the pages that telemetry reports. */
export enum ScreenName {
  Account = 'Account',
  BitePrototypePuzzle = 'BitePrototypePuzzle',
  BitePuzzle = 'BitePuzzle',
  BitePuzzleDev = 'BitePuzzleDev',
  BlockedPlayers = 'BlockedPlayers',
  Languages = 'Languages',
  Login = 'Login',
  OnboardingWelcome = 'OnboardingWelcome',
  OnboardingFriendUpdates = 'OnboardingFriendUpdates',
  OnboardingEnableNotifications = 'OnboardingEnableNotifications',
  MutualFriends = 'MutualFriends',
  Settings = 'Settings',
  FirstPartyFriends = 'FirstPartyFriends',
  FriendInvitesSent = 'FriendInvitesSent',
  FriendRecommendations = 'FriendRecommendations',
  GameInvite = 'GameInvite',
  Chat = 'Chat',
  GroupChat = 'GroupChat',
  ManageGroup = 'ManageGroup',
  Report = 'Report',
  Block = 'Block',
  Unblock = 'Unblock',
  PushNotifications = 'PushNotifications',
  NotificationTabNotifications = 'NotificationTabNotifications',
  NotificationTabFriendRequests = 'NotificationTabFriendRequests',
  InboxTabMessages = 'InboxTabMessages',
  InboxTabNonFriends = 'InboxTabNonFriends',
  TabContainer = 'TabContainer',
  DrawerContainer = 'DrawerContainer',
  Unknown = 'Unknown',
  DevGuide = 'DevGuide',
  DevConfig = 'DevConfig',
  DevLog = 'DevLog',
}

/** The screens of the bottom tabs. */
export enum TabName {
  Friends = 'Friends',
  Discover = 'Discover',
  Inbox = 'Inbox',
  Notifications = 'Notifications',
  Rudo = 'Rudo',
}

/** The parts of the Notifications tab: game invites, and friend requests. */
export enum SubTabTypeNotifications {
  Notifications = 'notifications',
  Invites = 'invites',
}

/** Identities of the bottom sheets that the sheet queue can hold. */
export enum SheetId {
  AddGroupMembers = 'AddGroupMembers',
  ChatCreate = 'ChatCreate',
  ChatMore = 'ChatMore',
  GroupChatMore = 'GroupChatMore',
  FirstPartyFriends = 'FirstPartyFriends',
  FirstPartyFriendsLearnMore = 'FirstPartyFriendsLearnMore',
  FriendsSorting = 'FriendsSorting',
  LearnMore = 'LearnMore',
  PlayerInfo = 'PlayerInfo',
  PlayerMore = 'PlayerMore',
  Themes = 'Themes',
  QuickMessages = 'QuickMessages',
  GifPicker = 'GifPicker',
  EditAvatar = 'EditAvatar',
}
