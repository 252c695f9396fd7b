/*
 * Draws a game invite in the list of notifications, with the sender's name as a link to their
 * player card. Pressing the row or its details button marks the invite as seen, reports the press
 * and opens the invite's screen, while the other button leads to the chat. An expired invite shows
 * a chip instead of the buttons and no longer counts as unread, but the row can still be pressed.
 */
import { observer } from 'mobx-react-lite';
import { Icons } from '#/base/icons';
import { ScreenName, TabName } from '#/base/routeNames';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { getAssetForFriendList, useProductInfo } from '#/data/products/productInfo';
import { useGameInvitesSeenStatus } from '#/data/seenState/seenStates';
import { __ } from '#/i18n/translate';
import { useGlobalNavigateToChat } from '#/overlays/navigateToChat';
import { globalNavigate } from '#/overlays/navigation';
import { useShowPlayerInfoSheet } from '#/players/card/showPlayerInfoSheet';
import { Avatar, AvatarSize } from '#/players/identity/Avatar';
import {
  type GameInviteItem,
  getSeenStateIdForGameInvite,
  isPartyInvite,
} from '#/social/gameInvites/GameInvite';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { useVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry, subScreenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';
import { NotificationsListItem } from './NotificationsListItem';

/**
 * Marks the spot in the translated header where the sender's name goes.
 */
const SENDER = '%senderID%';

const playerCardTelemetry = {
  pg_id: screenNameTelemetry[TabName.Notifications],
  destination_name: TelemetryDestination.GameInvite,
};

interface GameInviteListItemProps {
  invite: GameInviteItem;
  /**
   * Decided by the caller; this row doesn't check the time itself.
   */
  isExpired: boolean;
  /** From 1 on. */
  itemIndex: number;
  totalItems: number;
}

export const GameInviteListItem = observer(function GameInviteListItem({
  invite,
  isExpired,
  itemIndex,
  totalItems,
}: GameInviteListItemProps) {
  const { senderTovakPlayerId, senderProductId, createdTimestampMs } = invite;
  const veskClient = useVeskClient();
  const seenState = useGameInvitesSeenStatus();
  const navigateToChat = useGlobalNavigateToChat();
  const showSender = useShowPlayerInfoSheet(senderTovakPlayerId, undefined, playerCardTelemetry);
  const { data: sender } = usePlayerInfo(senderTovakPlayerId);
  const uri = getAssetForFriendList(useProductInfo(senderProductId).data?.gameTitleLogo)?.url;
  // Without the sender's info there is no name to link, so the row stays away until it arrives.
  // The hooks all stand above this line, because React needs the same hooks on each render.
  if (!sender) return null;

  const seenStateId = getSeenStateIdForGameInvite(invite);
  // The option is the only part that tells the two actions apart in telemetry.
  const report = (option: string) => {
    const subPage = subScreenNameTelemetry[ScreenName.NotificationTabNotifications];
    triggerTelemetryMessage(veskClient, {
      pg_id: screenNameTelemetry[TabName.Notifications],
      context: { sub_pg_id: subPage },
      destination_name: subPage,
      msg_id: TelemetryDestination.GameInvite,
      option,
      index: { item_index: itemIndex, total_items: totalItems },
    });
  };
  // Shared by the row press and the details button, so both count as the same action. The whole
  // invite goes along as a route parameter.
  const openDetails = () => {
    seenState.setItemSeen(seenStateId);
    report('view_details');
    globalNavigate(ScreenName.GameInvite, { invite });
  };
  // Leaves the seen status alone: writing to the sender doesn't mark the invite as seen.
  const sendMessage = () => {
    report('send_message');
    navigateToChat(senderTovakPlayerId);
  };
  const header = __(
    isPartyInvite(invite)
      ? 'TOVAK-MOBILE_INVITES_NOTIFICATION_HEADER'
      : 'TOVAK-MOBILE_INVITES_NOTIFICATION_HEADER_LOBBY',
  );
  // Cuts the text around the placeholder, so translations may put the name anywhere. 'Invite from
  // %senderID%!' gives 'Invite from ' and '!'. With the placeholder at the start, the first part
  // is an empty string.
  const [textBeforeLink, textAfterLink] = header.split(SENDER);
  // The spread at the end passes either the chip or the two buttons, never both.
  return (
    <NotificationsListItem
      isUnread={!isExpired && !seenState.isItemSeen(seenStateId)}
      avatar={<Avatar tovakPlayerId={senderTovakPlayerId} size={AvatarSize.Small} />}
      title={{ textBeforeLink, link: sender.displayName, textAfterLink, onPress: showSender }}
      description={__('TOVAK-MOBILE_INVITES_NOTIFICATION_BODY')}
      timestamp={createdTimestampMs}
      productImageUri={uri ? { uri } : undefined}
      onPress={openDetails}
      {...(isExpired
        ? { infoChip: { icon: Icons.Info, label: __('TOVAK-MOBILE_INVITES_EXPIRED') } }
        : {
            primaryButton: { label: __('TOVAK-MOBILE_INVITES_CTA_SEND-MESSAGE'), onPress: sendMessage },
            secondaryButton: { label: __('TOVAK-MOBILE_INVITES_CTA_VIEW-DETAILS'), onPress: openDetails },
          })}
    />
  );
});
