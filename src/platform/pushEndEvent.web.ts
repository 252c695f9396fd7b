/** Pushed screens appear at once in a browser. */
export const pushEndEvent = 'blur';
