import type { ReactElement } from 'react';
import { tolvaComputed, tolvaSingleton, tolvaState, type Tolva } from '#/state';

export interface ModalQueueEntry {
  component: () => ReactElement;
  id: number;
}

/** Dialogs in the order in which they were raised. The first one shows. */
export const modalQueueState = tolvaState<readonly ModalQueueEntry[]>({
  debugName: 'modalQueueState',
  default: [],
  equals: Object.is,
  userBound: true,
});

export const currentModalState = tolvaComputed<ModalQueueEntry | undefined>({
  debugName: 'currentModalState',
  get: ({ get }) => get(modalQueueState)[0],
  equals: Object.is,
});

export class ModalManager {
  private autoId = 1;

  constructor(private readonly tolva: Tolva) {}

  showModal = (component: () => ReactElement): void => {
    const entry = { component, id: this.autoId++ };
    this.tolva.set(modalQueueState, (queue) => [...queue, entry]);
  };

  closeModal = (id: number): void => {
    this.tolva.set(modalQueueState, (queue) => queue.filter((entry) => entry.id !== id));
  };

  closeAllModals = (): void => this.tolva.reset(modalQueueState);
}

export const [modalState, useModal] = tolvaSingleton({
  debugName: 'modalState',
  create: (tolva) => new ModalManager(tolva),
});
