/*
 * Draws a friend request as a player row with the age of the request as extra information. The
 * lists of received and of sent requests both use it, so the caller decides which player is shown
 * and which telemetry destination applies.
 */
import { observer } from 'mobx-react-lite';
import { useTovakFromNow } from '#/i18n/fromNow';
import { PlayerRow } from '#/players/rows/PlayerRow';
import type { FriendRequest } from '#/social/requests/FriendRequest';
import type { TelemetryDestination } from '#/telemetry/vocabulary';
import { Text } from '#/ui/primitives/Text';
import { MobileDynamicTestId } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';

interface FriendInviteRowProps {
  /**
   * Gives only the age and the test id. The player shown comes from targetTovakPlayerId.
   */
  invite: FriendRequest;
  /** The other player. */
  targetTovakPlayerId: string;
  telemetryDestination: TelemetryDestination;
  /**
   * The list of sent requests leaves this out, as it has no unread marks.
   */
  isUnread?: boolean;
  /** Called before the player's card opens. */
  onPlayerInfoOpen?: () => void;
}

/** A pending friend request and its answer. */
export const FriendInviteRow = observer(function FriendInviteRow({
  invite,
  targetTovakPlayerId,
  telemetryDestination,
  isUnread,
  onPlayerInfoOpen,
}: FriendInviteRowProps) {
  // The pattern is nothing but the placeholder, so the row gets the bare age without a sentence
  // around it.
  const age = useTovakFromNow(invite.createTimeMs, '%time%');
  return (
    <PlayerRow
      tovakPlayerId={targetTovakPlayerId}
      testID={MobileDynamicTestId.friendInviteRow(invite.orvelPlayerId)}
      telemetryDestination={telemetryDestination}
      isUnread={isUnread}
      onOpenPlayerInfoSheet={onPlayerInfoOpen}
      extraInformation={
        <Text size={TextSize.Size3} color={CoreColor.TextIconShade}>
          {age}
        </Text>
      }
      style={{ padding: DimensionSpace.Medium }}
    />
  );
});
