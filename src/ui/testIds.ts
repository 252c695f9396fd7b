/** Ids by which UI automation finds elements: Android resource ids of the app's package. */
export const TEST_ID_PREFIX = 'com.orvel.gp.kinnet:id/';

/**
 * Buttons, switches and a few update controls. The keys serve the code and the strings serve the
 * automation, and the two may differ: `addFriendCTA` gives `btn_add-friend`, `updates` gives
 * `modal_updates`, and `restart` has no kind word at all. The compiler catches a use of a renamed
 * key, while a changed string breaks a lookup by text without any compile error. `as const` makes
 * the properties readonly and keeps their types literal.
 */
export const TestIdButtons = {
  editAvatar: `${TEST_ID_PREFIX}btn_edit-avatar`,
  settings: `${TEST_ID_PREFIX}btn_settings`,
  signIn: `${TEST_ID_PREFIX}btn_sign-in`,
  inGameSignIn: `${TEST_ID_PREFIX}btn_ingame-sign-in`,
  signOut: `${TEST_ID_PREFIX}btn_sign-out`,
  headerButton: `${TEST_ID_PREFIX}btn_header`,
  toggleFavoriteFriend: `${TEST_ID_PREFIX}btn_toggle-favorite-friend`,
  showMoreSheet: `${TEST_ID_PREFIX}btn_show-more-sheet`,
  showPlayerDetails: `${TEST_ID_PREFIX}btn_show-player-details`,
  addFriendCTA: `${TEST_ID_PREFIX}btn_add-friend`,
  cancelRequestCTA: `${TEST_ID_PREFIX}btn_cancel`,
  reportCTA: `${TEST_ID_PREFIX}btn_report`,
  blockCTA: `${TEST_ID_PREFIX}btn_block`,
  removeFriendCTA: `${TEST_ID_PREFIX}btn_remove-as-friend`,
  unblockCTA: `${TEST_ID_PREFIX}btn_unblock`,
  acceptCTA: `${TEST_ID_PREFIX}btn_accept`,
  declineCTA: `${TEST_ID_PREFIX}btn_decline`,
  gameInviteReject: `${TEST_ID_PREFIX}btn_game-invite-reject`,
  gameInviteSendMessage: `${TEST_ID_PREFIX}btn_game-invite-send-message`,
  goBack: `${TEST_ID_PREFIX}btn_go-back`,
  chat: `${TEST_ID_PREFIX}btn_chat`,
  qm: `${TEST_ID_PREFIX}btn_qm`,
  confirm: `${TEST_ID_PREFIX}btn_confirm`,
  updates: `${TEST_ID_PREFIX}modal_updates`,
  restart: `${TEST_ID_PREFIX}restart`,
  checkUpdate: `${TEST_ID_PREFIX}check`,
  useBundleService: `${TEST_ID_PREFIX}use-bundle-service`,
  devServiceSwitch: `${TEST_ID_PREFIX}switch_devservice`,
  clearInput: `${TEST_ID_PREFIX}btn_clear-input`,
  pushSettingSwitch: `${TEST_ID_PREFIX}switch_push-setting`,
  addGroupMembers: `${TEST_ID_PREFIX}btn_add-group-members`,
  dismissFriendReco: `${TEST_ID_PREFIX}btn_dismiss-friend-reco`,
} as const;

/**
 * Each key here also exists in `TestIdScreens`, so a tab and its screen pair up by name:
 * `tab_inbox` and `screen_inbox`.
 */
export const TestIdTabs = {
  bite: `${TEST_ID_PREFIX}tab_bite`,
  friends: `${TEST_ID_PREFIX}tab_friends`,
  discover: `${TEST_ID_PREFIX}tab_discover`,
  inbox: `${TEST_ID_PREFIX}tab_inbox`,
  notifications: `${TEST_ID_PREFIX}tab_notifications`,
  account: `${TEST_ID_PREFIX}tab_account`,
} as const;

/**
 * The `chip_` start keeps these apart from `TestIdTabs`, which also has a `notifications` key:
 * `chip_tab-notifications` against `tab_notifications`. `dotIcon` names no tab, so the id alone
 * doesn't tell which chip has the dot.
 */
export const TestIdChipTabs = {
  messages: `${TEST_ID_PREFIX}chip_tab-messages`,
  nonfriends: `${TEST_ID_PREFIX}chip_tab-non_friends`,
  invites: `${TEST_ID_PREFIX}chip_tab-invites`,
  notifications: `${TEST_ID_PREFIX}chip_tab-notifications`,
  dotIcon: `${TEST_ID_PREFIX}chip_dot`,
} as const;

/**
 * The first six keys match those of `TestIdTabs`; the rest have no tab. The onboarding keys are
 * spelled with underscores like their strings, unlike `friendInvitesSent`.
 */
export const TestIdScreens = {
  bite: `${TEST_ID_PREFIX}screen_bite`,
  friends: `${TEST_ID_PREFIX}screen_friends`,
  discover: `${TEST_ID_PREFIX}screen_discover`,
  inbox: `${TEST_ID_PREFIX}screen_inbox`,
  notifications: `${TEST_ID_PREFIX}screen_notifications`,
  account: `${TEST_ID_PREFIX}screen_account`,
  login: `${TEST_ID_PREFIX}screen_login`,
  unblock: `${TEST_ID_PREFIX}screen_unblock`,
  friendInvitesSent: `${TEST_ID_PREFIX}screen_friend_invites_sent`,
  settings: `${TEST_ID_PREFIX}screen_settings`,
  onboarding_welcome: `${TEST_ID_PREFIX}screen_onboarding_welcome`,
  onboarding_friend_updates: `${TEST_ID_PREFIX}screen_onboarding_friend_updates`,
  onboarding_enable_notifications: `${TEST_ID_PREFIX}screen_onboarding_enable_notifications`,
} as const;

/**
 * `friendsSort` is the one id here without the `sheet_` start, so a search for that start misses
 * it. Player info has separate ids for friends and non-friends, so a lookup has to know which of
 * the two it expects.
 */
export const TestIdSheets = {
  chatMore: `${TEST_ID_PREFIX}sheet_chat-more`,
  groupChatMore: `${TEST_ID_PREFIX}sheet_group-chat-more`,
  playerInfoFriend: `${TEST_ID_PREFIX}sheet_player-info-friend`,
  playerInfoNonFriend: `${TEST_ID_PREFIX}sheet_player-info-non-friend`,
  friendsSort: `${TEST_ID_PREFIX}friends-sorting-sheet`,
  gifPicker: `${TEST_ID_PREFIX}sheet_gif-picker`,
  inactiveOverlay: `${TEST_ID_PREFIX}sheet_inactive-overlay`,
} as const;

/**
 * Only the chat, chat search and GIF search ids start with `input_`; the other four put their own
 * name straight after the prefix.
 */
export const TestIdInputs = {
  chat: `${TEST_ID_PREFIX}input_chat`,
  searchChat: `${TEST_ID_PREFIX}input_search-chat`,
  playerSearch: `${TEST_ID_PREFIX}player-search-input`,
  gifSearch: `${TEST_ID_PREFIX}input_gif-search`,
  branchNumber: `${TEST_ID_PREFIX}branch-number`,
  buildNumber: `${TEST_ID_PREFIX}build-number`,
  devServiceUrl: `${TEST_ID_PREFIX}dev-service-url`,
} as const;

/**
 * An icon has its own id even where a button has the same key: `TestIdButtons.chat` ends in
 * `btn_chat`, this `chat` in `icon_chat`. Names of several words take underscores here
 * (`icon_more_dots`) where buttons take hyphens (`btn_go-back`), and `close` is found as `icon_x`.
 */
export const TestIdIcons = {
  qm: `${TEST_ID_PREFIX}icon_qm`,
  send: `${TEST_ID_PREFIX}icon_send`,
  profile: `${TEST_ID_PREFIX}icon_profile`,
  report: `${TEST_ID_PREFIX}icon_report`,
  reportPlayer: `${TEST_ID_PREFIX}icon_report_player`,
  block: `${TEST_ID_PREFIX}icon_block`,
  addFriends: `${TEST_ID_PREFIX}icon_add_friends`,
  star: `${TEST_ID_PREFIX}icon_star`,
  chat: `${TEST_ID_PREFIX}icon_chat`,
  moreDots: `${TEST_ID_PREFIX}icon_more_dots`,
  moreDotsVertical: `${TEST_ID_PREFIX}icon_more_dots_vertical`,
  share: `${TEST_ID_PREFIX}icon_share`,
  chevron: `${TEST_ID_PREFIX}icon_chevron`,
  inbox: `${TEST_ID_PREFIX}icon_inbox`,
  search: `${TEST_ID_PREFIX}icon_search`,
  settings: `${TEST_ID_PREFIX}icon_settings`,
  sortRecency: `${TEST_ID_PREFIX}icon_sort_recency`,
  info: `${TEST_ID_PREFIX}icon_info`,
  xbox: `${TEST_ID_PREFIX}icon_xbox`,
  playstation: `${TEST_ID_PREFIX}icon_playstation`,
  notification: `${TEST_ID_PREFIX}icon_notification`,
  globe: `${TEST_ID_PREFIX}icon_globe`,
  theme: `${TEST_ID_PREFIX}icon_theme`,
  document: `${TEST_ID_PREFIX}icon_document`,
  privacy: `${TEST_ID_PREFIX}icon_privacy`,
  dev: `${TEST_ID_PREFIX}icon_dev`,
  check: `${TEST_ID_PREFIX}icon_check`,
  checkCircle: `${TEST_ID_PREFIX}icon_check_circle`,
  close: `${TEST_ID_PREFIX}icon_x`,
  friends: `${TEST_ID_PREFIX}icon_friends`,
  warning: `${TEST_ID_PREFIX}icon_warning`,
} as const;

/**
 * The spelling is part of the id and isn't uniform: three ids have an underscore right after the
 * prefix, such as `_gif-sheet-list`, several lack the `container_` start, and `unseenBadge` keeps
 * its capital letter. Copy the string from here instead of deriving it from the key.
 */
export const TestIdContainers = {
  chatTitle: `${TEST_ID_PREFIX}container_chat-title`,
  chatReply: `${TEST_ID_PREFIX}container_chat-reply`,
  chatMessageBubble: `${TEST_ID_PREFIX}container_chat-message-bubble`,
  chatInlineReplyBubble: `${TEST_ID_PREFIX}container_chat-inline-reply-bubble`,
  chatBadge: `${TEST_ID_PREFIX}container_chat-badge`,
  chatEmpty: `${TEST_ID_PREFIX}container_chat-empty`,
  chatList: `${TEST_ID_PREFIX}container_chat-list`,
  chatQmTray: `${TEST_ID_PREFIX}container_chat-qm-tray`,
  chatNonFriendBanner: `${TEST_ID_PREFIX}container_chat-non-friend-banner`,
  chatFocusedMessageBg: `${TEST_ID_PREFIX}container_chat-focused-message-bg`,
  friendScreenEmpty: `${TEST_ID_PREFIX}container_friend-screen-empty`,
  firstPartyFriendScreenEmpty: `${TEST_ID_PREFIX}container_1p-friend-screen-empty`,
  firstPartyFriendContent: `${TEST_ID_PREFIX}container_1p-friend-content`,
  firstPartyFriendRow: `${TEST_ID_PREFIX}_first-party-friend-row`,
  gifSheetList: `${TEST_ID_PREFIX}_gif-sheet-list`,
  gifSheetSpacer: `${TEST_ID_PREFIX}_gif-sheet-spacer`,
  playerSearchResults: `${TEST_ID_PREFIX}search-results`,
  modalConfirm: `${TEST_ID_PREFIX}modal-confirm`,
  pushNotificationReminder: `${TEST_ID_PREFIX}push-notification-reminder`,
  loadingScreen: `${TEST_ID_PREFIX}loading_screen`,
  rmMatchCard: `${TEST_ID_PREFIX}rm-match-card`,
  screenHeader: `${TEST_ID_PREFIX}screen-header`,
  featureToggleModal: `${TEST_ID_PREFIX}featureToggleModal`,
  unseenBadge: `${TEST_ID_PREFIX}unseenBadge`,
} as const;

/**
 * The `image_` start is shared with `MobileDynamicTestId.imageAsset`, so the two can meet:
 * `imageAsset('spinner')` yields the same string as `spinner` here.
 */
export const TestIdImages = {
  productImage: `${TEST_ID_PREFIX}image_product-image`,
  emptyGlow: `${TEST_ID_PREFIX}image_empty-glow`,
  onboardingFavourites: `${TEST_ID_PREFIX}image_onboarding-favourites`,
  onboardingWelcome: `${TEST_ID_PREFIX}image_onboarding-welcome`,
  spinner: `${TEST_ID_PREFIX}image_spinner`,
} as const;

/**
 * `content` joins its parts with a hyphen and the others with an underscore, so the longest start
 * they share is `splashscreen`.
 */
export const TestIdSplashScreen = {
  content: `${TEST_ID_PREFIX}splashscreen-content`,
  logo: `${TEST_ID_PREFIX}splashscreen_logo`,
  spinner: `${TEST_ID_PREFIX}splashscreen_spinner`,
  circle: `${TEST_ID_PREFIX}splashscreen_circle`,
} as const;

/**
 * The container has a fixed id; items and masks take an argument, because a fixed id on repeated
 * parts would match several elements.
 */
export const TestIdSkeletonLoader = {
  container: `${TEST_ID_PREFIX}skeleton_loader-container`,
  // A number and its text give the same id: `item(3)` and `item('3')` both end in
  // `skeleton_loader-item-3`. The value goes in as it is, so a blank would stay in the id.
  item: (id: string | number) => `${TEST_ID_PREFIX}skeleton_loader-item-${id}`,
  mask: (id: string | number) => `${TEST_ID_PREFIX}skeleton_loader-mask-${id}`,
} as const;

/**
 * Backdrop and arrow have fixed ids, which would be ambiguous if two coach marks were mounted
 * together.
 */
export const TestIdCoachMarks = {
  backdrop: `${TEST_ID_PREFIX}coachmark_backdrop`,
  // The id sits in the middle: `element('inbox')` ends in `coachmark_inbox-element`, and the
  // tooltip for the same id in `coachmark_inbox-tooltip`. Both calls need the same id for the pair
  // to be matched.
  element: (id: string) => `${TEST_ID_PREFIX}coachmark_${id}-element`,
  tooltip: (id: string) => `${TEST_ID_PREFIX}coachmark_${id}-tooltip`,
  tooltipArrow: `${TEST_ID_PREFIX}coachmark_tooltip-arrow`,
} as const;

/**
 * `toast` is also the beginning of `toast_container`, so a lookup by prefix or substring finds
 * both; the element needs an exact match.
 */
export const TestIdToasts = {
  container: `${TEST_ID_PREFIX}toast_container`,
  element: `${TEST_ID_PREFIX}toast`,
} as const;

/** "Orvel friends" becomes "OrvelFriends"; a text without a blank stays as it is. */
export function removeSpaceAndConvertToCamelCase(text: string): string {
  // The early return keeps capitals as well: `McKay` stays `McKay`, while `Ann McKay` becomes
  // `AnnMckay`. Only the plain space counts; a tab passes through.
  if (!text.includes(' ')) return text;
  // Lower-casing first makes the input's case irrelevant once there is a blank: `ORVEL friends`
  // and `orvel Friends` both give `OrvelFriends`.
  return text
    .toLowerCase()
    .split(' ')
    .map((piece) => {
      // Destructuring walks a string by code points, so a leading emoji isn't cut in half. Two
      // blanks in a row, or one at either end, give an empty piece; the default then stands in for
      // the missing first character, without which `toUpperCase` would throw. Such a piece adds
      // nothing to the result.
      const [first = '', ...rest] = piece;
      return first.toUpperCase() + rest.join('');
    })
    .join('');
}

const camel = removeSpaceAndConvertToCamelCase;

/** Ids of rows and sections that embed a name or an id. */
export const MobileDynamicTestId = {
  // `friendSection('Orvel friends')` ends in `friends-section_OrvelFriends`. The title
  // `OrvelFriends` would give the same id, since blanks are lost.
  friendSection: (title: string) => `${TEST_ID_PREFIX}friends-section_${camel(title)}`,
  friendsSectionCount: (title: string) => `${TEST_ID_PREFIX}section-count_${camel(title)}`,
  // The sort order goes in unchanged, without `camel`, so its exact spelling is what a test has to
  // look for.
  sortOptions: (sortOrder: string) => `${TEST_ID_PREFIX}sort-option_${sortOrder}`,
  chatListItemRow: (playerId: string) => `${TEST_ID_PREFIX}chat-list-item-row_${camel(playerId)}`,
  // The default replaces only undefined: `avatar()` ends in `avatar_player`, `avatar('')` in
  // `avatar_`. Players with the same display name share an id.
  avatar: (displayName = 'player') => `${TEST_ID_PREFIX}avatar_${camel(displayName)}`,
  imageAsset: (imageName: string) => `${TEST_ID_PREFIX}image_${camel(imageName)}`,
  // From here on the id stands straight after the prefix and the kind of row follows:
  // `friendInviteRow('p7')` ends in `p7_friend-invite-row`. One player can so appear in several
  // lists with a different id in each.
  friendInviteRow: (playerId: string) => `${TEST_ID_PREFIX}${camel(playerId)}_friend-invite-row`,
  searchResultRow: (playerId: string) => `${TEST_ID_PREFIX}${camel(playerId)}_search-result`,
  friendRecommendationRow: (playerId: string) => `${TEST_ID_PREFIX}${camel(playerId)}_friend-reco-row`,
  blockedPlayerRow: (playerId: string) => `${TEST_ID_PREFIX}${camel(playerId)}_blocked-player-row`,
  recentlyMetRow: (playerId: string) => `${TEST_ID_PREFIX}${camel(playerId)}_recently-met_player-row`,
} as const;
