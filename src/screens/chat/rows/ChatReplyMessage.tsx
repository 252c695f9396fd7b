/*
 * Previews the message being answered: its bubble, and below it an icon for the kind of message
 * and the time it was created. The direction sets the side, as in the chat itself. The bubble is
 * drawn without isQuoted, so it has the colours and padding of its row and not those of a quote.
 */
import { StyleSheet, View } from 'react-native';
import { Icons } from '#/base/icons';
import { dateLibrary } from '#/i18n/dateLibrary';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { TestIdContainers } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { getFormattedTime } from '../messages/messageDates';
import type { TovakMessage } from '../messages/TovakMessage';
import { ChatMessageBubble } from './ChatMessageBubble';
import { ChatMessageContent } from './ChatMessageContent';

/** The message that the user is about to answer. Touches go to what lies below. */
export function ChatReplyMessage({ message }: { message: TovakMessage }) {
  const { isReceived, messageType, messageCreatedMs } = message;
  // The line limit reaches only text: ChatMessageContent doesn't hand it on when it draws a
  // picture.
  return (
    <View
      testID={TestIdContainers.chatReply}
      style={[styles.preview, { alignItems: isReceived ? 'flex-start' : 'flex-end' }]}
    >
      <ChatMessageBubble message={message}>
        <ChatMessageContent message={message} numberOfLines={MOST_LINES} />
      </ChatMessageBubble>
      <HStack gap={DimensionSpace.Micro}>
        <Icon
          name={messageType === MessageType.QUICK_MESSAGE ? Icons.QM : Icons.Keyboard}
          size={IconSize.Medium}
          color={CoreColor.TextIconShade}
        />
        <Text size={TextSize.Size4} color={CoreColor.TextIconShade}>
          {getFormattedTime(dateLibrary(messageCreatedMs))}
        </Text>
      </HStack>
    </View>
  );
}

/** A long message would reach beyond the screen's top edge. */
const MOST_LINES = 8;

/**
 * With pointerEvents none neither the box nor its children catch touches, so nothing in the
 * preview can be pressed.
 */
const styles = StyleSheet.create({
  preview: { pointerEvents: 'none', gap: DimensionSpace.Smallest },
});
