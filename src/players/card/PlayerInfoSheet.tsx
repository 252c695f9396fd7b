/*
 * Puts together a player's card: avatar, name, other identities and, below them, a part chosen by
 * the relation to the user. Friends get FriendContent, others NonFriendContent, and the user's own
 * card gets neither. The card picks one presence and makes one telemetry object, and hands them to
 * the parts that need them. As friendship and blocking are read live, an open card changes over
 * when they do.
 */
import { observer } from 'mobx-react-lite';
import { useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { SheetId } from '#/base/routeNames';
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import { useOrvelPlayerInfo } from '#/data/players/playerInfoAccessors';
import { useIsCurrentUser } from '#/data/user/userState';
import { useIsOrvelFriend } from '#/friends/orvelFriends';
import { __ } from '#/i18n/translate';
import { useSheet } from '#/overlays/sheetQueue';
import { usePresence } from '#/presence/presenceLookups';
import { useIsBlocked } from '#/social/blocking/blockList';
import { useTolva } from '#/state';
import { type TelemetryMessage, withTelemetryMessageContext } from '#/telemetry/messages';
import { TelemetryDestination, TelemetryOption } from '#/telemetry/vocabulary';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { Headline } from '#/ui/primitives/Headline';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { BaseBottomSheetScrollView } from '#/ui/sheets/BaseBottomSheetView';
import { TestIdButtons, TestIdSheets } from '#/ui/testIds';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { Avatar, AvatarSize } from '../identity/Avatar';
import { PlayerInfoOtherIdentities } from '../identity/PlayerIdentity';
import { useFirstOnlinePresence } from '../identity/playerPresence';
import { FriendContent } from './FriendContent';
import { NonFriendContent } from './NonFriendContent';
import { PlayerMoreSheet } from './PlayerMoreSheet';

/**
 * The parameters the card is opened with; the player id alone is enough.
 */
export interface PlayerInfoSheetParams {
  tovakPlayerId: string;
  /** The session whose presence the card shows while it lasts; else it is the account's best one. */
  tovakSessionId?: string;
  /** Where the card was opened from. */
  telemetryInfo?: TelemetryMessage;
  /**
   * Passed on to the content for players who aren't friends; a friend's card doesn't use them.
   */
  options?: { isRecentlyMet?: boolean; isFriendReco?: boolean };
}

/** A player's card. What it offers follows what the player is to the user, live. */
export const PlayerInfoSheet = observer(function PlayerInfoSheet({
  tovakPlayerId,
  tovakSessionId,
  telemetryInfo,
  options,
}: PlayerInfoSheetParams) {
  const { data: account } = useOrvelPlayerInfo(tovakPlayerId);
  const { data: session } = usePresence(tovakPlayerId, tovakSessionId);
  const best = useFirstOnlinePresence(tovakPlayerId);
  // The named session wins while it has a presence; once that is gone, or when no session was
  // named, the best online presence is used. The check of the id matters, because usePresence also
  // runs without one and its result must not count then.
  const presence = (tovakSessionId && session) || best;
  const isFriend = useIsOrvelFriend(tovakPlayerId);
  const isBlocked = useIsBlocked(tovakPlayerId);
  const isUser = useIsCurrentUser(tovakPlayerId);
  // Kept the same while the caller's telemetryInfo is the same object, because FriendContent
  // builds its hint component from it. msg_id comes last, so the card's own id replaces that of
  // the place it was opened from.
  const cardTelemetry = useMemo(
    () => ({ ...telemetryInfo, msg_id: TelemetryDestination.PlayerDetailsCard }),
    [telemetryInfo],
  );
  // Stands after all hooks, since their number must be the same in every render. Until the account
  // is there, nothing is drawn.
  if (!account) return null;

  // The props that all three parts below share. The session id is added for the more button alone;
  // FriendContent takes it from the presence.
  const card = { tovakPlayerId, telemetryInfo: cardTelemetry };
  return (
    <BaseBottomSheetScrollView>
      <VStack
        gap={DimensionSpace.None}
        testID={isFriend ? TestIdSheets.playerInfoFriend : TestIdSheets.playerInfoNonFriend}
        style={styles.frame}
      >
        <HStack center>
          <Avatar tovakPlayerId={tovakPlayerId} size={AvatarSize.Large} />
        </HStack>
        <Headline center size={TextSize.Size3}>
          {account.displayName}
        </Headline>
        <PlayerInfoOtherIdentities tovakPlayerId={account.tovakPlayerId} />
        {!isUser && !isBlocked && <MoreButton {...card} tovakSessionId={presence?.tovakSessionId} />}
        {!isUser && isFriend && <FriendContent {...card} presence={presence} />}
        {!isUser && !isFriend && <NonFriendContent {...card} {...options} />}
      </VStack>
    </BaseBottomSheetScrollView>
  );
});

/**
 * The session id is that of the presence shown, which may differ from the session the card was
 * opened with.
 */
interface MoreButtonProps {
  tovakPlayerId: string;
  tovakSessionId?: string;
  telemetryInfo: TelemetryMessage;
}

/**
 * Opens the sheet with further actions on top of the card, and reports the press with the player's
 * session.
 */
function MoreButton({ tovakPlayerId, tovakSessionId, telemetryInfo }: MoreButtonProps) {
  const tolva = useTolva();
  const sheet = useSheet();
  const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
  // The sheet needs an orvelPlayerId. Without one there is no function to open it, and undefined
  // is what the telemetry wrapper gets.
  const showMoreSheet =
    orvelPlayerId === undefined
      ? undefined
      : () =>
          sheet.showSheet(SheetId.PlayerMore, () => (
            <PlayerMoreSheet orvelPlayerId={orvelPlayerId} telemetryInfo={telemetryInfo} />
          ));
  return (
    <Button
      variant={ButtonVariant.Ghost}
      size={ButtonSize.Large}
      icon={Icons.MoreVerticalDots}
      accessibilityLabel={__('TOVAK-MOBILE_CHAT_MORE-OPTIONS_TITLE')}
      testID={TestIdButtons.showMoreSheet}
      style={styles.more}
      onPress={withTelemetryMessageContext(tolva, tovakPlayerId, tovakSessionId, showMoreSheet, {
        ...telemetryInfo,
        option: TelemetryOption.SeePlayerActions,
      })}
    />
  );
}

/**
 * The more button lies over the top corner and takes no room, so the avatar stays centred; 'end'
 * puts it on the left in right-to-left layouts. Its offset equals the side padding of the frame,
 * which keeps it in line with the content.
 */
const styles = StyleSheet.create({
  frame: { paddingHorizontal: DimensionSpace.Medium, paddingBottom: DimensionSpace.Large },
  more: { position: 'absolute', top: 0, end: DimensionSpace.Medium },
});
