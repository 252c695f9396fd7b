/*
 * Renders the queue's current dialog, hands its id down through context and mounts afresh for each
 * new id, so no dialog inherits another's state.
 */
import { observer } from 'mobx-react-lite';
import { currentModalState } from '#/overlays/modalQueue';
import { useTolvaGet } from '#/state';
import { ModalEntryContext } from './BaseModal';

/** Draws the oldest dialog that is not answered yet. */
export const ModalOverlay = observer(function ModalOverlay() {
  const modal = useTolvaGet(currentModalState);
  if (!modal) return null;
  return (
    <ModalEntryContext key={modal.id} value={modal.id}>
      {modal.component()}
    </ModalEntryContext>
  );
});
