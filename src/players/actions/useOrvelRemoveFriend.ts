/*
 * Wraps the removal of a friend in a question. A press loads the player for the name to show,
 * opens the confirm modal, and the removal runs from its confirm button. The press itself carries
 * the telemetry, so a user who then declines has still been through it.
 */
import { WARN_INTERNAL } from '#/base/logging';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { loadPlayerInfo } from '#/data/players/playerInfoAccessors';
import { __ } from '#/i18n/translate';
import { getRemoveFriendControl } from '#/social/removeFriend';
import { signInState, useTolva } from '#/state';
import { type TelemetryMessage, withTelemetryMessageContext } from '#/telemetry/messages';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { useConfirmModal } from '#/ui/modals/showConfirmModal';
import { CoreColor } from '#/ui/theme/colors';

/** Asks whether the friend is to be removed, and removes them after a yes. */
export function useOrvelRemoveFriend(tovakPlayerId: string, telemetryInfo?: TelemetryMessage): () => void {
  const tolva = useTolva();
  const confirm = useConfirmModal();

  const ask = async () => {
    // Taken before the wait: if the sign-in is no longer the same once the player has loaded, no
    // question is shown.
    const isCurrent = tolva.get(signInState).hold();
    const player = await loadPlayerInfo(tolva, tovakPlayerId);
    if (!isCurrent()) return;
    if (!player) {
      WARN_INTERNAL('Remove Player', 'No player found');
      return;
    }
    const { Friends } = tolva.getUntracked(tovakBindingsState);
    confirm({
      message: __('TOVAK-MOBILE_PLAYER_ACTION_REMOVE_BODY', { '%playerID%': player.displayName }),
      confirmButtonProps: {
        label: __('TOVAK-MOBILE_PLAYER_ACTION_REMOVE_CONFIRM'),
        variant: ButtonVariant.Secondary,
        labelColor: CoreColor.StatusBusy,
        // The removal is built and started in one go, at the yes; nothing waits for its result.
        onPress: () => void getRemoveFriendControl(tolva, Friends, tovakPlayerId)(),
      },
    });
  };

  // The fixed msg_id and option come after the spread and so replace the caller's. Without
  // telemetryInfo the argument stays undefined.
  return withTelemetryMessageContext(
    tolva,
    tovakPlayerId,
    undefined,
    () => void ask(),
    telemetryInfo && { ...telemetryInfo, msg_id: 'overlay_player_actions_other', option: 'remove_friend' },
  );
}
