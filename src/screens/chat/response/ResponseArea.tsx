import { observer } from 'mobx-react-lite';
import type { Ref } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';
import { __ } from '#/i18n/translate';
import { useIsKeyboardVisible } from '#/platform/useIsKeyboardVisible';
import { MessageType } from '#/proto/rtm/v1/rtm';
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
import { UnseenMessagesButton } from './UnseenMessagesButton';

/** What a chat lets the user say. */
export enum ChatMode {
  ReadOnly = 'readonly',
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
  const isAnswering = useTolvaGetItem(outgoingMessagesState, messageDraftKey).length > 0;
  const isKeyboardVisible = useIsKeyboardVisible();
  if (mode === ChatMode.ReadOnly) return null;

  // Who has just answered has spoken last, also before the answer is back from the server.
  const trayKey = isAnswering ? undefined : getTrayKey(cachedMessages?.at(-1), focusedMessage);
  return (
    <VStack onLayout={measureHeight} style={styles.area}>
      {focusedMessage ? (
        <View style={styles.preview}>
          <ChatReplyMessage message={focusedMessage} />
        </View>
      ) : (
        <UnseenMessagesButton unseenMessageCount={unseenMessageCount} scrollToBottom={scrollToBottom} />
      )}
      {!cachedMessages?.length && !isKeyboardVisible && (
        <Text center size={TextSize.Size2} color={CoreColor.TextIconShade}>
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

/** After so long, a conversation starts anew. */
const REPLY_AGE_LIMIT_MS = 18 * 60 * 60_000;

/** The quick message to which replies are proposed. */
export function getTrayKey(newest?: TovakMessage, focused?: TovakMessage): QuickMessageKey | undefined {
  const getKey = ({ messageType, quickMessageKey }: TovakMessage) =>
    messageType === MessageType.QUICK_MESSAGE ? quickMessageKey : undefined;
  if (focused) return getKey(focused);
  if (!newest || Date.now() - newest.messageCreatedMs > REPLY_AGE_LIMIT_MS) return QuickMessageKey.HEY_THERE;
  return newest.isReceived ? getKey(newest) : undefined;
}

const styles = StyleSheet.create({
  area: { paddingBottom: DimensionSpace.Smaller },
  preview: {
    position: 'absolute',
    bottom: '100%',
    start: 0,
    end: 0,
    marginBottom: DimensionSpace.Large,
    paddingHorizontal: DimensionSpace.Medium,
  },
});
