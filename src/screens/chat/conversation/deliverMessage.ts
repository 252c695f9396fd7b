import type { ScreenName } from '#/base/routeNames';
import { toError } from '#/base/toError';
import { __ } from '#/i18n/translate';
import { showErrorToast } from '#/overlays/showToast';
import type { MessageType } from '#/proto/rtm/v1/rtm';
import type { MessagePropertyBag } from '#/rtm/conversations/ConversationMessage';
import { quickMessagesCooldown } from '#/rtm/stores/Cooldown';
import { signInState, type Tolva } from '#/state';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { metricClientState } from '#/telemetry/metricClientState';
import { getVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry } from '#/telemetry/vocabulary';
import { type GifAttachment, toAttachmentsText } from '../gifs/gifAttachment';

export interface OutgoingChatMessage {
  /** The text, or the key of a quick message. */
  text: string;
  messageType: MessageType;
  /** Id of the message that it answers. */
  inReplyTo?: string;
  /** Shown in place of the text. */
  gif?: GifAttachment;
}

/** What the message carries beside its words. */
export const toPropertyBag = ({ inReplyTo, gif }: OutgoingChatMessage): MessagePropertyBag => ({
  inReplyTo,
  attachments: gif && toAttachmentsText(gif),
});

/** Sends a message and tells the user when that fails. Resolves to whether it was sent; never rejects. */
export type SendMessageAction = (message: OutgoingChatMessage) => Promise<boolean>;

/** Whether the user has written too much at once, in all chats together. They are told. */
export function hasToWait(tolva: Tolva): boolean {
  if (!tolva.getUntracked(quickMessagesCooldown).isActive()) return false;
  showErrorToast(tolva, { title: __('TOVAK-MOBILE_CHAT_MESSAGE-COOLDOWN_HINT') });
  return true;
}

/** Sends with `send`, and does all that every chat does about the outcome. */
export async function deliverMessage(
  tolva: Tolva,
  screen: ScreenName.Chat | ScreenName.GroupChat,
  messageType: MessageType,
  send: () => Promise<void>,
): Promise<boolean> {
  const isSameSignIn = tolva.getUntracked(signInState).hold();
  const metric = { eventType: 'tovak_mobile_chat', message: messageType } as const;
  try {
    await send();
    if (!isSameSignIn()) return true;
    tolva.getUntracked(quickMessagesCooldown).trackEvent();
    tolva.getUntracked(metricClientState).addEvent({ ...metric, value: 'send_message' });
    return true;
  } catch (error) {
    if (!isSameSignIn()) return false;
    triggerTelemetryMessage(getVeskClient(tolva), {
      pg_id: screenNameTelemetry[screen],
      destination_name: 'error_state',
      msg_id: 'message_send_fail',
      status: 'impression',
    });
    showErrorToast(tolva, {
      title: __('TOVAK-MOBILE_CHAT_FAIL_MODAL_TITLE'),
      message: __('TOVAK-MOBILE_PAGE-ERROR_DESC_GENERIC'),
    });
    const data = toError(error).message;
    tolva.getUntracked(metricClientState).addEvent({ ...metric, value: 'error', data });
    return false;
  }
}
