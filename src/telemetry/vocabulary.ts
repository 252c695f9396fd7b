/*
 * Maps screens, actions, destinations and options to the strings that telemetry uses for them. A
 * screen is described by up to three lookups: its page id, a sub-page id where several screens
 * share a page, and its type. GroupChat and ManageGroup, for example, have the same page id, and
 * only the sub-page id 'manage' tells them apart. In the enums the values are the vocabulary, so a
 * member can be renamed freely, while a new value splits the data from what was collected before.
 */
import type { TabName } from '#/base/routeNames';
import { ScreenName } from '#/base/routeNames';

/**
 * The page id table is a full Record over this union, so a new screen or tab doesn't compile until
 * it has a page id. The sub-page table is partial and gives no such warning.
 */
export type TelemetryScreen = ScreenName | TabName;

/** Page ids. */
export const screenNameTelemetry: Readonly<Record<TelemetryScreen, string>> = {
  DevGuide: 'dev_guide',
  DevConfig: 'dev_config',
  DevLog: 'dev_log',
  Login: 'login',
  OnboardingWelcome: 'ftue_get_started',
  OnboardingFriendUpdates: 'ftue_about_friend_updates',
  OnboardingEnableNotifications: 'ftue_enable_notifications',
  MutualFriends: 'mutual_friends',
  Report: 'overlay_report_player',
  Block: 'overlay_block_player',
  Unblock: 'overlay_unblock_player',
  Rudo: 'tab_bite',
  BitePuzzle: 'tab_bite_puzzle',
  BitePrototypePuzzle: 'tab_bite_poc_puzzle',
  BitePuzzleDev: 'tab_bite_puzzle_dev',
  Discover: 'tab_discover',
  FriendRecommendations: 'overlay_friend_recos',
  Friends: 'tab_friends',
  FirstPartyFriends: 'tab_platform_friends',
  Inbox: 'tab_inbox',
  InboxTabMessages: 'tab_inbox',
  InboxTabNonFriends: 'tab_inbox',
  Chat: 'tab_conversation',
  GroupChat: 'tab_group_conversation',
  ManageGroup: 'tab_group_conversation',
  Notifications: 'tab_notifications',
  NotificationTabNotifications: 'tab_notifications',
  NotificationTabFriendRequests: 'tab_notifications',
  FriendInvitesSent: 'tab_notifications',
  GameInvite: 'overlay_game_invite_detail',
  Account: 'tab_account',
  Settings: 'tab_account_settings',
  BlockedPlayers: 'tab_account_blocked_players',
  Languages: 'tab_account_languages',
  PushNotifications: 'tab_account_push_notifications',
  Unknown: 'unknown',
  TabContainer: 'tab_container',
  DrawerContainer: 'drawer_container',
};

/** Sub-page ids, for the pages that share a page id. */
export const subScreenNameTelemetry: Readonly<Partial<Record<TelemetryScreen, string>>> = {
  InboxTabMessages: 'orvel_friends',
  InboxTabNonFriends: 'other_players',
  ManageGroup: 'manage',
  NotificationTabNotifications: 'updates',
  NotificationTabFriendRequests: 'friend_requests',
  FriendInvitesSent: 'sent_requests',
};

/**
 * The type depends on this set and not on the prefix of the page id: the onboarding screens have
 * ids that start with 'ftue_' and still count as overlays.
 */
const overlays: ReadonlySet<TelemetryScreen> = new Set([
  ScreenName.OnboardingWelcome,
  ScreenName.OnboardingFriendUpdates,
  ScreenName.OnboardingEnableNotifications,
  ScreenName.GameInvite,
  ScreenName.FriendRecommendations,
]);

/**
 * Whatever isn't in the set is a page, and that includes Unknown and the two containers.
 */
export function getScreenTypeTelemetry(screen: TelemetryScreen): 'overlay' | 'page' {
  return overlays.has(screen) ? 'overlay' : 'page';
}

/**
 * What the user does to another player.
 */
export enum TelemetryAction {
  Block = 'block',
  Unblock = 'unblock',
  Report = 'report',
}

/**
 * Where an interaction leads or which part of a screen it belongs to. These are separate from page
 * ids even when the names agree: FriendRecommendations is 'friend_recos' here but
 * 'overlay_friend_recos' as a page.
 */
export enum TelemetryDestination {
  EmptyState = 'empty_state',
  FriendInvitesReceived = 'received_requests',
  FriendRecommendations = 'friend_recos',
  /**
   * The same text as the sub-page id of the screen with this name; change both together if they
   * are to stay comparable.
   */
  FriendInvitesSent = 'sent_requests',
  ChatNonFriendBanner = 'friend_banner',
  ChatFriend = 'player_chat',
  BlockedPlayers = 'blocked_players',
  PlayerDetailsCard = 'player_details_card',
  PlayerDetailsCardRecentlyMet = 'player_details_card_rm',
  OnlineFriends = 'status_online_friends',
  OfflineFriends = 'status_offline_friends',
  FirstPartyFriendsPsn = 'ps',
  FirstPartyFriendsXbox = 'xbox',
  /**
   * From here to AlphabeticalAscending the value starts with the sort order and ends with the
   * section. Sorting by favorites or by recently added splits the friends in two, so each has a
   * pair of values; the alphabetical order has a single one.
   */
  FavoriteFriends = 'favorites_favorite_friends',
  RegularFriends = 'favorites_regular_friends',
  RecentFriends = 'recently_added_recent_friends',
  NonRecentFriends = 'recently_added_non_recent_friends',
  AlphabeticalAscending = 'alphabetical_ascending_friends',
  RecentlyMet = 'recently_met',
  SearchResults = 'search_results',
  MissingFriends = 'missing_friends',
  NotificationsBanner = 'turn_on_notifications_banner',
  MoreFriends = 'more_friends',
  GameInvite = 'game_invite',
  GroupMembers = 'group_members',
}

export enum TelemetryOption {
  BringYourFriends = 'bring_your_friends',
  Dismiss = 'dismiss',
  FindFriends = 'find_friends',
  ViewAll = 'view_all',
  /**
   * Concerns the favorite mark only; the plain Remove below has its own value.
   */
  RemoveFavoriteFriend = 'remove_fav',
  AddFavoriteFriend = 'add_fav',
  Chat = 'chat',
  SeePlayerActions = 'see_player_actions',
  QuickMessage = 'quick_message',
  LearnMore = 'learn_more',
  Remove = 'remove',
}
