/** A phone's own focus follows what lies in front. */
export const focusArea = (): void => undefined;

/** For an area whose buttons leave the focus, and with it the keyboard, to the field that is being written in. */
export const leavesFocus = {};

export const longPressByKey: (act: () => void) => object = () => ({});

export const rememberFocus = (): (() => void) => focusArea;
