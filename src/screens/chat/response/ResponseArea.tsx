/*
 * Assembles what is below the messages of a chat: a preview of the answered message or the button
 * for unseen ones, a prompt for an empty chat, the tray of replies and the text field. The mode
 * decides whether there is anything at all and whether free text is possible. The tray depends on
 * the last message, the focused one and the messages still on their way out. All parts that send
 * share one function, so each message takes the same path.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { observer } from 'mobx-react-lite';
import type { Ref } from 'react';
import { StyleSheet, type TextInput } from 'react-native';
import { __ } from '#/i18n/translate';
import { useIsKeyboardVisible } from '#/platform/useIsKeyboardVisible';
import { QuickMessageKey } from '#/rtm/stores/quickMessageVocabulary';
import { useTolvaGetItem } from '#/state';
import { useSetKeyboardAccessoryInset } from '#/ui/navigation/bottomInsets';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { outgoingMessagesState } from '../conversation/messageDrafts';
import type { Say } from '../conversation/useSay';
import type { TovakMessage } from '../messages/TovakMessage';
import { ChatReplyMessage } from '../rows/ChatReplyMessage';
import { ChatSendMessageInput } from './ChatSendMessageInput';
import { QmTrayBar } from './QmTrayBar';
import { getTrayKey } from './trayKey';
import { UnseenMessagesButton } from './UnseenMessagesButton';

/** What a chat lets the user say. */
export enum ChatMode {
  /**
   * Nothing is drawn, not even the button for unseen messages.
   */
  ReadOnly = 'readonly',
  /**
   * Quick messages without a text field.
   */
  QM = 'qm',
  Freeform = 'freeform',
}

export interface ResponseAreaProps {
  mode: ChatMode;
  /** Oldest first. */
  cachedMessages?: readonly TovakMessage[];
  /** The message that the next one answers. */
  focusedMessage?: TovakMessage;
  unseenMessageCount: number;
  scrollToBottom: () => void;
  inputRef: Ref<TextInput>;
  say: Say;
  sendTypingEvent: () => void;
  messageDraftKey: string;
  /** Offers quick messages also when there is nothing to answer, with a way to all of them. */
  forceShowQmTrayBar?: boolean;
}

/** The foot of a chat. */
export const ResponseArea = observer(function ResponseArea({
  mode,
  cachedMessages,
  focusedMessage,
  unseenMessageCount,
  scrollToBottom,
  inputRef,
  say,
  sendTypingEvent,
  messageDraftKey,
  forceShowQmTrayBar = false,
}: ResponseAreaProps) {
  const measureHeight = useSetKeyboardAccessoryInset();
  // Outgoing messages are stored under the same key as the draft, so this looks at the present
  // chat only.
  const isAnswering = useTolvaGetItem(outgoingMessagesState, messageDraftKey).length > 0;
  const isKeyboardVisible = useIsKeyboardVisible();
  // Must come after the hooks, as the mode may change between renders while their number may not.
  if (mode === ChatMode.ReadOnly) return null;

  // Who has just answered has spoken last, also before the answer is back from the server.
  const trayKey = isAnswering ? undefined : getTrayKey(cachedMessages?.at(-1), focusedMessage);
  // The height is measured on the whole area, so it changes as the tray, the prompt or the field
  // come and go. The preview doesn't count, as it lies outside the layout. If the tray is forced
  // without a message to answer, also while an answer is on its way, it offers the replies to a
  // greeting. The prompt gives way to the keyboard, to the first message and to one that is being
  // sent.
  return (
    <VStack onLayout={measureHeight} style={styles.area}>
      {focusedMessage ? (
        <LinearGradient pointerEvents="none" colors={shade} locations={[0, 0.3]} style={styles.preview}>
          <ChatReplyMessage message={focusedMessage} />
        </LinearGradient>
      ) : (
        <UnseenMessagesButton unseenMessageCount={unseenMessageCount} scrollToBottom={scrollToBottom} />
      )}
      {!cachedMessages?.length && !isAnswering && !isKeyboardVisible && (
        <Text center size={TextSize.Size2} color={CoreColor.TextIconShade} style={styles.prompt}>
          {__('TOVAK-MOBILE_CHAT_EMPTY_MESSAGE-PROMPT')}
        </Text>
      )}
      {(trayKey !== undefined || forceShowQmTrayBar) && (
        <QmTrayBar
          quickMessageKey={trayKey ?? QuickMessageKey.HEY_THERE}
          focusedMessage={focusedMessage}
          say={say}
          showOpenSheet={forceShowQmTrayBar}
        />
      )}
      {mode === ChatMode.Freeform && (
        <ChatSendMessageInput
          ref={inputRef}
          say={say}
          sendTypingEvent={sendTypingEvent}
          messageDraftKey={messageDraftKey}
        />
      )}
    </VStack>
  );
});

/** Covers the messages behind the preview, which the dimming leaves legible. */
const shade = ['rgba(0,0,0,0)', 'rgba(0,0,0,0.95)'] as const;

/**
 * The preview's bottom is at the top edge of the area, so it covers the end of the messages and
 * moves nothing. It takes no touches, so the messages beneath can still be scrolled.
 */
const styles = StyleSheet.create({
  area: { paddingBottom: DimensionSpace.Smaller },
  prompt: { paddingHorizontal: DimensionSpace.Medium },
  preview: {
    position: 'absolute',
    bottom: '100%',
    start: 0,
    end: 0,
    paddingVertical: DimensionSpace.Large,
    paddingHorizontal: DimensionSpace.Medium,
  },
});
