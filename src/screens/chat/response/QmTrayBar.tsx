/*
 * Shows a row of quick messages that answer a given one, and sends the pressed one at once. The
 * replies come from the quick message store by the key of the message to answer. On request the
 * row ends with a button that opens the sheet of all quick messages, which gets the same way to
 * send and the focused message for its preview.
 */
import { useMemo } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { __ } from '#/i18n/translate';
import { leavesFocus } from '#/platform/focus';
import { followsWheel } from '#/platform/wheel';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { useQuickMessages } from '#/rtm/stores/QuickMessages';
import { isQuickMessageKey, type QuickMessageKey } from '#/rtm/stores/quickMessageVocabulary';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { TestIdContainers } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import type { Say } from '../conversation/useSay';
import type { TovakMessage } from '../messages/TovakMessage';
import { QuickMessageChip } from '../quickMessages/QuickMessageChip';
import { useShowQuickMessagesSheet } from '../quickMessages/useShowQuickMessagesSheet';

interface QmTrayBarProps {
  /** The message to which replies are offered. */
  quickMessageKey: QuickMessageKey;
  /**
   * Used only for the preview above the sheet. Which replies are offered depends on the key alone.
   */
  focusedMessage?: TovakMessage;
  say: Say;
  /** Ends with the way to all quick messages. */
  showOpenSheet: boolean;
}

/** Replies of one tap. */
export function QmTrayBar({ quickMessageKey, focusedMessage, say, showOpenSheet }: QmTrayBarProps) {
  const quickMessages = useQuickMessages();
  const showQuickMessages = useShowQuickMessagesSheet();
  // The filter keeps only replies that are known keys, as the chips can translate and send no
  // others. It may leave none, in which case the row holds at most the button at its end.
  const replies = useMemo(
    () => quickMessages.get({ quickMessageKey }).replies.filter(isQuickMessageKey),
    [quickMessages, quickMessageKey],
  );
  // Taps reach the chips even while the keyboard is open, and don't close it. Otherwise the first
  // tap would only dismiss the keyboard, and a reply would take two.
  return (
    <ScrollView
      {...leavesFocus}
      {...followsWheel}
      horizontal
      testID={TestIdContainers.chatQmTray}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="always"
      style={styles.tray}
      contentContainerStyle={styles.row}
    >
      {replies.map((key) => (
        <QuickMessageChip
          key={key}
          quickMessageKey={key}
          onPress={() => say(key, MessageType.QUICK_MESSAGE)}
        />
      ))}
      {showOpenSheet && (
        <Button
          variant={ButtonVariant.Secondary}
          size={ButtonSize.Medium}
          icon={Icons.QM}
          accessibilityLabel={__('TOVAK-MOBILE_NARRATION_CHAT_SHOW-QUICK-MESSAGES')}
          onPress={() => showQuickMessages(say, focusedMessage)}
        />
      )}
    </ScrollView>
  );
}

/**
 * A scroll view grows by default, so the tray is held to the height of its chips. The row inside
 * does grow, which centers a few chips across the width and lets many of them scroll.
 */
const styles = StyleSheet.create({
  tray: { flexGrow: 0 },
  row: {
    flexGrow: 1,
    justifyContent: 'center',
    gap: DimensionSpace.Smaller,
    paddingHorizontal: DimensionSpace.Medium,
  },
});
