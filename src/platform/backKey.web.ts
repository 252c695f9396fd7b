const listeners: (() => boolean)[] = [];

export function onBackKey(listener: () => boolean): () => void {
  listeners.push(listener);
  return () => {
    const index = listeners.indexOf(listener);
    if (index >= 0) listeners.splice(index, 1);
  };
}

const releaseEscape = (target: EventTarget, bubbles: boolean) =>
  target.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape', bubbles }));

/**
 * Escape is a browser's back key. Its release goes to the platform's dialogs first, which keep it to themselves, then
 * to the listeners above, and last to the account's drawer. That one listens on the body, so that by itself it would
 * answer before whatever lies over it.
 */
export function watchBackKey(): void {
  const sendToDialogs = (event: KeyboardEvent) => {
    if (event.key !== 'Escape' || !event.isTrusted) return;
    event.stopImmediatePropagation();
    releaseEscape(document, true);
  };
  window.addEventListener('keyup', sendToDialogs, true);
  window.addEventListener('keyup', ({ key }) => {
    if (key !== 'Escape' || listeners.toReversed().some((listener) => listener())) return;
    releaseEscape(document.body, false);
  });
}
