const listeners: (() => boolean)[] = [];

function answerEscape(event: KeyboardEvent): void {
  if (event.key === 'Escape' && listeners.toReversed().some((listener) => listener())) event.preventDefault();
}

/** Escape is a browser's back key. A dialog of the platform answers its release first and keeps it to itself. */
export function onBackKey(listener: () => boolean): () => void {
  if (listeners.length === 0) window.addEventListener('keyup', answerEscape);
  listeners.push(listener);
  return () => {
    const index = listeners.indexOf(listener);
    if (index >= 0) listeners.splice(index, 1);
    if (listeners.length === 0) window.removeEventListener('keyup', answerEscape);
  };
}
