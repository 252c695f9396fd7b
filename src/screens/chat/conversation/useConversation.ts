import { useEffect, useMemo, useRef, useState } from 'react';
import type { FragmentProps } from '#/data/fragments/Fragment';
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import type { BaseConversation } from '#/rtm/conversations/BaseConversation';
import { useQuickMessagesFragmentStore } from '#/rtm/stores/chatState';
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
  const hasStoreData = fragment.data !== undefined;
  useLoadConversation(hasStoreData, conversation);

  // Who starts a conversation sees it begin, not load.
  const [isNew, setIsNew] = useState(false);
  if (hasStoreData && !conversation && !isNew) setIsNew(true);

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

const FIRST_PAUSE_MS = 2000;
const LONGEST_PAUSE_MS = 8000;

/** Loads the history once for each conversation object, of which every connection makes new ones. */
function useLoadConversation(hasStoreData: boolean, conversation: BaseConversation | undefined): void {
  const pauseMs = useRef(0);
  useEffect(() => {
    pauseMs.current = 0;
  }, [conversation]);

  const isLoading = conversation?.messageFragment.loading;
  useEffect(() => {
    if (!hasStoreData || !conversation || isLoading || conversation.numMessagesAttempted > 0) return;
    const load = () => void conversation.loadMessages(CONVERSATION_HISTORY_MAX_SIZE);
    const timer = setTimeout(load, pauseMs.current);
    pauseMs.current = Math.min(LONGEST_PAUSE_MS, Math.max(FIRST_PAUSE_MS, pauseMs.current * 2));
    return () => clearTimeout(timer);
  }, [hasStoreData, conversation, isLoading]);
}
