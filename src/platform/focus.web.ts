/** Puts the keyboard's focus before the first control of an area. */
export const focusArea = (area: HTMLElement | null): void => area?.focus({ preventScroll: true });

/** Gives the focus back to what was covered: it can't take it before the page has noticed that it no longer is. */
export const returnFocus = (holder: Element | null): void =>
  queueMicrotask(() => {
    const isTypingElsewhere = document.activeElement?.matches(':is(input, textarea):not([role=dialog] *)');
    if (holder instanceof HTMLElement && !isTypingElsewhere) holder.focus({ preventScroll: true });
  });

/** Remembers what has the keyboard's focus. The returned function gives it back, unless somebody already types elsewhere. */
export function rememberFocus(): () => void {
  const holder = document.activeElement;
  return () => returnFocus(holder);
}

export const leavesFocus = { onMouseDown: (event: Event) => event.preventDefault() };

/** The platform knows no long press by a key. */
export const longPressByKey = (act: () => void) => ({
  onPress: (event: object) => {
    if ('key' in event) act();
  },
});
