/*
 * Builds a second menu for one player, with a back button in its header. The Orvel id that comes
 * in is turned into an account id first, and the friendship check, the removal and the rows all
 * work from that. Friends get two more rows than others, around the grievance options that
 * everybody gets.
 */
import { observer } from 'mobx-react-lite';
import { Icons } from '#/base/icons';
import { toAccountPlayerId } from '#/data/playerIdentity';
import { useIsOrvelFriend } from '#/friends/orvelFriends';
import { __ } from '#/i18n/translate';
import { useSheet } from '#/overlays/sheetQueue';
import type { TelemetryMessage } from '#/telemetry/messages';
import { MenuHeader } from '#/ui/rows/MenuHeader';
import { MenuOption } from '#/ui/rows/MenuOption';
import { BaseBottomSheetView } from '#/ui/sheets/BaseBottomSheetView';
import { TestIdButtons } from '#/ui/testIds';
import { GrievanceMenuOptions } from '../actions/GrievanceMenuOptions';
import { useOrvelRemoveFriend } from '../actions/useOrvelRemoveFriend';
import { MutualFriendsMenuOption } from '../rows/mutualFriends';

interface PlayerMoreSheetProps {
  orvelPlayerId: string;
  telemetryInfo: TelemetryMessage;
}

/** The actions that stay off a player's card. Its back button returns to the card. */
export const PlayerMoreSheet = observer(function PlayerMoreSheet({
  orvelPlayerId,
  telemetryInfo,
}: PlayerMoreSheetProps) {
  const sheet = useSheet();
  const tovakPlayerId = toAccountPlayerId(orvelPlayerId);
  // Decides on the mutual friends row, the removal row and the divider of the grievance options
  // together, so the divider is asked for just when there are rows around them.
  const isFriend = useIsOrvelFriend(tovakPlayerId);
  // Called for players who aren't friends too, as hooks must run in the same order on each render;
  // the condition sits on the row instead.
  const removeFriend = useOrvelRemoveFriend(tovakPlayerId, telemetryInfo);
  // Both calls are about the sheet on show, so this one is marked before it closes. The other way
  // round, it would no longer be the visible sheet when the mark is set.
  const returnToCard = () => {
    sheet.setVisibleAsGoBackSheet();
    sheet.closeVisibleSheet();
  };
  return (
    <BaseBottomSheetView>
      <MenuHeader
        title={__('TOVAK-MOBILE_PLAYER_ACTION_SHEET_MORE')}
        buttonLeft={{
          icon: Icons.Chevron,
          accessibilityLabel: __('TOVAK-MOBILE_NARRATION_NAVIGATION_BACK'),
          onPress: returnToCard,
        }}
      />
      {isFriend && <MutualFriendsMenuOption tovakPlayerId={tovakPlayerId} />}
      <GrievanceMenuOptions
        tovakPlayerId={tovakPlayerId}
        reportTitle={__('TOVAK-MOBILE_FRIEND-REQUESTS_ACTIONSHEET_CTA_REPORT')}
        divider={isFriend}
      />
      {isFriend && (
        <MenuOption
          title={__('TOVAK-MOBILE_PLAYER_ACTION_SHEET_REMOVE')}
          icon={Icons.RemoveFriend}
          testID={TestIdButtons.removeFriendCTA}
          onPress={removeFriend}
        />
      )}
    </BaseBottomSheetView>
  );
});
