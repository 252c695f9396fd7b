import { useCallback } from 'react';
import { modalState } from '#/overlays/modalQueue';
import { useTolva, type Tolva } from '#/state';
import { ModalConfirm, type ModalConfirmProps } from './ModalConfirm';

export function showConfirmModal(tolva: Tolva, props: ModalConfirmProps): void {
  tolva.get(modalState).showModal(() => <ModalConfirm {...props} />);
}

export function useConfirmModal(): (props: ModalConfirmProps) => void {
  const tolva = useTolva();
  return useCallback((props) => showConfirmModal(tolva, props), [tolva]);
}
