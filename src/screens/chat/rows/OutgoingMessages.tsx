/*
 * Shows messages that are still on their way as faint bubbles on the user's own side.
 * OutgoingMessages reads the list kept under one draftKey, and each entry sets a timer to show
 * itself once 700 ms have passed since saidAt. Entries leave the screen when the state drops them.
 */
import { observer } from 'mobx-react-lite';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isQuickMessageKey, QuickMessageKey } from '#/rtm/stores/quickMessageVocabulary';
import { useTolvaGetItem } from '#/state';
import { FadeIn } from '#/ui/primitives/FadeIn';
import { DimensionSpace } from '#/ui/theme/scales';
import { type OutgoingMessage as Message, outgoingMessagesState } from '../conversation/messageDrafts';
import { ChatMessageBubble } from './ChatMessageBubble';
import { ChatMessageContent } from './ChatMessageContent';

/** A message that is back from the server within this time needs no stand-in. */
const SLOW_MS = 700;

/** Shows, faintly, what takes long to be sent: without a connection it waits for the next one. */
export const OutgoingMessages = observer(function OutgoingMessages({ draftKey }: { draftKey: string }) {
  return useTolvaGetItem(outgoingMessagesState, draftKey).map((message, index) => (
    <OutgoingMessage key={index} {...message} />
  ));
});

function OutgoingMessage({ text, messageType, gif, saidAt }: Message) {
  // Measured from saidAt, not from mounting: an entry mounted 200 ms after it was said waits 500
  // ms more, and one mounted after 900 ms shows at once.
  const [isSlow, setIsSlow] = useState(() => Date.now() - saidAt >= SLOW_MS);
  useEffect(() => {
    const timer = setTimeout(() => setIsSlow(true), saidAt + SLOW_MS - Date.now());
    return () => clearTimeout(timer);
  }, [saidAt]);
  if (!isSlow) return null;
  // Text that is a quick message key becomes quickMessageKey; other text counts as FREEFORM.
  // freeFormMessage carries the text in both cases.
  const message = {
    isReceived: false,
    messageType,
    quickMessageKey: isQuickMessageKey(text) ? text : QuickMessageKey.FREEFORM,
    freeFormMessage: text,
    gif,
  };
  return (
    <FadeIn style={styles.row}>
      <View style={styles.faint}>
        <ChatMessageBubble message={message}>
          <ChatMessageContent message={message} />
        </ChatMessageBubble>
      </View>
    </FadeIn>
  );
}

const styles = StyleSheet.create({
  row: {
    alignItems: 'flex-end',
    marginTop: DimensionSpace.Smaller,
    marginBottom: DimensionSpace.Smallest,
    marginStart: DimensionSpace.Max,
  },
  faint: { maxWidth: '100%', opacity: 0.5 },
});
