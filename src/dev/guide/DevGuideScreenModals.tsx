/*
 * Gives a button that opens a sample confirm modal; useConfirmModal is a hook and so runs during
 * render, while the function it returns is called only on press.
 */
import { Button } from '#/ui/controls/Button';
import { useConfirmModal } from '#/ui/modals/showConfirmModal';
import { Section } from './Section';

export function DevGuideScreenModals() {
  const showConfirmModal = useConfirmModal();
  return (
    <Section>
      <Button
        label="Show Confirm Modal"
        onPress={() =>
          showConfirmModal({
            title: 'Testing Modal Title',
            message: 'With an optional message',
            confirmButtonProps: { label: 'Confirm', onPress: () => console.log('Confirmed') },
          })
        }
      />
    </Section>
  );
}
