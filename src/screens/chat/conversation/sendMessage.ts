import { ScreenName } from '#/base/routeNames';
import { DevicePlatformId, toPlayerIdentifiers } from '#/data/playerIdentity';
import { getPlayerInfoData } from '#/data/players/playerInfoAccessors';
import { getUser } from '#/data/user/userState';
import { __ } from '#/i18n/translate';
import { sheetState } from '#/overlays/sheetQueue';
import { showErrorToast } from '#/overlays/showToast';
import { presenceFragmentStoreState } from '#/presence/PresenceFragmentStore';
import { getPresence } from '#/presence/presenceLookups';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { quickMessagesFragmentStore } from '#/rtm/stores/chatState';
import { quickMessagesCooldown } from '#/rtm/stores/Cooldown';
import { getIsBlocked } from '#/social/blocking/blockList';
import { signInState, type Tolva, untrackedContext } from '#/state';
import { triggerTelemetryMessage, triggerTelemetryMessageWithContext } from '#/telemetry/messages';
import { metricClientState } from '#/telemetry/metricClientState';
import { getVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';

export interface OutgoingChatMessage {
  /** The text, or the key of a quick message. */
  text: string;
  messageType: MessageType;
  /** Id of the message that it answers. */
  inReplyTo?: string;
}

/** Sends a message and tells the user when that fails. Resolves to whether it was sent; never rejects. */
export type SendMessageAction = (message: OutgoingChatMessage) => Promise<boolean>;

const pg_id = screenNameTelemetry[ScreenName.Chat];

export async function sendMessage(
  tolva: Tolva,
  tovakPlayerId: string,
  { text, messageType, inReplyTo }: OutgoingChatMessage,
): Promise<boolean> {
  const cooldown = tolva.getUntracked(quickMessagesCooldown);
  if (cooldown.isActive()) {
    showErrorToast(tolva, { title: __('TOVAK-MOBILE_CHAT_MESSAGE-COOLDOWN_HINT') });
    return false;
  }
  const user = getUser(tolva).data;
  const { orvelPlayerId, playerNetworkId } = toPlayerIdentifiers(tovakPlayerId);
  if (!user || !orvelPlayerId) return false;
  if (untrackedContext(() => getIsBlocked(tolva, orvelPlayerId))) {
    const displayName = getPlayerInfoData(tolva, tovakPlayerId)?.displayName ?? '';
    showErrorToast(tolva, {
      title: __('TOVAK-MOBILE_CHAT_BANNER_BLOCKED-PLAYER', { '%playerID%': displayName }),
    });
    return false;
  }

  const receiverPlatformId = untrackedContext(
    () =>
      getPresence(tolva, tolva.get(presenceFragmentStoreState).get().data, tovakPlayerId)?.devicePlatformId,
  );
  const isQuickMessage = messageType === MessageType.QUICK_MESSAGE;
  triggerTelemetryMessageWithContext(tolva, tovakPlayerId, undefined, {
    pg_id,
    destination_name: TelemetryDestination.ChatFriend,
    msg_id: isQuickMessage ? 'quick_message' : 'free_text',
    option: isQuickMessage ? text : 'send',
  });
  const isSameSignIn = tolva.getUntracked(signInState).hold();
  const metric = { eventType: 'tovak_mobile_chat', message: messageType } as const;
  let isSent = true;
  try {
    await tolva
      .getUntracked(quickMessagesFragmentStore)
      .sendMessage(
        orvelPlayerId,
        text,
        messageType,
        playerNetworkId,
        receiverPlatformId ?? DevicePlatformId.Unknown,
        user.personaInfo.playerNetworkId,
        { inReplyTo },
      );
    if (!isSameSignIn()) return true;
    cooldown.trackEvent();
    tolva.getUntracked(metricClientState).addEvent({ ...metric, value: 'send_message' });
  } catch (error) {
    isSent = false;
    if (!isSameSignIn()) return false;
    triggerTelemetryMessage(getVeskClient(tolva), {
      pg_id,
      destination_name: 'error_state',
      msg_id: 'message_send_fail',
      status: 'impression',
    });
    showErrorToast(tolva, {
      title: __('TOVAK-MOBILE_CHAT_FAIL_MODAL_TITLE'),
      message: __('TOVAK-MOBILE_PAGE-ERROR_DESC_GENERIC'),
    });
    const data = error instanceof Error ? error.message : String(error);
    tolva.getUntracked(metricClientState).addEvent({ ...metric, value: 'error', data });
  }
  tolva.getUntracked(sheetState).closeAllSheets();
  return isSent;
}
