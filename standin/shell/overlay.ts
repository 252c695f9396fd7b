/** An element with its properties and children. */
export function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]> & { testId?: string } = {},
  children: (Node | string)[] = [],
): HTMLElementTagNameMap[Tag] {
  const { testId, ...own } = properties;
  const made = document.createElement(tag);
  Object.assign(made, own);
  if (testId) made.dataset.testid = testId;
  made.append(...children);
  return made;
}

/** A dialog takes no tap that was still meant for the page under it. */
const SETTLING_MS = 450;
const SETTLING = `
  dialog > * { animation: settle ${SETTLING_MS}ms; }
  @keyframes settle { from, to { pointer-events: none; } }
`;

/** Draws over the page, where the app's own styles don't reach. Hands back what takes it away. */
export function showOverlay(styles: string, content: HTMLElement): () => void {
  const host = element('div');
  const settledAt = performance.now() + SETTLING_MS;
  // Made in time, but told of late by a busy machine. Keys are not counted as clicks.
  const dropEarlyTap = (event: MouseEvent) => {
    if (event.detail && event.timeStamp < settledAt) event.stopPropagation();
  };
  host.addEventListener('click', dropEarlyTap, { capture: true });
  host.attachShadow({ mode: 'open' }).append(element('style', { textContent: styles + SETTLING }), content);
  document.body.append(host);
  return () => host.remove();
}

/** The app is in the background until the person has chosen in what is in front. */
export async function inAnotherApp<T>(choose: () => Promise<T>): Promise<T> {
  setVisibility('hidden');
  try {
    return await choose();
  } finally {
    setVisibility('visible');
  }
}

function setVisibility(state: DocumentVisibilityState): void {
  Object.defineProperty(document, 'visibilityState', { configurable: true, get: () => state });
  document.dispatchEvent(new Event('visibilitychange'));
  if (state === 'visible') Reflect.deleteProperty(document, 'visibilityState');
}
