/*
 * Draws a player as a row that opens their card when pressed, with a button that depends on their
 * relation to the user. The relation comes from the shared state and decides both the line of text
 * under the names and whether the button stands at the end of the row or below it. Nothing is
 * drawn until the player's info is there. The row and its status line each observe the state, so a
 * change in the relation moves the button and changes the text without new props.
 */
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { PlayerNetworkId, toPlayerIdentifiers } from '#/data/playerIdentity';
import { useOrvelPlayerCommonInfo, usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { __ } from '#/i18n/translate';
import { PlayerStateActionType, playerState } from '#/social/playerState';
import { useTolva, useTolvaGetItem } from '#/state';
import { type TelemetryMessage, triggerTelemetryMessage } from '#/telemetry/messages';
import { getCurrentTelemetryScreen } from '#/telemetry/pageViews';
import { useVeskClient } from '#/telemetry/veskClientState';
import { Pressable } from '#/ui/controls/Pressable';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import { PlayerRowCta } from '../card/PlayerRowCta';
import { getShowPlayerInfoSheet } from '../card/showPlayerInfoSheet';
import { Avatar, AvatarSize } from '../identity/Avatar';
import { MutualFriendsRow } from './mutualFriends';
import { OrvelPersonaDetailsRow, PersonaDetailsRow } from './personaRows';

/**
 * Relations whose button stands at the end of the row. Those in neither this list nor the next,
 * such as Friend or Self, get no place for a button.
 */
const endActions = [
  PlayerStateActionType.Blocked,
  PlayerStateActionType.FriendRequestSent,
  PlayerStateActionType.NotFriend,
];
/**
 * Here the button goes below the whole row. A relation belongs in one of the two lists, not both,
 * or its button would be offered twice.
 */
const bottomActions = [PlayerStateActionType.FriendRequestReceived];

interface PlayerRowProps {
  tovakPlayerId: string;
  testID?: string;
  isUnread?: boolean;
  /** At the top of the row's end. */
  extraInformation?: ReactNode;
  /** In place of the buttons that the user's relation to the player allows. */
  customCTA?: ReactNode;
  /** Called before the player's card opens. */
  onOpenPlayerInfoSheet?: () => void;
  /**
   * A function, so that the message is made at the press and not at each draw.
   */
  getTelemetryInfoOpenPlayerInfoSheet?: () => TelemetryMessage;
  /**
   * Goes with the opening of the card as well as with the buttons, while telemetryContext goes
   * with the buttons alone.
   */
  telemetryDestination?: string;
  telemetryContext?: TelemetryMessage['context'];
  isRecentlyMet?: boolean;
  hideAvatar?: boolean;
  /**
   * Comes last among the styles, so it wins over the background of an unread row.
   */
  style?: StyleProp<ViewStyle>;
}

/** Any player, with what they are to the user and the one thing to do about it. */
export const PlayerRow = observer(function PlayerRow({
  tovakPlayerId,
  testID,
  isUnread,
  extraInformation,
  customCTA,
  onOpenPlayerInfoSheet,
  getTelemetryInfoOpenPlayerInfoSheet,
  telemetryDestination,
  telemetryContext,
  isRecentlyMet,
  hideAvatar,
  style,
}: PlayerRowProps) {
  const tolva = useTolva();
  const veskClient = useVeskClient();
  const { coreColors } = useTheme().theme;
  const { data: playerInfo } = usePlayerInfo(tovakPlayerId);
  const lastPersonaId = useOrvelPlayerCommonInfo(tovakPlayerId)?.mostRecentlyLoggedInTovakPlayerId;
  const relation = useTolvaGetItem(playerState, tovakPlayerId);
  // The hooks all stand above this return, since React needs the same ones in the same order at
  // each draw, with or without the info.
  if (!playerInfo) return null;

  // This also decides where extraInformation goes: above the button at the end if there is one,
  // otherwise beside the name. A custom button counts whatever the relation is, and an unknown
  // relation alone gives no action.
  const hasEndAction = customCTA !== undefined || (relation !== undefined && endActions.includes(relation));
  const hasBottomAction = relation !== undefined && bottomActions.includes(relation);
  // An account has no platform to show for itself, so its second line names the persona used last,
  // or the account's own id while that isn't known. A row for any other persona keeps to that
  // persona.
  const isOrvelPersona = toPlayerIdentifiers(tovakPlayerId).playerNetworkId === PlayerNetworkId.Orvel;
  // The order matters to callers: the telemetry goes out first, then the callback runs, and only
  // then is the card asked for, so the callback can still tidy up the screen beneath.
  const openCard = () => {
    if (getTelemetryInfoOpenPlayerInfoSheet) {
      triggerTelemetryMessage(veskClient, getTelemetryInfoOpenPlayerInfoSheet());
    }
    onOpenPlayerInfoSheet?.();
    getShowPlayerInfoSheet(tolva, {
      tovakPlayerId,
      telemetryInfo: { pg_id: getCurrentTelemetryScreen(tolva), destination_name: telemetryDestination },
      options: { isRecentlyMet },
    });
  };
  // The same component serves both places. The list passed in limits which actions each place may
  // offer, so that the two don't show the same button.
  const cta = (actions: PlayerStateActionType[]) => (
    <PlayerRowCta
      isMinimal
      tovakPlayerId={tovakPlayerId}
      overrideAllowedActions={actions}
      telemetryDestination={telemetryDestination}
      telemetryContext={telemetryContext}
    />
  );
  return (
    <Pressable
      holdsButtons={hasEndAction || hasBottomAction}
      activeOpacity={0.6}
      testID={testID}
      onPress={openCard}
      style={[
        styles.row,
        isUnread && { backgroundColor: coreColors[CoreColor.UnreadBackgroundColor] },
        style,
      ]}
    >
      <HStack wrap>
        {!hideAvatar && <Avatar tovakPlayerId={tovakPlayerId} size={AvatarSize.Regular} />}
        <VStack gap={DimensionSpace.None} style={styles.lines}>
          <HStack wrap style={styles.name}>
            <OrvelPersonaDetailsRow tovakPlayerId={tovakPlayerId} nameLines={2} />
            {!hasEndAction && extraInformation && <View style={styles.besideName}>{extraInformation}</View>}
          </HStack>
          <PersonaDetailsRow
            tovakPlayerId={(isOrvelPersona && lastPersonaId) || tovakPlayerId}
            textSize={TextSize.Size2}
          />
          <PlayerRowStatusLine tovakPlayerId={tovakPlayerId} />
        </VStack>
        {hasEndAction && (
          <VStack
            gap={DimensionSpace.Smallest}
            style={[styles.end, extraInformation ? styles.top : undefined]}
          >
            {extraInformation}
            {customCTA ?? cta(endActions)}
          </VStack>
        )}
      </HStack>
      {customCTA ? null : cta(bottomActions)}
    </Pressable>
  );
});

/**
 * Self and NotFriend are missing because the status line returns before it looks here. A relation
 * added later needs either a text here or a branch of its own there.
 */
const relationTexts = {
  [PlayerStateActionType.Blocked]: 'TOVAK-MOBILE_PLAYER_SEARCH_BLOCKED',
  [PlayerStateActionType.Friend]: 'TOVAK-MOBILE_PLAYER_SEARCH_EXISTINGFRIENDS',
  [PlayerStateActionType.FavoriteFriend]: 'TOVAK-MOBILE_PLAYER_SEARCH_EXISTINGFRIENDS',
  [PlayerStateActionType.FriendRequestReceived]: 'TOVAK-MOBILE_PLAYER_ACTION_SHEET_REQUEST_RECEIVED',
  [PlayerStateActionType.FriendRequestSent]: 'TOVAK-MOBILE_PLAYER_SEARCH_PENDINGSENT',
} as const;

/**
 * Words for a settled or pending relation, and for a stranger the number of shared friends
 * instead.
 */
const PlayerRowStatusLine = observer(function PlayerRowStatusLine({
  tovakPlayerId,
}: {
  tovakPlayerId: string;
}) {
  const relation = useTolvaGetItem(playerState, tovakPlayerId);
  if (relation === PlayerStateActionType.Self) return null;
  // A relation that isn't known yet is treated like a stranger's, so the line may change from
  // shared friends to a relation once it is.
  if (relation === undefined || relation === PlayerStateActionType.NotFriend) {
    return <MutualFriendsRow tovakPlayerId={tovakPlayerId} />;
  }
  return (
    <Text size={TextSize.Size3} color={CoreColor.TextIconShade}>
      {__(relationTexts[relation])}
    </Text>
  );
});

/**
 * The automatic start margins push the button and the extra information to the far end, also after
 * they have wrapped onto a line of their own.
 */
const styles = StyleSheet.create({
  row: { gap: DimensionSpace.Small },
  // A wide button goes below before a name or a long word gets too short to read.
  lines: { flex: 1, minWidth: 136 },
  end: { alignItems: 'flex-end', marginStart: 'auto' },
  name: { rowGap: 0 },
  besideName: { flexShrink: 0, marginStart: 'auto' },
  top: { alignSelf: 'flex-start' },
});
