/*
 * Sends a message to one player, once the checks that can stop it have passed. A running cooldown,
 * a missing user or id, or a blocked player ends the call with false before anything is reported
 * or sent. After that the attempt goes to telemetry, and deliverMessage runs the actual sending
 * and turns its outcome into the boolean that callers get.
 */
import { ScreenName } from '#/base/routeNames';
import { playerTurnsState } from '#/data/decisions/playerTurns';
import { DevicePlatformId, toPlayerIdentifiers } from '#/data/playerIdentity';
import { getPlayerInfoData } from '#/data/players/playerInfoAccessors';
import { getUser } from '#/data/user/userState';
import { __ } from '#/i18n/translate';
import { showErrorToast } from '#/overlays/showToast';
import { presenceFragmentStoreState } from '#/presence/PresenceFragmentStore';
import { getPresence } from '#/presence/presenceLookups';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { quickMessagesFragmentStore } from '#/rtm/stores/chatState';
import { getIsBlocked } from '#/social/blocking/blockList';
import { type Tolva, untrackedContext } from '#/state';
import { triggerTelemetryMessageWithContext } from '#/telemetry/messages';
import { screenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';
import { deliverMessage, hasToWait, type OutgoingChatMessage, toPropertyBag } from './deliverMessage';

/** To one player. */
export async function sendMessage(
  tolva: Tolva,
  tovakPlayerId: string,
  message: OutgoingChatMessage,
): Promise<boolean> {
  if (hasToWait(tolva)) return false;
  const { text, messageType } = message;
  const user = getUser(tolva).data;
  const { orvelPlayerId, playerNetworkId } = toPlayerIdentifiers(tovakPlayerId);
  // The one refusal without a toast: there is no sender or no address to send to.
  if (!user || !orvelPlayerId) return false;
  if (untrackedContext(() => getIsBlocked(tolva, orvelPlayerId))) {
    const displayName = getPlayerInfoData(tolva, tovakPlayerId)?.displayName ?? '';
    showErrorToast(tolva, {
      title: __('TOVAK-MOBILE_CHAT_BANNER_BLOCKED-PLAYER', { '%playerID%': displayName }),
    });
    return false;
  }

  // Undefined when the receiver's presence is not known; the message then goes out with the
  // platform Unknown.
  const receiverPlatformId = untrackedContext(
    () =>
      getPresence(tolva, tolva.get(presenceFragmentStoreState).get().data, tovakPlayerId)?.devicePlatformId,
  );
  const isQuickMessage = messageType === MessageType.QUICK_MESSAGE;
  // Reported before sending, so failed attempts count too. A quick message reports its key, free
  // text only the word 'send', so that what the user wrote stays out of telemetry.
  triggerTelemetryMessageWithContext(tolva, tovakPlayerId, undefined, {
    pg_id: screenNameTelemetry[ScreenName.Chat],
    destination_name: TelemetryDestination.ChatFriend,
    msg_id: isQuickMessage ? 'quick_message' : 'free_text',
    option: isQuickMessage ? text : 'send',
  });
  // Whatever rejects in this callback, the wait for the turn included, is caught by deliverMessage
  // and becomes a toast and false.
  return deliverMessage(tolva, ScreenName.Chat, messageType, async () => {
    // Strangers may not write freely: a friendship that is being accepted comes first.
    await tolva.get(playerTurnsState).take(orvelPlayerId, () => Promise.resolve());
    await tolva.getUntracked(quickMessagesFragmentStore).sendMessage(orvelPlayerId, {
      keyOrText: text,
      messageType,
      ownPlayerNetworkId: user.personaInfo.playerNetworkId,
      receiver: { playerNetworkId, devicePlatformId: receiverPlatformId ?? DevicePlatformId.Unknown },
      propertyBag: toPropertyBag(message),
    });
  });
}
