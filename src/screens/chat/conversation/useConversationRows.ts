/*
 * Turns the successive results of a conversation into rows that outlast them. The hook keeps the
 * last shown state; each new view goes through showView, which merges its messages into the cached
 * ones, adds or drops the typing message and rebuilds the rows only on a change. While a reconnect
 * leaves no data, the state stays as it was, so the rows remain on screen.
 */
import { useState } from 'react';
import { isOrvelTovakPlayerId, PlayerNetworkId, toOrvelPlayerIdentifiers } from '#/data/playerIdentity';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { QuickMessageKey } from '#/rtm/stores/quickMessageVocabulary';
import { CustomMessageType, type TovakMessage } from '../messages/TovakMessage';
import { buildConversationRows, type ConversationRow } from './conversationRows';
import { mergeMessages } from './mergeMessages';
import type { ConversationResult, ConversationView } from './useConversation';

/** What a chat screen shows of its conversation, through reconnects and reloads. */
interface ShownConversation {
  /**
   * The view that the rest was made from, compared by identity to tell whether a new one has come.
   */
  view?: ConversationView;
  /** Oldest first, without the typing row; none until a history has loaded. */
  cachedMessages?: readonly TovakMessage[];
  /**
   * Kept while the typing lasts: a new object each time would make the rows change with every
   * view.
   */
  typingMessage?: TovakMessage;
  rows: readonly ConversationRow[];
}

const nothingShown: ShownConversation = { rows: [] };

export interface ConversationRows {
  cachedMessages?: readonly TovakMessage[];
  /** Oldest first. */
  rowsToRender: readonly ConversationRow[];
  /** Only while there is nothing to show. */
  error?: Error;
  showLoading: boolean;
  /**
   * Also true when loading has failed with nothing cached, so look at the error first.
   */
  isEmpty: boolean;
}

/** The rows of a chat. With the other player's id, they end with a typing row while that player types. */
export function useConversationRows(
  { data, loading, error }: ConversationResult,
  counterPartId?: string,
): ConversationRows {
  const [shown, setShown] = useState(nothingShown);
  // Worked out during rendering, not in an effect, so a new view is shown at once. Setting the
  // state here makes React render again; by then shown.view is data, and it stops.
  const next = data && data !== shown.view ? showView(shown, data, counterPartId) : shown;
  if (next !== shown) setShown(next);

  const { cachedMessages, rows } = next;
  const showLoading = loading && !cachedMessages;
  return {
    cachedMessages,
    rowsToRender: rows,
    error: cachedMessages || loading ? undefined : error,
    showLoading,
    isEmpty: !showLoading && rows.length === 0,
  };
}

export function showView(
  shown: ShownConversation,
  view: ConversationView,
  counterPartId?: string,
): ShownConversation {
  // Gives back the cached array itself when nothing is new, which the comparison below relies on.
  // An empty first history is cached as an empty array, not undefined, and so ends the loading.
  const cachedMessages = mergeMessages(shown.cachedMessages ?? [], view.messages);
  const isTyping = counterPartId && view.someoneIsTyping && cachedMessages.length > 0;
  const typingMessage = isTyping
    ? (shown.typingMessage ?? createTypingMessage(view.channelId, counterPartId))
    : undefined;
  const isUnchanged = cachedMessages === shown.cachedMessages && typingMessage === shown.typingMessage;
  const messages = typingMessage ? [...cachedMessages, typingMessage] : cachedMessages;
  // The view is replaced even when the rows stay, or the hook would take it for new at every
  // render.
  return {
    view,
    cachedMessages,
    typingMessage,
    rows: isUnchanged ? shown.rows : buildConversationRows(messages, shown.rows),
  };
}

function createTypingMessage(channelId: string, tovakPlayerId: string): TovakMessage | undefined {
  // Without an Orvel id there is no typing row at all.
  if (!isOrvelTovakPlayerId(tovakPlayerId)) return undefined;
  return {
    id: 'typing',
    channelId,
    tovakPlayerId,
    orvelPlayerId: toOrvelPlayerIdentifiers(tovakPlayerId).orvelPlayerId,
    isReceived: true,
    messageCreatedMs: Date.now(),
    messageType: MessageType.REGULAR_MESSAGE,
    quickMessageKey: QuickMessageKey.FREEFORM,
    freeFormMessage: '',
    productId: '',
    counterPartPlayerNetworkId: PlayerNetworkId.Orvel,
    customMessageType: CustomMessageType.TYPING_MESSAGE,
  };
}
