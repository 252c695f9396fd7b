/** Puts the keyboard's focus before the first control of an area. */
export const focusArea = (area: HTMLElement | null): void => area?.focus({ preventScroll: true });

/** Remembers what has the keyboard's focus. The returned function gives it back, unless somebody already types elsewhere. */
export function rememberFocus(): () => void {
  const holder = document.activeElement;
  return () => {
    const isTypingElsewhere = document.activeElement?.matches(':is(input, textarea):not([role=dialog] *)');
    if (holder instanceof HTMLElement && !isTypingElsewhere) holder.focus({ preventScroll: true });
  };
}

export const leavesFocus = { onMouseDown: (event: Event) => event.preventDefault() };
