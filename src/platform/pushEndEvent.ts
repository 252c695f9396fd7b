/** The event with which a screen hears that another one now covers it. */
export const pushEndEvent = 'transitionEnd';
