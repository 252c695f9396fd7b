/*
 * Asks whether notifications may be sent and keeps the answer in localStorage, where a later check
 * reads it. The question is a modal dialog in an overlay, and each way out of it stores an answer
 * and resolves the promise. Opening the system settings shows the same question again, with the
 * page reported as hidden meanwhile.
 */
import type { PushPermission } from '#/platform/pushPermission';
import { element, inAnotherApp, showOverlay } from './overlay';

const STORAGE_KEY = 'standin.pushPermission';

const STYLES = `
  * { box-sizing: border-box; margin: 0; }
  dialog {
    width: min(320px, 100vw - 48px); margin: auto; padding: 28px 20px 12px; border: 0; border-radius: 28px;
    background: #1f2a40; color: #f2f5fb; font: 400 18px/26px Figtree-Regular, system-ui, sans-serif; text-align: center;
    box-shadow: 0 24px 80px #000c; animation: grow 200ms cubic-bezier(.2, .9, .3, 1);
  }
  dialog::backdrop { background: #070b13b3; }
  svg { display: block; margin: 0 auto 12px; color: #9db8ff; }
  p { margin-bottom: 20px; }
  button {
    display: block; width: 100%; min-height: 52px; margin-bottom: 4px; border: 0; border-radius: 18px;
    background: #ffffff14; color: #c9d7ff; font: 600 15px/20px Figtree-SemiBold, system-ui, sans-serif; cursor: pointer;
  }
  button:first-of-type { border-end-start-radius: 6px; border-end-end-radius: 6px; }
  button:last-of-type { border-start-start-radius: 6px; border-start-end-radius: 6px; }
  button:hover, button:focus-visible { background: #ffffff29; outline: none; }
  @keyframes grow { from { transform: scale(.94); opacity: 0; } }
  @media (prefers-reduced-motion: reduce) { dialog { animation: none; } }
`;

/**
 * Set as the dialog's innerHTML. element assigns properties before it appends children, so the
 * bell comes above the question and isn't overwritten by it.
 */
const BELL = `<svg width="28" height="28" viewBox="0 0 24 24" fill="none" stroke="currentColor" stroke-width="2"
  stroke-linecap="round" stroke-linejoin="round"><path d="M6 9a6 6 0 0 1 12 0c0 6 2.5 7 2.5 7h-17S6 15 6 9M10 20a2.2 2.2 0 0 0 4 0"/></svg>`;

/** The question and its answers, in the language of the phone. */
const texts: Readonly<Record<string, readonly [question: string, allow: string, deny: string]>> = {
  en: ['Allow Kinnet to send you notifications?', 'Allow', 'Don’t allow'],
  de: ['Darf Kinnet dir Benachrichtigungen senden?', 'Zulassen', 'Nicht zulassen'],
  ar: ['هل تريد السماح لتطبيق Kinnet بإرسال إشعارات إليك؟', 'السماح', 'عدم السماح'],
};

/**
 * A device that was never asked has nothing stored and counts as denied.
 */
export const checkPushPermission = (): Promise<PushPermission> =>
  Promise.resolve(localStorage.getItem(STORAGE_KEY) === 'granted' ? 'granted' : 'denied');

/** The phone's own question. Turning away from it is a no. */
export function requestPushPermission(): Promise<PushPermission> {
  return new Promise((resolve) => {
    // Returns a handler, so one function serves both buttons and the cancel event. The answer is
    // stored before the promise resolves, so whoever waited for it can check at once and read the
    // new value.
    const finish = (answer: PushPermission) => () => {
      remove();
      localStorage.setItem(STORAGE_KEY, answer);
      resolve(answer);
    };
    // The region is cut off: "de-AT" becomes "de". A language without texts, such as "fr", gets
    // the English ones.
    const language = navigator.language.slice(0, 2);
    const [question, allow, deny] = texts[language] ?? texts.en!;
    const dialog = element('dialog', { testId: 'push-permission', ariaLabel: question, innerHTML: BELL }, [
      element('p', {}, [question]),
      element('button', { testId: 'push-allow', onclick: finish('granted') }, [allow]),
      element('button', { testId: 'push-deny', onclick: finish('denied') }, [deny]),
    ]);
    const remove = showOverlay(STYLES, dialog);
    // Escape counts as denied and is stored like a tap on the button. Without this the caller
    // would wait forever.
    dialog.oncancel = finish('denied');
    dialog.showModal();
  });
}

/**
 * The answer itself is dropped here; callers learn of a change through checkPushPermission.
 */
export const openSystemSettings = async (): Promise<void> => void (await inAnotherApp(requestPushPermission));
