import type { LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { type ConversationRow, isMessageRow } from '../conversation/conversationRows';
import { MessageHighlight } from '../rows/MessageHighlight';

/** Who reads this near to the newest message, in points, sees what arrives: the list follows. */
export const FOLLOW_WITHIN = 100;

/** Where the user stands among the messages: what arrived out of sight, and ways to the newest and to an answered one. */
export function useChatScreenScroll(list: RefObject<LegendListRef | null>, messageCount: number) {
  const [highlight] = useState(() => new MessageHighlight());
  const [unseenMessageCount, setUnseenMessageCount] = useState(0);
  const distanceFromNewest = useRef(0);
  const latestCount = useRef(messageCount);
  const seenCount = useRef(messageCount);

  const resetUnseenMessageCount = useCallback(() => {
    seenCount.current = latestCount.current;
    setUnseenMessageCount(0);
  }, []);
  useEffect(() => {
    latestCount.current = messageCount;
    if (distanceFromNewest.current < FOLLOW_WITHIN) resetUnseenMessageCount();
    else setUnseenMessageCount(Math.max(0, messageCount - seenCount.current));
  }, [messageCount, resetUnseenMessageCount]);

  const onScroll = useCallback(
    ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
      const { contentSize, contentOffset, layoutMeasurement } = nativeEvent;
      distanceFromNewest.current = contentSize.height - layoutMeasurement.height - contentOffset.y;
      if (distanceFromNewest.current < FOLLOW_WITHIN) resetUnseenMessageCount();
    },
    [resetUnseenMessageCount],
  );
  const scrollToBottom = useCallback(() => {
    resetUnseenMessageCount();
    void list.current?.scrollToEnd({ animated: true });
  }, [list, resetUnseenMessageCount]);

  /** Shows the message with what its sender wrote before it, and lights it up once the list has come to rest. */
  const scrollToMessage = useCallback(
    async (messageId: string) => {
      const state = list.current?.getState();
      if (!state) return;
      const rows = state.data as readonly ConversationRow[];
      const target = rows.findLastIndex((row) => row.key === messageId);
      if (target < 0) return;
      const start = rows.findLastIndex(
        (row, index) => index <= target && (!isMessageRow(row) || row.addDivider),
      );
      const height = state.positionAtIndex(target) + state.sizeAtIndex(target) - state.positionAtIndex(start);
      const index = height <= state.scrollLength ? start : target;
      await list.current?.scrollToIndex({ index, animated: true, viewPosition: 0 });
      highlight.lightUp(messageId);
    },
    [list, highlight],
  );

  return useMemo(
    () => ({ highlight, onScroll, scrollToBottom, scrollToMessage, unseenMessageCount }),
    [highlight, onScroll, scrollToBottom, scrollToMessage, unseenMessageCount],
  );
}
