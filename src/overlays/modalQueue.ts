import type { ReactElement } from 'react';
import { tolvaComputed, tolvaSingleton, tolvaState, type Tolva } from '#/state';

export interface ModalQueueEntry {
  component: () => ReactElement;
  id: number;
  /** What it asks. A slow phone takes a second tap before it draws what the first one has raised. */
  question?: string;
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

  /** A question that waits for its answer isn't asked again. */
  showModal = (component: () => ReactElement, question?: string): void => {
    const entry = { component, id: this.autoId++, question };
    const isAsked = (queue: readonly ModalQueueEntry[]) =>
      question !== undefined && queue.some((waiting) => waiting.question === question);
    this.tolva.set(modalQueueState, (queue) => (isAsked(queue) ? queue : [...queue, entry]));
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
