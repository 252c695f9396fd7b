/*
 * Writes a message's text in the colour that suits its bubble and passes on the props from
 * useTextHugging.
 */
import { useTextHugging } from '#/platform/textHugging';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { TextSize } from '#/ui/theme/scales';
import { getMessageText } from '../messages/messageText';
import type { MessageContent, TovakMessage } from '../messages/TovakMessage';

interface ChatMessageContentTextProps {
  message: MessageContent & Pick<TovakMessage, 'isReceived'>;
  size?: TextSize;
  numberOfLines?: number;
}

export function ChatMessageContentText({
  message,
  size = TextSize.Size2,
  numberOfLines,
}: ChatMessageContentTextProps) {
  const text = getMessageText(message);
  // A sent quick message has only an outline, so it keeps the light text colour; anything else
  // that is sent stands on the user's own fill.
  const isOnOwnColor = !message.isReceived && message.messageType !== MessageType.QUICK_MESSAGE;
  // The key is passed by itself, apart from the spread; when it changes, React mounts a new Text.
  const { key, ...hugging } = useTextHugging(text);
  return (
    <Text
      key={key}
      {...hugging}
      size={size}
      color={isOnOwnColor ? CoreColor.TextIconOnPrimary : CoreColor.TextIconLight}
      numberOfLines={numberOfLines}
    >
      {text}
    </Text>
  );
}
