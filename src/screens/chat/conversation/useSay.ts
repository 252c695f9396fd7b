import { useCallback } from 'react';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { signInState, type Tolva, useTolva } from '#/state';
import { getMessageDraft, outgoingMessagesState, replyTargetState, returnToDraft } from './messageDrafts';
import type { SendMessageAction } from './deliverMessage';
import type { GifAttachment } from '../gifs/gifAttachment';

/** Says something in a chat: a text, or the key of a quick message. A GIF takes the place of its text. */
export type Say = (text: string, messageType: MessageType, gif?: GifAttachment) => void;

/** Sends what the user says in one chat, as an answer to the message that they have picked. */
export function useSay(draftKey: string, send: SendMessageAction): Say {
  const tolva = useTolva();
  return useCallback(
    (text, messageType, gif) => void say(tolva, draftKey, send, text, messageType, gif),
    [tolva, draftKey, send],
  );
}

export async function say(
  tolva: Tolva,
  draftKey: string,
  send: SendMessageAction,
  text: string,
  messageType: MessageType,
  gif?: GifAttachment,
): Promise<void> {
  const isSameSignIn = tolva.getUntracked(signInState).hold();
  const answered = tolva.getItemUntracked(replyTargetState, draftKey);
  tolva.resetItem(replyTargetState, draftKey);
  const message = { text, messageType, inReplyTo: answered?.id, gif };
  const outgoing = { ...message, saidAt: Date.now() };
  tolva.setItem(outgoingMessagesState, draftKey, (messages) => [...messages, outgoing]);
  const isSent = await send(message);
  if (!isSameSignIn()) return;
  tolva.setItem(outgoingMessagesState, draftKey, (messages) =>
    messages.filter((other) => other !== outgoing),
  );
  if (isSent || gif || messageType === MessageType.QUICK_MESSAGE) return;
  if (!getMessageDraft(tolva, draftKey).textUntracked) tolva.setItem(replyTargetState, draftKey, answered);
  returnToDraft(tolva, draftKey, outgoing);
}
