import { LegendList, type LegendListRef, type LegendListRenderItemProps } from '@legendapp/list/react-native';
import {
  type ComponentProps,
  type ReactElement,
  type RefObject,
  useCallback,
  useMemo,
  useState,
} from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { TestIdContainers } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import type { ConversationRow } from '../conversation/conversationRows';
import { ChatRow } from '../rows/ChatRow';
import { FOLLOW_WITHIN, type useChatScreenScroll } from './useChatScreenScroll';

interface ChatListProps {
  ref: RefObject<LegendListRef | null>;
  rows: readonly ConversationRow[];
  /** Above the oldest message. */
  header?: ReactElement;
  /** Below the newest message. */
  footer: ReactElement;
  scroll: ReturnType<typeof useChatScreenScroll>;
  onLongPress: ComponentProps<typeof ChatRow>['onLongPress'];
  showSenders?: boolean;
}

/** Rows beyond the screen, in points: with fewer, unmeasured ones would make a fast scroll jump. */
const DRAW_DISTANCE = 1500;
const USUAL_ROW_HEIGHT = 44;

/**
 * The last row. In a browser, the list's own footer or padding would be more than the way down can reach: it would end
 * too early, and be tried again for good.
 */
const FOOTER = { key: 'footer' };

type Row = ConversationRow | typeof FOOTER;

const keyOf = ({ key }: Row) => key;

/** The messages, oldest first. Who reads the newest ones sees what arrives; others keep their place. */
export function ChatList({ ref, rows, header, footer, scroll, onLongPress, showSenders }: ChatListProps) {
  const [height, setHeight] = useState(0);
  const [isShown, setIsShown] = useState(false);
  const { highlight, scrollToMessage, onScroll } = scroll;
  const renderItem = useCallback(
    ({ item }: LegendListRenderItemProps<Row>) =>
      item === FOOTER ? (
        <View style={styles.footer}>{footer}</View>
      ) : (
        <ChatRow
          row={item as ConversationRow}
          highlight={highlight}
          onLongPress={onLongPress}
          scrollToMessage={scrollToMessage}
          showSenders={showSenders}
        />
      ),
    [footer, highlight, onLongPress, scrollToMessage, showSenders],
  );
  const data = useMemo(() => [...rows, FOOTER], [rows]);
  return (
    <View testID={TestIdContainers.chatList} style={styles.fill}>
      <LegendList
        ref={ref}
        data={data}
        keyExtractor={keyOf}
        renderItem={renderItem}
        ListHeaderComponent={header}
        // The first screen comes first.
        drawDistance={isShown ? DRAW_DISTANCE : 0}
        onLoad={() => setIsShown(true)}
        estimatedItemSize={USUAL_ROW_HEIGHT}
        initialScrollAtEnd
        maintainScrollAtEnd
        // A share of the list's height.
        maintainScrollAtEndThreshold={height ? FOLLOW_WITHIN / height : undefined}
        maintainVisibleContentPosition
        onLayout={({ nativeEvent }: LayoutChangeEvent) => setHeight(nativeEvent.layout.height)}
        onScroll={onScroll}
        keyboardShouldPersistTaps="handled"
        style={styles.fill}
        contentContainerStyle={styles.content}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // In a browser the list hands its styles to the page as they are, which knows no paddingHorizontal.
  content: {
    // A short conversation stands by the input, its beginning right above it.
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    justifyContent: 'flex-end',
    paddingLeft: DimensionSpace.Medium,
    paddingRight: DimensionSpace.Medium,
  },
  footer: { paddingBottom: DimensionSpace.Small },
});
