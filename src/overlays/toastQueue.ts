import type { Icons } from '#/base/icons';
import { tolvaComputed, tolvaSingleton, tolvaState, type Tolva } from '#/state';

export enum ToastType {
  Feedback = 'feedback',
  Error = 'error',
  Success = 'success',
}

export interface ToastCta {
  /** Shown at the end of the toast, unless it is empty. */
  title: string;
  /** Runs when the toast is tapped. */
  action: () => void;
  telemetryOption?: string;
}

export interface ToastContent {
  title: string;
  message?: string;
  icon: Icons;
  cta?: ToastCta;
  /** Message id and destination of the toast's telemetry. */
  telemetryId?: string;
  type: ToastType;
  /** What it is about: news about the same takes its place, also while it shows. */
  topic?: string;
}

export interface ToastQueueEntry {
  content: ToastContent;
  /** One line, as wide as its text. */
  isSimple: boolean;
  id: number;
  timeoutMs: number;
}

/** Toasts in the order in which they were raised. The first one shows. */
export const toastQueueState = tolvaState<readonly ToastQueueEntry[]>({
  debugName: 'toastQueueState',
  default: [],
  equals: Object.is,
  userBound: true,
});

export const currentToastState = tolvaComputed<ToastQueueEntry | undefined>({
  debugName: 'currentToastState',
  get: ({ get }) => get(toastQueueState)[0],
  equals: Object.is,
});

/** An impatient finger meets the same error many times, and shall read of it as long as it lasts. */
const topicOf = ({ topic, type, title, message }: ToastContent): string | undefined =>
  topic ?? (type === ToastType.Error ? `${title}\n${message}` : undefined);

export class ToastManager {
  private autoId = 1;

  constructor(private readonly tolva: Tolva) {}

  showToast = (toast: Omit<ToastQueueEntry, 'id'>): void => {
    const entry = { ...toast, id: this.autoId++ };
    const topic = topicOf(toast.content);
    const isOutdated = ({ content }: ToastQueueEntry) => topic !== undefined && topicOf(content) === topic;
    this.tolva.set(toastQueueState, (queue) => [...queue.filter((queued) => !isOutdated(queued)), entry]);
  };

  closeToast = (id: number): void => {
    this.tolva.set(toastQueueState, (queue) => queue.filter((entry) => entry.id !== id));
  };

  closeAllToasts = (): void => this.tolva.reset(toastQueueState);
}

export const [toastState, useToast] = tolvaSingleton({
  debugName: 'toastState',
  create: (tolva) => new ToastManager(tolva),
});
