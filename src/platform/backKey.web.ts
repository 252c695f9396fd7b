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

/**
 * Escape is a browser's back key. Its release goes to the platform's dialogs first, which keep it to themselves, then
 * to the listeners above, and last to the account's drawer. That one listens on the body, so that by itself it would
 * answer before whatever lies over it.
 */
function watchEscape(): void {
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
}

/** As many screens, sheets and dialogs as anybody has open at once. */
const MOST_ENTRIES = 10;

/**
 * A browser's Back button is its back key, too. It uses up entries of the browser's history, of which each press that
 * may open something adds one: browsers pass over those that a page makes by itself.
 */
function watchBackButton(): void {
  const countEntries = () => Number(history.state);
  let entries = countEntries();
  const addEntry = () => {
    if (entries < MOST_ENTRIES) history.pushState(++entries, '');
  };
  window.addEventListener('click', addEntry, true);
  window.addEventListener('popstate', () => {
    const before = entries;
    entries = countEntries();
    const isBack = entries < before;
    if (!isBack || !releaseEscape(document, true) || entries === 0) return;
    // With nothing to go back to, the next press leaves the page.
    history.go(-entries);
    entries = 0;
  });
}

export function watchBackKey(): void {
  watchEscape();
  watchBackButton();
}
