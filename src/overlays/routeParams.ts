import type { ScreenName, TabName } from '#/base/routeNames';

interface PlayerParams {
  tovakPlayerId: string;
}
interface GroupParams {
  channelId: string;
}
interface PuzzleParams {
  puzzleId: string;
}
interface GameInviteParams {
  /** What the screen shows, also once the invite is gone. */
  invite: {
    gameInviteId: string;
    senderTovakPlayerId: string;
    senderProductId: string;
    createdTimestampMs: number;
    gameJoinTokenTypes: readonly string[];
  };
}
interface TabParams {
  screen: ScreenName.TabContainer;
  params: { screen: TabName; params?: { defaultTab: { tab: string } } };
}

/** Every route that can be opened, with what it is given: whoever opens one and its screen agree here. */
export interface RouteParams {
  [ScreenName.BitePrototypePuzzle]: PuzzleParams;
  [ScreenName.BitePuzzle]: PuzzleParams;
  [ScreenName.BitePuzzleDev]: PuzzleParams;
  [ScreenName.Block]: PlayerParams;
  [ScreenName.BlockedPlayers]: undefined;
  [ScreenName.Chat]: PlayerParams;
  [ScreenName.DevConfig]: undefined;
  [ScreenName.DevGuide]: { screen?: string; screenProps?: object } | undefined;
  [ScreenName.DevLog]: undefined;
  [ScreenName.DrawerContainer]: TabParams;
  [ScreenName.FirstPartyFriends]: undefined;
  [ScreenName.FriendInvitesSent]: undefined;
  [ScreenName.FriendRecommendations]: undefined;
  [ScreenName.GameInvite]: GameInviteParams;
  [ScreenName.GroupChat]: GroupParams;
  [ScreenName.Languages]: undefined;
  [ScreenName.ManageGroup]: GroupParams;
  [ScreenName.MutualFriends]: PlayerParams;
  [ScreenName.OnboardingEnableNotifications]: undefined;
  [ScreenName.OnboardingFriendUpdates]: undefined;
  [ScreenName.OnboardingWelcome]: undefined;
  [ScreenName.PushNotifications]: undefined;
  [ScreenName.Report]: PlayerParams;
  [ScreenName.Settings]: undefined;
  [ScreenName.Unblock]: PlayerParams;
}

/** What a screen gets from its route. */
export interface ScreenProps<Name extends keyof RouteParams> {
  route: { params: RouteParams[Name] };
}
