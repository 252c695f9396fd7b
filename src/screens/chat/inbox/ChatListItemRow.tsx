/*
 * Draws one row of a chat list: a preview of the latest message, its age and the number of unread
 * messages. Avatar, title and press handler come from the caller, so the row itself needs only a
 * BaseConversation. As an observer it redraws when the typing state, the latest message or the
 * unread count of its conversation changes, without the list having to.
 */
import { observer } from 'mobx-react-lite';
import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import { useUserId } from '#/data/user/userState';
import { useTovakFromNow } from '#/i18n/fromNow';
import { __ } from '#/i18n/translate';
import type { BaseConversation } from '#/rtm/conversations/BaseConversation';
import { Badge } from '#/ui/badges/Badge';
import { Pressable } from '#/ui/controls/Pressable';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { TestIdContainers } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import { getMessageText } from '../messages/messageText';
import { toTovakMessage } from '../messages/TovakMessage';

interface ChatListItemRowProps {
  conversation: BaseConversation;
  avatar?: ReactElement;
  title: ReactElement;
  /**
   * Without it the row is disabled.
   */
  onPress?: () => void;
  testID?: string;
}

/** One conversation, with the last that was said in it. */
export const ChatListItemRow = observer(function ChatListItemRow({
  conversation,
  avatar,
  title,
  onPress,
  testID,
}: ChatListItemRowProps) {
  const { coreColors } = useTheme().theme;
  const { data: userId } = useUserId();
  const { latestMessage, unreadMessages, someoneIsTyping } = conversation;
  const message = toTovakMessage(conversation, latestMessage);
  const isUnread = unreadMessages > 0;
  // The prefix for the user's own message is dropped while someone types, since the preview then
  // isn't the message. Checking message also matters when there is none and the user id isn't
  // loaded: both sides of the comparison would be undefined and count as equal.
  const isOwn = !someoneIsTyping && message && latestMessage?.fromPlayerId === userId;
  const preview = getPreview();

  // Typing goes before the message, and the message before the text for an empty conversation. If
  // the message gives an empty text, the line of the preview is left out altogether.
  function getPreview(): string {
    if (someoneIsTyping) return __('TOVAK-MOBILE_CHAT_MESSAGE-TYPING_HINT');
    return message ? getMessageText(message) : __('TOVAK-MOBILE_FRIEND-REQUESTS_EMPTYSTATE_MESSAGES_TITLE');
  }

  return (
    <Pressable
      activeOpacity={0.6}
      accessibilityRole="button"
      testID={testID}
      disabled={!onPress}
      onPress={onPress}
      style={[styles.row, isUnread && { backgroundColor: coreColors[CoreColor.UnreadBackgroundColor] }]}
    >
      {avatar}
      <VStack gap={DimensionSpace.None} style={styles.lines}>
        {title}
        {preview ? (
          // Two texts: a message may run the other way than the language of the app.
          <HStack gap={DimensionSpace.Smallest}>
            {isOwn && (
              <Text size={TextSize.Size3} color={CoreColor.TextIconShade} style={styles.whole}>
                {__('TOVAK-MOBILE_CHAT_MESSAGE-YOUR_LAST_MESSAGE')}
              </Text>
            )}
            <Text
              size={TextSize.Size3}
              color={CoreColor.TextIconShade}
              italic={someoneIsTyping}
              numberOfLines={1}
            >
              {preview}
            </Text>
          </HStack>
        ) : null}
      </VStack>
      <VStack gap={DimensionSpace.Smallest} style={styles.end}>
        {message && <Age time={message.messageCreatedMs} />}
        {isUnread && (
          <Badge
            count={unreadMessages}
            textColor={CoreColor.TextIconOnPrimary}
            testID={TestIdContainers.chatBadge}
            style={{ backgroundColor: coreColors[CoreColor.Primary] }}
          />
        )}
      </VStack>
    </Pressable>
  );
});

/**
 * A component of its own because its hook needs a time. The row can be without a message, and a
 * hook can't be called conditionally there.
 */
const Age = ({ time }: { time: number }) => (
  <Text size={TextSize.Size4} color={CoreColor.TextIconShade} numberOfLines={2}>
    {useTovakFromNow(time)}
  </Text>
);

/**
 * The lines take all the width that the avatar and the end column leave. The prefix doesn't
 * shrink, so it stays readable beside a long preview, and the end column stops at 30% so that a
 * long age wraps instead of squeezing the text.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: DimensionSpace.Small,
    paddingHorizontal: DimensionSpace.Medium,
    paddingVertical: DimensionSpace.Smaller,
  },
  lines: { flex: 1 },
  whole: { flexShrink: 0 },
  end: { alignItems: 'flex-end', maxWidth: '30%' },
});
