/*
 * Raises the three kinds of toast. Each function fills in the kind's defaults, picks layout and
 * time, and hands the result to the store's toast manager, which queues it. The hooks at the end
 * bind these functions to the current store, so that components call them with the content alone.
 */
import { useCallback } from 'react';
import { Icons } from '#/base/icons';
import { __ } from '#/i18n/translate';
import { useTolva, type Tolva } from '#/state';
import { toastState, ToastType, type ToastContent } from './toastQueue';

const TOAST_MS = 3000;
const TOAST_WITH_ACTION_MS = 4000;

/**
 * The named fields become optional, as the functions below supply them; the rest stay as they are.
 */
type ContentWithDefaults<Defaults extends keyof ToastContent> = Omit<ToastContent, Defaults> &
  Partial<Pick<ToastContent, Defaults>>;
export type ErrorToastContent = ContentWithDefaults<'icon' | 'type'>;
export type FeedbackToastContent = ContentWithDefaults<'type'>;
export type SuccessToastContent = ContentWithDefaults<'icon' | 'type'>;

/** Without content, tells in general words that something went wrong. */
export function showErrorToast(
  tolva: Tolva,
  content: ErrorToastContent = {
    title: __('TOVAK-MOBILE_PAGE-ERROR_TITLE_GENERIC'),
    message: __('TOVAK-MOBILE_PAGE-ERROR_DESC_GENERIC'),
  },
): void {
  // Content is spread last, so a caller's own icon wins over the warning sign. Even an error with
  // just a title isn't simple.
  tolva.get(toastState).showToast({
    content: { icon: Icons.Warning, type: ToastType.Error, ...content },
    isSimple: false,
    timeoutMs: TOAST_MS,
  });
}

/** Tells what an action of the user has done. */
export function showFeedbackToast(tolva: Tolva, content: FeedbackToastContent): void {
  showShortToast(tolva, { type: ToastType.Feedback, ...content });
}

export function showSuccessToast(tolva: Tolva, content: SuccessToastContent): void {
  showShortToast(tolva, { icon: Icons.CheckCircle, type: ToastType.Success, ...content });
}

function showShortToast(tolva: Tolva, content: ToastContent): void {
  // A title alone is simple and lasts 3000 ms; a title with a cta isn't, and lasts 4000 ms.
  tolva.get(toastState).showToast({
    content,
    isSimple: !content.cta && !content.message,
    timeoutMs: content.cta ? TOAST_WITH_ACTION_MS : TOAST_MS,
  });
}

/**
 * The returned function stays the same while the store does, so effects can depend on it.
 */
function useBoundToStore<Args extends unknown[]>(show: (tolva: Tolva, ...args: Args) => void) {
  const tolva = useTolva();
  return useCallback((...args: Args) => show(tolva, ...args), [show, tolva]);
}

export const useErrorToast = () => useBoundToStore(showErrorToast);
export const useFeedbackToast = () => useBoundToStore(showFeedbackToast);
export const useSuccessToast = () => useBoundToStore(showSuccessToast);
