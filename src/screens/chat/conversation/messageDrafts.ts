import { signInState, type Tolva, tolvaSingleton, tolvaStateMap, useTolvaGetSetResetItem } from '#/state';
import { InputFieldState } from '#/ui/controls/InputFieldState';
import type { TovakMessage } from '../messages/TovakMessage';
import type { OutgoingChatMessage } from './deliverMessage';

const [messageDraftsState] = tolvaSingleton({
  debugName: 'messageDrafts',
  create: (tolva) => {
    const drafts = new Map<string, InputFieldState>();
    tolva.get(signInState).onEnd(() => drafts.clear());
    return drafts;
  },
});

/** What the user has written in a chat and not sent, for as long as they are signed in. */
export function getMessageDraft(tolva: Tolva, draftKey: string): InputFieldState {
  const drafts = tolva.getUntracked(messageDraftsState);
  const draft = drafts.get(draftKey) ?? new InputFieldState('');
  drafts.set(draftKey, draft);
  return draft;
}

/** The message that the next one answers, by chat. */
export const replyTargetState = tolvaStateMap<TovakMessage | undefined>({
  debugName: 'replyTarget',
  default: () => undefined,
  equals: Object.is,
  userBound: true,
});

export interface OutgoingMessage extends OutgoingChatMessage {
  /** In milliseconds since the epoch. */
  saidAt: number;
}

/** What is on its way to the server, by chat. */
export const outgoingMessagesState = tolvaStateMap<readonly OutgoingMessage[]>({
  debugName: 'outgoingMessages',
  default: () => [],
  equals: Object.is,
  userBound: true,
});

export const useReplyTarget = (draftKey: string) => useTolvaGetSetResetItem(replyTargetState, draftKey);
