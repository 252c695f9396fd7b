/*
 * Shows a dialog with a title, a message, a confirm button and, unless it is a notice, a cancel
 * button. Its visibility starts as true and only ever turns false, by way of `hide`. `BaseModal`
 * answers that by sliding the card away and then taking its entry out of the queue, so asking
 * again needs a new entry.
 */
import { useState, type ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { __ } from '#/i18n/translate';
import { Button } from '../controls/Button';
import { ButtonVariant } from '../controls/buttonVocabulary';
import { Headline } from '../primitives/Headline';
import { VStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { TestIdButtons, TestIdContainers } from '../testIds';
import { CoreColor } from '../theme/colors';
import { DimensionSpace, TextSize } from '../theme/scales';
import { BaseModal } from './BaseModal';
import { ModalCard } from './ModalCard';

export interface ModalConfirmProps {
  title?: string;
  message?: string;
  /**
   * The intersection makes the label and the handler mandatory, whatever `Button` itself demands.
   */
  confirmButtonProps: ComponentProps<typeof Button> & { label: string; onPress: () => void };
  /** Only tells something: there is nothing to cancel. */
  isNotice?: boolean;
}

/** Asks for a yes before something that is hard to undo. */
export function ModalConfirm({ title, message, confirmButtonProps, isNotice }: ModalConfirmProps) {
  const [isVisible, setVisible] = useState(true);
  // Cancelling, a tap beside the card and the back key all come here directly, so none of them
  // runs the confirm action.
  const hide = () => setVisible(false);
  const confirm = () => {
    // The buttons still take presses while the dialog slides away.
    if (!isVisible) return;
    // The dialog is told to close before the action runs, and the action does not wait for the
    // slide to end.
    hide();
    confirmButtonProps.onPress();
  };

  // The title, or the message without one, is what the dialog is announced by. On the confirm
  // button the caller's props are spread first, so `confirm` replaces their `onPress` and the
  // guard cannot be bypassed.
  return (
    <BaseModal
      isVisible={isVisible}
      onClose={hide}
      label={title || message}
      testID={TestIdContainers.modalConfirm}
    >
      <ModalCard center style={styles.card}>
        {title ? (
          <Headline center size={TextSize.Size4}>
            {title}
          </Headline>
        ) : null}
        {message ? (
          <Text center size={TextSize.Size2} color={CoreColor.TextIconShade}>
            {message}
          </Text>
        ) : null}
        <VStack style={styles.buttons}>
          <Button {...confirmButtonProps} labelLines={2} testID={TestIdButtons.confirm} onPress={confirm} />
          {!isNotice && (
            <Button
              variant={ButtonVariant.Secondary}
              label={__('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_CANCEL')}
              testID={TestIdButtons.cancelRequestCTA}
              onPress={hide}
            />
          )}
        </VStack>
      </ModalCard>
    </BaseModal>
  );
}

/**
 * Caps the card's share of the window: a window 400 wide gives 320, while one 500 wide would give
 * 400 and is held at 344.
 */
const styles = StyleSheet.create({
  card: { maxWidth: 344 },
  buttons: { alignSelf: 'stretch', paddingTop: DimensionSpace.Large },
});
