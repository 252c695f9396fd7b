/*
 * Puts the body of a chat in a SubScreen: an error area if there is an error, otherwise, once
 * loading is over, the message list with the response area below it. One scroll object joins the
 * two: the list receives it whole, and the response area takes its unseen count and its way to the
 * bottom. A long press in the list sets the focused message, which brings up the dimmed view and
 * goes to the response area. Pressing the dimmed view, the back key or leaving the chat clears it
 * again.
 */
import type { LegendListRef } from '@legendapp/list/react-native';
import { observer } from 'mobx-react-lite';
import { type ReactElement, useCallback, useEffect, useMemo, useRef } from 'react';
import { KeyboardAvoidingView, StyleSheet, type TextInput } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icons } from '#/base/icons';
import type { ScreenName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { HapticFeedbackType, triggerHaptic } from '#/platform/haptics';
import { dismissKeyboard } from '#/platform/keyboard';
import { ErrorArea } from '#/ui/frames/ErrorArea';
import { SubScreen } from '#/ui/frames/SubScreen';
import { useComponentHeight } from '#/ui/hooks/useComponentHeight';
import { FullScreenLoadingOverlay } from '#/ui/states/FullScreenLoadingOverlay';
import { TestIdContainers } from '#/ui/testIds';
import { useReplyTarget } from '../conversation/messageDrafts';
import type { SendMessageAction } from '../conversation/deliverMessage';
import type { ConversationRows } from '../conversation/useConversationRows';
import { useSay } from '../conversation/useSay';
import type { TovakMessage } from '../messages/TovakMessage';
import { type ChatMode, ResponseArea } from '../response/ResponseArea';
import { OutgoingMessages } from '../rows/OutgoingMessages';
import { ChatList } from './ChatList';
import { DimmedView } from './DimmedView';
import { useChatScreenScroll } from './useChatScreenScroll';

/**
 * isEmpty is left out because nothing here depends on it: a conversation without rows still gets
 * its list, with header and footer, and its response area.
 */
interface ChatScreenContentProps extends Omit<ConversationRows, 'isEmpty'> {
  screenName: ScreenName;
  titleElement: ReactElement;
  /** Under the title row. */
  headingContent?: ReactElement;
  /** Above the oldest message. */
  listHeaderContent?: ReactElement;
  onMoreButtonPress: () => void;
  sendMessageAction: SendMessageAction;
  sendTypingEvent: () => void;
  mode: ChatMode;
  forceShowQmTrayBar?: boolean;
  /** Says of each message who wrote it. */
  showSenders?: boolean;
  /** Under which the chat keeps its unsent text. */
  messageDraftKey: string;
}

/** The body of every chat. Give it a key for each conversation: it starts afresh with another one. */
export const ChatScreenContent = observer(function ChatScreenContent({
  screenName,
  titleElement,
  headingContent,
  listHeaderContent,
  onMoreButtonPress,
  error,
  showLoading,
  cachedMessages,
  rowsToRender,
  sendMessageAction,
  sendTypingEvent,
  mode,
  forceShowQmTrayBar,
  showSenders,
  messageDraftKey,
}: ChatScreenContentProps) {
  const { top } = useSafeAreaInsets();
  // The header's height and the top inset together tell the KeyboardAvoidingView how far below the
  // top of the window it begins. With a header of 56 and an inset of 44 the offset is 100; without
  // it the padding would be 100 points too small and the keyboard would cover part of the response
  // area.
  const [headerHeight, measureHeader] = useComponentHeight();
  const list = useRef<LegendListRef>(null);
  const input = useRef<TextInput>(null);
  // Messages that are not there yet count as 0. The hook also starts at a distance of 0 from the
  // newest message, so a first load from 0 to 30 messages counts as seen, not as 30 unseen ones.
  const scroll = useChatScreenScroll(list, cachedMessages?.length ?? 0);
  const [focusedMessage, focusMessage, clearFocusedMessage] = useReplyTarget(messageDraftKey);
  // Keeps the same element between renders, so that a render caused by, say, a new unseen count
  // does not hand the list a new footer.
  const outgoingMessages = useMemo(() => <OutgoingMessages draftKey={messageDraftKey} />, [messageDraftKey]);
  const say = useSay(messageDraftKey, sendMessageAction);
  // Does nothing when it runs and gives clearFocusedMessage to React as the cleanup, so the
  // focused message does not outlive the screen. The cleanup also runs if that function changes,
  // so it has to stay the same between renders.
  useEffect(() => clearFocusedMessage, [clearFocusedMessage]);

  const pickMessage = useCallback(
    (message: TovakMessage) => {
      focusMessage(message);
      triggerHaptic(HapticFeedbackType.Rigid);
      // ResponseArea fills this ref. If it holds no input at that moment, the message is focused
      // all the same and only the text field stays without focus.
      input.current?.focus();
    },
    [focusMessage],
  );
  // Serves both the press and the back key of the dimmed view. It is memoized because DimmedView
  // registers its back key handler anew whenever this function changes. The message goes at once,
  // without waiting for the keyboard.
  const dropMessage = useCallback(() => {
    clearFocusedMessage();
    void dismissKeyboard();
  }, [clearFocusedMessage]);

  return (
    <SubScreen
      scrollDisabled
      skipPadding
      name={screenName}
      titleElement={titleElement}
      headingContent={headingContent}
      iconButton={{
        icon: Icons.MoreVerticalDots,
        accessibilityLabel: __('TOVAK-MOBILE_CHAT_MORE-OPTIONS_TITLE'),
        onPress: onMoreButtonPress,
      }}
      onHeaderLayout={measureHeader}
    >
      {error && <ErrorArea error={error} />}
      {!error && !showLoading && (
        <KeyboardAvoidingView
          behavior="padding"
          keyboardVerticalOffset={headerHeight + top}
          style={styles.fill}
        >
          <ChatList
            ref={list}
            rows={rowsToRender}
            header={listHeaderContent}
            footer={outgoingMessages}
            scroll={scroll}
            onLongPress={pickMessage}
            showSenders={showSenders}
          />
          {focusedMessage && (
            <DimmedView testID={TestIdContainers.chatFocusedMessageBg} onPress={dropMessage} />
          )}
          <ResponseArea
            mode={mode}
            cachedMessages={cachedMessages}
            focusedMessage={focusedMessage}
            unseenMessageCount={scroll.unseenMessageCount}
            scrollToBottom={scroll.scrollToBottom}
            inputRef={input}
            say={say}
            sendTypingEvent={sendTypingEvent}
            messageDraftKey={messageDraftKey}
            forceShowQmTrayBar={forceShowQmTrayBar}
          />
        </KeyboardAvoidingView>
      )}
      <FullScreenLoadingOverlay visible={showLoading} style={styles.clear} />
    </SubScreen>
  );
});

/**
 * The loading overlay gets a transparent background so that the screen's frame stays visible
 * behind it.
 */
const styles = StyleSheet.create({ fill: { flex: 1 }, clear: { backgroundColor: 'transparent' } });
