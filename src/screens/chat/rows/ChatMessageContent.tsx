import type { ComponentProps } from 'react';
import { ChatMessageContentGif } from '../gifs/ChatMessageContentGif';
import { useShownGif } from '../gifs/useShownGif';
import { ChatMessageContentText } from './ChatMessageContentText';

/** What a message says, as a picture or as text. */
export function ChatMessageContent(props: ComponentProps<typeof ChatMessageContentText>) {
  const gif = useShownGif(props.message);
  return gif ? <ChatMessageContentGif attachment={gif} /> : <ChatMessageContentText {...props} />;
}
