const listeners: (() => boolean)[] = [];

export function onBackKey(listener: () => boolean): () => void {
  listeners.push(listener);
  return () => {
    const index = listeners.indexOf(listener);
    if (index >= 0) listeners.splice(index, 1);
  };
}

/** Answers whether nobody took the key: that marks the event as prevented. */
const releaseEscape = (target: EventTarget, bubbles: boolean): boolean =>
  !target.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape', bubbles, cancelable: true }));

/** Marks an entry of the browser's history that its Back button may use up. */
const SPARE = 'spare';

/**
 * Escape is a browser's back key, and so is its Back button. The key's release goes to the platform's dialogs first,
 * which keep it to themselves, then to the listeners above, and last to the account's drawer. That one listens on the
 * body, so that by itself it would answer before whatever lies over it.
 */
export function watchBackKey(): void {
  let isPressed = false;
  // A key that closes the browser's menu or search, or ends a composition, is released here but wasn't pressed here.
  const notePress = ({ key, isComposing }: KeyboardEvent) => (isPressed = key === 'Escape' && !isComposing);
  const sendToDialogs = (event: KeyboardEvent) => {
    if (event.key !== 'Escape' || !event.isTrusted) return;
    event.stopImmediatePropagation();
    if (isPressed) releaseEscape(document, true);
    isPressed = false;
  };
  window.addEventListener('keydown', notePress, true);
  window.addEventListener('keyup', sendToDialogs, true);
  window.addEventListener('keyup', (event) => {
    if (event.key !== 'Escape' || listeners.toReversed().some((listener) => listener())) return;
    event.preventDefault();
    releaseEscape(document.body, false);
  });

  const keepSpare = () => {
    if (history.state !== SPARE) history.pushState(SPARE, '');
  };
  // Browsers pass over entries that a page made before anybody used it.
  window.addEventListener('click', keepSpare, true);
  window.addEventListener('popstate', () => {
    // With nothing to go back to, the next press leaves the page.
    if (history.state !== SPARE && !releaseEscape(document, true)) keepSpare();
  });
}
