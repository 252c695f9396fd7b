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

/** Texts that were not sent and stand, as they were, at the beginning of the chat's field. */
const returnedTextsState = tolvaStateMap<readonly OutgoingMessage[]>({
  debugName: 'returnedTexts',
  default: () => [],
  equals: Object.is,
  userBound: true,
});

const join = (messages: readonly OutgoingMessage[]) => messages.map(({ text }) => text).join('\n');

/** Puts a text that was not sent back into its chat's field: behind those said earlier, before what was written since. */
export function returnToDraft(tolva: Tolva, draftKey: string, message: OutgoingMessage): void {
  const draft = getMessageDraft(tolva, draftKey);
  const written = draft.textUntracked;
  const returned = tolva.getItemUntracked(returnedTextsState, draftKey);
  const before = join(returned);
  const isUntouched = written === before || written.startsWith(`${before}\n`);
  const since = isUntouched ? written.slice(before.length) : written && `\n${written}`;
  const texts = [...(isUntouched ? returned : []), message].sort((one, other) => one.saidAt - other.saidAt);
  tolva.setItem(returnedTextsState, draftKey, texts);
  draft.setText(join(texts) + since);
}

export const useReplyTarget = (draftKey: string) => useTolvaGetSetResetItem(replyTargetState, draftKey);
