/** A phone's own focus follows what lies in front. */
export const focusArea = (): void => undefined;

export const rememberFocus = (): (() => void) => focusArea;
