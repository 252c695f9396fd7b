/*
 * Draws one console friend as a player row and adds an accept button if that player has already
 * sent a friend request. The relation is looked up in playerState by player id, and the row is
 * redrawn when it changes. Telemetry destination and context are passed unchanged to both the row
 * and the accept action, so reports from either name the same place.
 */
import { observer } from 'mobx-react-lite';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import { __ } from '#/i18n/translate';
import { PlayerRow } from '#/players/rows/PlayerRow';
import { PlayerStateActionType, playerState } from '#/social/playerState';
import { getFriendRequestAction } from '#/social/requests/friendRequestAction';
import { useTolva, useTolvaGetItem } from '#/state';
import type { TelemetryMessage } from '#/telemetry/messages';
import type { TelemetryDestination } from '#/telemetry/vocabulary';
import { Button } from '#/ui/controls/Button';
import { ButtonSize } from '#/ui/controls/buttonVocabulary';
import { TestIdButtons, TestIdContainers } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';

interface FirstPartyFriendRowProps {
  tovakPlayerId: string;
  telemetryDestination: TelemetryDestination;
  /**
   * Left undefined when there is nothing to add, as when the list isn't narrowed to a platform.
   */
  telemetryContext?: TelemetryMessage['context'];
}

/** A console friend. Who has asked to be a friend here, too, needs but one press. */
export const FirstPartyFriendRow = observer(function FirstPartyFriendRow({
  tovakPlayerId,
  telemetryDestination,
  telemetryContext,
}: FirstPartyFriendRowProps) {
  const tolva = useTolva();
  const { Invites } = useTovakBindings();
  const relation = useTolvaGetItem(playerState, tovakPlayerId);
  // This one flag drives both the unread mark and the button, so they come and go together.
  const hasAsked = relation === PlayerStateActionType.FriendRequestReceived;
  // getFriendRequestAction returns a function, which is called at once by the trailing
  // parentheses. Both steps happen on the press, not during render, so the action is built with
  // the values of the latest render.
  const accept = () =>
    getFriendRequestAction(tolva, Invites, 'AcceptReceivedFriendInvite', tovakPlayerId, {
      destinationName: telemetryDestination,
      context: telemetryContext,
    })();
  // Without a received request customCTA is undefined, which leaves the call to action to
  // PlayerRow.
  return (
    <PlayerRow
      hideAvatar
      tovakPlayerId={tovakPlayerId}
      testID={TestIdContainers.firstPartyFriendRow}
      telemetryDestination={telemetryDestination}
      telemetryContext={telemetryContext}
      isUnread={hasAsked}
      customCTA={
        hasAsked ? (
          <Button
            size={ButtonSize.Medium}
            label={__('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_ACCEPT')}
            testID={TestIdButtons.acceptCTA}
            onPress={() => void accept()}
          />
        ) : undefined
      }
      style={{ paddingHorizontal: DimensionSpace.Medium, paddingVertical: DimensionSpace.Smaller }}
    />
  );
});
