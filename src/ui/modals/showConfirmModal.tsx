/*
 * Queues a confirm dialog, either from code that holds a tolva or, through the hook, from a
 * component.
 */
import { useCallback } from 'react';
import { modalState } from '#/overlays/modalQueue';
import { useTolva, type Tolva } from '#/state';
import { ModalConfirm, type ModalConfirmProps } from './ModalConfirm';

export function showConfirmModal(tolva: Tolva, props: ModalConfirmProps): void {
  const question = `${props.title}\n${props.message}`;
  tolva.get(modalState).showModal(() => <ModalConfirm {...props} />, question);
}

export function useConfirmModal(): (props: ModalConfirmProps) => void {
  const tolva = useTolva();
  // Keeps its identity while the tolva does, so effects can depend on it.
  return useCallback((props) => showConfirmModal(tolva, props), [tolva]);
}
