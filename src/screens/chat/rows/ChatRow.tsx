/*
 * Turns one conversation row into either a message or a time divider. For a message it chooses the
 * side, the entrance, the avatar, the quote or sender's name, and the content, and lays the
 * highlight over the bubble. The flags addDivider, showAvatar and showAnimation arrive ready in
 * the row, so nothing here looks at neighbouring rows. Presses go up: a long press hands the
 * message to onLongPress, a press on a quote hands the quoted id to scrollToMessage.
 */
import { memo, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { Avatar, AvatarSize } from '#/players/identity/Avatar';
import { Animation, Animations } from '#/ui/animations/Animation';
import { ScaleOnLongPress } from '#/ui/controls/ScaleOnLongPress';
import { textLineHeights } from '#/ui/primitives/Text';
import { CoreAnimationDuration, DimensionSpace } from '#/ui/theme/scales';
import {
  type ConversationRow,
  isMessageRow,
  isRecent,
  type MessageRow,
} from '../conversation/conversationRows';
import type { TovakMessage } from '../messages/TovakMessage';
import { ChatMessageBubble } from './ChatMessageBubble';
import { ChatMessageContent } from './ChatMessageContent';
import { ChatMessageHighlight } from './ChatMessageHighlight';
import { ChatMessageInlineReply } from './ChatMessageInlineReply';
import { ChatMessageSenderInfo } from './ChatMessageSenderInfo';
import { ChatTimeDivider } from './ChatTimeDivider';
import type { MessageHighlight } from './MessageHighlight';

/**
 * ChatRow's memo compares these by identity, so a callback made anew on each render of the list
 * would redraw the rows each time.
 */
interface MessageActions {
  highlight: MessageHighlight;
  onLongPress: (message: TovakMessage) => void;
  scrollToMessage: (messageId: string) => void;
  /** Says who speaks, where more than one other player may. */
  showSenders?: boolean;
}

/** One row of a chat. It redraws only when the row or what the list gives it is another one. */
export const ChatRow = memo(function ChatRow({ row, ...actions }: MessageActions & { row: ConversationRow }) {
  return isMessageRow(row) ? (
    <ChatMessage {...row} {...actions} />
  ) : (
    <ChatTimeDivider timeMs={row.timeMs} showAnimation={row.showAnimation} />
  );
});

const SHIFT = 30;

/** A message that has just been sent rises out of the input; one that begins a run also comes in from the side. */
function getEnteringAnimation(message: TovakMessage, showAnimation: boolean): ViewStyle | undefined {
  if (!isRecent(message)) return undefined;
  // With showAnimation the message starts transparent, 30 points to the left of its place and 30
  // below; without it, opaque and only 30 below. No end is given, so the animation ends at the
  // row's own style.
  const from = {
    opacity: showAnimation ? 0 : 1,
    transform: [{ translateX: showAnimation ? -SHIFT : 0 }, { translateY: SHIFT }],
  };
  // A layout animation would take the row, in a browser, out of the list's measurements.
  return { animationName: { from }, animationDuration: CoreAnimationDuration.Rapid } as ViewStyle;
}

function ChatMessage({
  message,
  addDivider,
  showAvatar,
  showAnimation,
  highlight,
  onLongPress,
  scrollToMessage,
  showSenders = false,
}: Omit<MessageRow, 'key'> & MessageActions) {
  const { isReceived, inReplyToMessage } = message;
  // A set customMessageType means the typing animation in place of the content, and no long press.
  const isTyping = message.customMessageType !== undefined;
  // Worked out once, at mounting: if a later render found the message no longer recent, Row would
  // change from Animated.View to View, and React would mount the whole row anew.
  const [entering] = useState(() => getEnteringAnimation(message, showAnimation));
  const Row = entering ? Animated.View : View;
  // The avatar column stays for each received message, empty or not, so that the bubbles of a run
  // line up. The sender's name is left out above a quote, whose own line already names the sender.
  return (
    <Row
      style={[styles.row, isReceived ? styles.received : styles.sent, addDivider && styles.newRun, entering]}
    >
      {isReceived && (
        <View style={styles.avatarColumn}>
          {showAvatar && <Avatar tovakPlayerId={message.tovakPlayerId} size={AvatarSize.Tiny} />}
        </View>
      )}
      <View style={[styles.column, { alignItems: isReceived ? 'flex-start' : 'flex-end' }]}>
        {inReplyToMessage && (
          <ChatMessageInlineReply
            message={message}
            replyMessage={inReplyToMessage}
            showOriginalMessageSender={showSenders}
            scrollToMessage={scrollToMessage}
          />
        )}
        {showSenders && isReceived && addDivider && !inReplyToMessage && (
          <ChatMessageSenderInfo message={message} />
        )}
        <ScaleOnLongPress onLongPress={() => !isTyping && onLongPress(message)} style={styles.bubble}>
          <ChatMessageBubble message={message}>
            {isTyping ? (
              <Animation name={Animations.Typing} style={styles.typing} />
            ) : (
              <ChatMessageContent message={message} />
            )}
            <ChatMessageHighlight highlight={highlight} messageId={message.id} />
          </ChatMessageBubble>
        </ScaleOnLongPress>
      </View>
    </Row>
  );
}

/**
 * The typing animation is as high as one line of Size2 text, the default of
 * ChatMessageContentText. flexShrink lets the column give way to the row's width, so long text
 * wraps.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: DimensionSpace.Smaller, marginBottom: DimensionSpace.Smallest },
  received: { marginEnd: DimensionSpace.Macro },
  sent: { justifyContent: 'flex-end', marginStart: DimensionSpace.Macro + DimensionSpace.Large },
  newRun: { marginTop: DimensionSpace.Smaller },
  avatarColumn: { width: AvatarSize.Tiny, justifyContent: 'flex-end' },
  column: { flexShrink: 1 },
  bubble: { maxWidth: '100%' },
  typing: { width: 30, height: textLineHeights.Size2 },
});
