/** Keys that the platform's own controls leave unanswered, by what they press. */
const unanswered: Readonly<Record<string, string | undefined>> = {
  Enter: '[role=link]:not(a)',
  ' ': '[role=radio], [role=tab]',
};

function answer(event: KeyboardEvent): void {
  const { key, target, repeat, isComposing } = event;
  if (!(target instanceof HTMLElement) || isComposing) return;
  // A field may hide what follows it while it has the focus: told early, that is back before the key looks for it.
  if (key === 'Tab' && target.matches('input, textarea'))
    target.dispatchEvent(new FocusEvent('focusout', { bubbles: true }));
  const selector = unanswered[key];
  if (!selector || !target.matches(selector)) return;
  event.preventDefault();
  event.stopPropagation();
  if (!repeat) target.click();
}

/** Tabs and sheets that are out of sight, or covered, stay in the page: keys must not reach their buttons. */
function keepKeysFromHidden(): void {
  const update = (element: Element) =>
    element.toggleAttribute('inert', element.getAttribute('aria-hidden') === 'true');
  new MutationObserver((changes) => {
    for (const { type, target, addedNodes } of changes) {
      if (type === 'attributes') update(target as Element);
      for (const node of addedNodes)
        if (node instanceof Element) [node, ...node.querySelectorAll('[aria-hidden]')].forEach(update);
    }
  }).observe(document.body, { subtree: true, childList: true, attributeFilter: ['aria-hidden'] });
}

/** For people who use the app by a keyboard alone. */
export function watchKeys(): void {
  window.addEventListener('keydown', answer, true);
  keepKeysFromHidden();
}
