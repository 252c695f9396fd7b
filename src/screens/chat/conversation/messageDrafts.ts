import { useCallback } from 'react';
import { tolvaState, tolvaStateMap, useTolva, useTolvaGetSetResetItem } from '#/state';
import type { TovakMessage } from '../messages/TovakMessage';
import type { OutgoingChatMessage } from './sendMessage';

/** Unsent texts by chat, for as long as the user is signed in. */
export const messageDraftsState = tolvaState<Readonly<Record<string, string>>>({
  debugName: 'messageDrafts',
  default: {},
  userBound: true,
});

/** The message that the next one answers, by chat. */
export const replyTargetState = tolvaStateMap<TovakMessage | undefined>({
  debugName: 'replyTarget',
  default: () => undefined,
  equals: Object.is,
  userBound: true,
});

/** What is on its way to the server, by chat. */
export const outgoingMessagesState = tolvaStateMap<readonly OutgoingChatMessage[]>({
  debugName: 'outgoingMessages',
  default: () => [],
  equals: Object.is,
  userBound: true,
});

export const useReplyTarget = (draftKey: string) => useTolvaGetSetResetItem(replyTargetState, draftKey);

/** The text in a chat's input field. Use it in an observer. */
export function useDraftValue(draftKey: string): [text: string, setText: (text: string) => void] {
  const tolva = useTolva();
  const setText = useCallback(
    (text: string) => tolva.set(messageDraftsState, (drafts) => ({ ...drafts, [draftKey]: text })),
    [tolva, draftKey],
  );
  return [tolva.get(messageDraftsState)[draftKey] ?? '', setText];
}
