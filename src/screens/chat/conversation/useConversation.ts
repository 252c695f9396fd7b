import { useEffect, useMemo, useState } from 'react';
import { keepTrying } from '#/data/askAgain';
import type { FragmentProps } from '#/data/fragments/Fragment';
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import type { BaseConversation } from '#/rtm/conversations/BaseConversation';
import { useQuickMessagesFragmentStore } from '#/rtm/stores/chatState';
import { useTolva } from '#/state';
import { toTovakMessage, type TovakMessage } from '../messages/TovakMessage';
import { useIsPatient } from './useIsPatient';

/** There is no paging: older messages are never fetched. */
export const CONVERSATION_HISTORY_MAX_SIZE = 100;

/** A conversation whose history has been loaded. */
export interface ConversationView {
  channelId: string;
  /** Oldest first. */
  messages: readonly TovakMessage[];
  someoneIsTyping: boolean;
}

export type ConversationResult = Pick<FragmentProps<ConversationView>, 'data' | 'error'> & {
  loading: boolean;
};

interface ConversationSource {
  /** The fragment of a chat store: its data is the conversations' manager. */
  fragment: FragmentProps<unknown>;
  conversation: BaseConversation | undefined;
}

/** Reads a conversation and has its history loaded. Use it in an observer. */
export function useConversation({ fragment, conversation }: ConversationSource): ConversationResult {
  useLoadConversation(conversation);

  // Who starts a conversation sees it begin, not load.
  const [isNew, setIsNew] = useState(false);
  if (fragment.data !== undefined && !conversation && !isNew) setIsNew(true);

  const { data: messages, error: messagesError } = conversation?.messageFragment ?? {};
  const someoneIsTyping = conversation?.someoneIsTyping ?? false;
  const data = useMemo(
    () =>
      conversation && messages && conversation.numMessagesAttempted > 0
        ? {
            channelId: conversation.channelId,
            messages: messages.toReversed().flatMap((message) => toTovakMessage(conversation, message) ?? []),
            someoneIsTyping,
          }
        : undefined,
    [conversation, messages, someoneIsTyping],
  );
  const isPatient = useIsPatient();
  const error = messagesError ?? fragment.error;
  return {
    data,
    loading: !isNew && !data && (isPatient || !error),
    error: isNew ? undefined : error,
  };
}

/** The conversation with one player. */
export function useOneToOneConversation(tovakPlayerId: string): ConversationResult {
  const fragment = useQuickMessagesFragmentStore().get();
  const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
  return useConversation({
    fragment,
    conversation: orvelPlayerId ? fragment.data?.getConversation(orvelPlayerId) : undefined,
  });
}

/** Loads the history once for each conversation object, of which every connection makes new ones. */
function useLoadConversation(conversation: BaseConversation | undefined): void {
  const tolva = useTolva();
  useEffect(() => {
    if (!conversation) return;
    let isShown = true;
    const load = async () => {
      if (conversation.numMessagesAttempted === 0) {
        await conversation.loadMessages(CONVERSATION_HISTORY_MAX_SIZE);
      }
      return conversation.numMessagesAttempted > 0;
    };
    void keepTrying(tolva, () => isShown, load, true);
    return () => void (isShown = false);
  }, [tolva, conversation]);
}
