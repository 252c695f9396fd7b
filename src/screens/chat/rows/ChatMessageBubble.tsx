/*
 * Draws the box around a message's content and leaves the content to its children. The message
 * type picks fill or outline, isQuoted picks the colour table, and isReceived picks the entry in
 * it as well as the corner that is squared. Padding depends on the shown picture: useShownGif
 * decides that here as it does in ChatMessageContent, so box and content agree.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { TestIdContainers } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import { useShownGif } from '../gifs/useShownGif';
import type { TovakMessage } from '../messages/TovakMessage';

interface ChatMessageBubbleProps {
  /**
   * Only these fields are needed, so OutgoingMessages can pass an object that is no full
   * TovakMessage.
   */
  message: Pick<TovakMessage, 'isReceived' | 'messageType' | 'gif'>;
  /** A message that another one quotes. */
  isQuoted?: boolean;
  children?: ReactNode;
}

/** Filled for free text, outlined for a quick message; the square corner points to the sender. */
export function ChatMessageBubble({ message, isQuoted = false, children }: ChatMessageBubbleProps) {
  const { coreColors } = useTheme().theme;
  const { isReceived, messageType } = message;
  const isGif = useShownGif(message) !== undefined;
  const color = (isQuoted ? quotedColors : colors)[
    messageType === MessageType.QUICK_MESSAGE ? 'outline' : 'fill'
  ];
  // A received quick message, for example, gets a border of width 1 in NeutralDark300 and no
  // background, while sent free text gets a ChatUserBackground fill and no border.
  const look: ViewStyle =
    messageType === MessageType.QUICK_MESSAGE
      ? { borderWidth: 1, borderColor: coreColors[isReceived ? color.received : color.sent] }
      : { backgroundColor: coreColors[isReceived ? color.received : color.sent] };
  // A picture outside a quote gets no padding and reaches the edges, where overflow hidden cuts it
  // to the rounded corners.
  return (
    <View
      testID={isQuoted ? TestIdContainers.chatInlineReplyBubble : TestIdContainers.chatMessageBubble}
      style={[
        styles.chatMessageBubble,
        isQuoted ? styles.quoted : !isGif && styles.spoken,
        isReceived ? styles.received : styles.sent,
        look,
      ]}
    >
      {children}
    </View>
  );
}

const outline = { received: CoreColor.NeutralDark300, sent: CoreColor.ChatUserBackground };
const colors = {
  fill: { received: CoreColor.SurfaceSecondary, sent: CoreColor.ChatUserBackground },
  outline,
};
/**
 * Quoting changes only the fills; both tables share one outline.
 */
const quotedColors = {
  fill: { received: CoreColor.NeutralDark500Alpha75, sent: CoreColor.ChatReplyUserBackground },
  outline,
};

const styles = StyleSheet.create({
  chatMessageBubble: {
    // In a browser, a line that can't be broken would make it wider than its place.
    maxWidth: '100%',
    borderRadius: CoreBorderRadius.Medium,
    boxShadow: '0px 1px 3px rgba(0, 0, 0, 0.25)',
    overflow: 'hidden',
  },
  spoken: { paddingVertical: DimensionSpace.Smaller, paddingHorizontal: DimensionSpace.Small },
  quoted: { paddingVertical: DimensionSpace.Smallest, paddingHorizontal: DimensionSpace.Smaller },
  // Left and right in every language.
  received: { borderBottomLeftRadius: 0 },
  sent: { borderBottomRightRadius: 0 },
});
