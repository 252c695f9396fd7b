import { useCallback, useRef } from 'react';
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import { quickMessagesFragmentStore } from '#/rtm/stores/chatState';
import { getIsBlocked } from '#/social/blocking/blockList';
import { untrackedContext, useTolva } from '#/state';

const TYPING_PAUSE_MS = 5000;

/** Tells the other player that the user is typing. Call it at every change of the text. */
export function useSendTypingEvent(tovakPlayerId: string): () => void {
  const tolva = useTolva();
  // On a clock that nobody sets.
  const lastSentMs = useRef(-Infinity);
  return useCallback(() => {
    const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
    const isBlocked = untrackedContext(() => getIsBlocked(tolva, orvelPlayerId));
    if (!orvelPlayerId || isBlocked || performance.now() - lastSentMs.current < TYPING_PAUSE_MS) return;
    lastSentMs.current = performance.now();
    tolva
      .getUntracked(quickMessagesFragmentStore)
      .setTyping(orvelPlayerId)
      ?.catch((error) => LOG_ERROR_INTERNAL('useSendTypingEvent: Failed to send typing event', error));
  }, [tolva, tovakPlayerId]);
}
