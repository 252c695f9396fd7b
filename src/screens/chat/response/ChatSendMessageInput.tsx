import { observer } from 'mobx-react-lite';
import type { Ref } from 'react';
import { StyleSheet, type TextInput } from 'react-native';
import { Icons } from '#/base/icons';
import { LOG_DEV, LogStyles } from '#/base/logging';
import { __ } from '#/i18n/translate';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { InputField } from '#/ui/controls/InputField';
import { IconSize } from '#/ui/icons/IconSize';
import { TestIdInputs } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { useDraftValue } from '../conversation/messageDrafts';
import type { Say } from '../conversation/useSay';
import { useShowQuickMessagesSheet } from '../quickMessages/useShowQuickMessagesSheet';

const MAX_LENGTH = 1000;

interface ChatSendMessageInputProps {
  ref?: Ref<TextInput>;
  say: Say;
  sendTypingEvent: () => void;
  messageDraftKey: string;
}

/** Where the user writes free text. An unsent text stays with its chat. */
export const ChatSendMessageInput = observer(function ChatSendMessageInput({
  ref,
  say,
  sendTypingEvent,
  messageDraftKey,
}: ChatSendMessageInputProps) {
  const [draft, setDraft] = useDraftValue(messageDraftKey);
  const showQuickMessages = useShowQuickMessagesSheet();
  const changeText = (text: string) => {
    setDraft(text);
    if (text) sendTypingEvent();
  };
  const submit = (text: string) => {
    const message = text.trim();
    LOG_DEV('Chat message', message, LogStyles.state);
    if (message) say(message, MessageType.REGULAR_MESSAGE);
  };
  return (
    <InputField
      ref={ref}
      rounded
      autoGrow
      autoCorrect
      clearOnSubmit
      value={draft}
      maxLength={MAX_LENGTH}
      placeholder={__('TOVAK-MOBILE_CHAT_MESSAGE-INPUT_PLACEHOLDER')}
      testID={TestIdInputs.chat}
      onChangeText={changeText}
      onSubmit={submit}
      style={styles.field}
      customIconArea={({ hasValue, isMultiline, onSubmitAction }) =>
        hasValue ? (
          <Button
            isRound
            variant={ButtonVariant.Fab}
            size={ButtonSize.Small}
            icon={Icons.Send}
            iconSize={IconSize.Large}
            accessibilityLabel={__('TOVAK-MOBILE_NARRATION_CHAT_SEND-MESSAGE')}
            onPress={onSubmitAction}
            style={isMultiline && styles.atBottom}
          />
        ) : (
          <Button
            isRound
            variant={ButtonVariant.Ghost}
            size={ButtonSize.Small}
            icon={Icons.QM}
            iconSize={IconSize.Large}
            accessibilityLabel={__('TOVAK-MOBILE_NARRATION_CHAT_SHOW-QUICK-MESSAGES')}
            onPress={() => showQuickMessages(say)}
          />
        )
      }
    />
  );
});

const styles = StyleSheet.create({
  field: { paddingHorizontal: DimensionSpace.Medium },
  atBottom: { alignSelf: 'flex-end', marginBottom: DimensionSpace.Smaller },
});
