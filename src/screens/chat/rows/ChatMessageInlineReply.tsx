/*
 * Puts a line saying who replied to whom, and a one-line quote, above an answer. The component
 * looks up both players, and getSenderInfoText picks the wording from the direction and the names.
 * Two directions are in play: the answer's isReceived sets the side and the wording, while the
 * quoted message's own sets the colour and corner of its bubble.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { __, __todo } from '#/i18n/translate';
import { Pressable } from '#/ui/controls/Pressable';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import type { TovakMessage } from '../messages/TovakMessage';
import { ChatMessageBubble } from './ChatMessageBubble';
import { ChatMessageContentText } from './ChatMessageContentText';

interface ChatMessageInlineReplyProps {
  message: TovakMessage;
  /** The message that it answers. */
  replyMessage: TovakMessage;
  /** Says also whose message it answers. */
  showOriginalMessageSender: boolean;
  scrollToMessage: (messageId: string) => void;
}

/** The quote above an answer. A press leads to the quoted message. */
export const ChatMessageInlineReply = observer(function ChatMessageInlineReply({
  message,
  replyMessage,
  showOriginalMessageSender,
  scrollToMessage,
}: ChatMessageInlineReplyProps) {
  // Both lookups run whether or not the second name is shown, as hooks can't be called
  // conditionally. Until the data is there, the sender's name counts as an empty string and the
  // original sender's as undefined.
  const { data: sender } = usePlayerInfo(message.tovakPlayerId);
  const { data: originalSender } = usePlayerInfo(replyMessage.tovakPlayerId);
  // The quote uses ChatMessageContentText, not ChatMessageContent, so a quoted picture is
  // represented by text.
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => scrollToMessage(replyMessage.id)}
      style={[styles.quote, { alignItems: message.isReceived ? 'flex-start' : 'flex-end' }]}
    >
      <HStack gap={DimensionSpace.Smallest}>
        <Icon name={Icons.Reply} size={IconSize.Smaller} color={CoreColor.TextIconShade} />
        <Text size={TextSize.Size4} color={CoreColor.TextIconShade} numberOfLines={1}>
          {getSenderInfoText(
            message.isReceived,
            sender?.displayName ?? '',
            showOriginalMessageSender ? originalSender?.displayName : undefined,
          )}
        </Text>
      </HStack>
      <ChatMessageBubble isQuoted message={replyMessage}>
        <ChatMessageContentText message={replyMessage} size={TextSize.Size4} numberOfLines={1} />
      </ChatMessageBubble>
    </Pressable>
  );
});

/**
 * For a received answer from Ann to Ben the wording is "Ann replied to Ben", for one of the user's
 * own "You replied to Ben". Without originalSender, or with an empty one, it falls through to the
 * wording that is given at most the sender.
 */
export function getSenderInfoText(isReceived: boolean, sender: string, originalSender?: string): string {
  if (originalSender) {
    return isReceived
      ? __todo('%sender% replied to %originalSender%', {
          '%sender%': sender,
          '%originalSender%': originalSender,
        })
      : __todo('You replied to %originalSender%', { '%originalSender%': originalSender });
  }
  return isReceived
    ? __('TOVAK-MOBILE_CHAT_MESSAGE-REPLY-OTHER_CONTEXT', { '%playerID%': sender })
    : __('TOVAK-MOBILE_CHAT_MESSAGE-REPLY_CONTEXT');
}

const styles = StyleSheet.create({
  quote: { gap: DimensionSpace.Micro, maxWidth: 200, marginBottom: DimensionSpace.Smaller },
});
