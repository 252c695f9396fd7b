/*
 * Provides the text field of a chat together with the buttons inside it. The field is bound to a
 * draft that is looked up by key, so the text outlives this component and differs from chat to
 * chat. Typing reports an event, and submitting trims the text and sends it. The button area
 * depends on whether the field has text: with text there is a send button, without it a button for
 * quick messages and, if the feature is on, one for GIFs.
 */
import { type Ref, useCallback } from 'react';
import { StyleSheet, type TextInput } from 'react-native';
import { Icons } from '#/base/icons';
import { LOG_DEV, LogStyles } from '#/base/logging';
import { FeatureId, useIsFeatureEnabled } from '#/device/featureToggles';
import { __ } from '#/i18n/translate';
import { leavesFocus } from '#/platform/focus';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { useTolva } from '#/state';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { InputField, type InputFieldArea } from '#/ui/controls/InputField';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack } from '#/ui/primitives/Stack';
import { TestIdButtons, TestIdInputs } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { getMessageDraft } from '../conversation/messageDrafts';
import type { Say } from '../conversation/useSay';
import { GifButton } from '../gifs/GifButton';
import { useShowQuickMessagesSheet } from '../quickMessages/useShowQuickMessagesSheet';

/**
 * Applies to the text as typed, so spaces that are trimmed before sending count too.
 */
const MAX_LENGTH = 1000;

interface ChatSendMessageInputProps {
  ref?: Ref<TextInput>;
  say: Say;
  sendTypingEvent: () => void;
  messageDraftKey: string;
}

/** Where the user writes free text. An unsent text stays with its chat. */
export function ChatSendMessageInput({
  ref,
  say,
  sendTypingEvent,
  messageDraftKey,
}: ChatSendMessageInputProps) {
  const draft = getMessageDraft(useTolva(), messageDraftKey);
  const isGifEnabled = useIsFeatureEnabled(FeatureId.Gif);
  const showQuickMessages = useShowQuickMessagesSheet();
  const changeText = useCallback(
    // Sending empties the field too.
    (text: string) => text && sendTypingEvent(),
    [sendTypingEvent],
  );
  const submit = useCallback(
    (text: string) => {
      // Text of nothing but spaces or line breaks becomes empty here and isn't sent, though the
      // send button does appear for it if the field counts it as a value.
      const message = text.trim();
      LOG_DEV('Chat message', message, LogStyles.state);
      if (message) say(message, MessageType.REGULAR_MESSAGE);
    },
    [say],
  );
  // The field calls this with its current state, so the buttons follow the text without a copy of
  // it in this component. Quick messages opened from here get no answered message, and thus no
  // preview above their sheet.
  const renderActions = useCallback(
    ({ hasValue, isMultiline, onSubmitAction }: InputFieldArea) => {
      // One button that changes its name: a second tap on "Send" is none on "Quick messages", yet the next "Send"
      // counts however soon it comes.
      return (
        <HStack {...leavesFocus} gap={DimensionSpace.Smallest} style={isMultiline && styles.atBottom}>
          {isGifEnabled && !hasValue && <GifButton say={say} />}
          <Button
            isRound
            {...(hasValue ? sendLook() : quickMessagesLook())}
            size={ButtonSize.Small}
            iconSize={IconSize.Large}
            onPress={hasValue ? onSubmitAction : () => showQuickMessages(say)}
          />
        </HStack>
      );
    },
    [isGifEnabled, say, showQuickMessages],
  );
  return (
    <InputField
      ref={ref}
      rounded
      autoGrow
      autoCorrect
      clearOnSubmit
      field={draft}
      maxLength={MAX_LENGTH}
      placeholder={__('TOVAK-MOBILE_CHAT_MESSAGE-INPUT_PLACEHOLDER')}
      testID={TestIdInputs.chat}
      onChangeText={changeText}
      onSubmit={submit}
      style={styles.field}
      customIconArea={renderActions}
    />
  );
}

/**
 * A function, like the one below, so that the label is translated when the button is drawn and not
 * when the module loads.
 */
const sendLook = () => ({
  variant: ButtonVariant.Fab,
  icon: Icons.Send,
  accessibilityLabel: __('TOVAK-MOBILE_NARRATION_CHAT_SEND-MESSAGE'),
});

/**
 * The test id belongs to this look alone, so a test finds the button by it only while the field is
 * empty.
 */
const quickMessagesLook = () => ({
  testID: TestIdButtons.qm,
  variant: ButtonVariant.Ghost,
  icon: Icons.QM,
  accessibilityLabel: __('TOVAK-MOBILE_NARRATION_CHAT_SHOW-QUICK-MESSAGES'),
});

/**
 * With several lines of text the buttons stay at the bottom, next to the last line, instead of in
 * the middle of a tall field.
 */
const styles = StyleSheet.create({
  field: { paddingHorizontal: DimensionSpace.Medium },
  atBottom: { alignSelf: 'flex-end', marginBottom: DimensionSpace.Smaller },
});
