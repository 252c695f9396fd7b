/*
 * Shows a confirm button above or beside a cancel button, as the parent lays them out, and leaves
 * both decisions to the caller.
 */
import { __ } from '#/i18n/translate';
import { TestIdButtons } from '../testIds';
import { Button } from './Button';
import { ButtonVariant } from './buttonVocabulary';

interface ConfirmOrCancelProps {
  /**
   * Blocks the confirm button alone, so cancelling stays possible while the confirmation runs.
   */
  isLoading: boolean;
  onConfirm: () => void;
  onCancel: () => void;
}

/** The two ways out of a question. */
export const ConfirmOrCancel = ({ isLoading, onConfirm, onCancel }: ConfirmOrCancelProps) => (
  <>
    <Button
      label={__('BUTTON_CONFIRM')}
      isLoading={isLoading}
      testID={TestIdButtons.confirm}
      onPress={onConfirm}
    />
    <Button
      variant={ButtonVariant.Secondary}
      label={__('BUTTON_CANCEL')}
      testID={TestIdButtons.cancelRequestCTA}
      onPress={onCancel}
    />
  </>
);
