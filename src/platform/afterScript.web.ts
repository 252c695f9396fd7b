/**
 * Runs it when the page's script has ended. For an error thrown while it still runs, also one that is caught, the
 * browser parses all of it again to know its lines; libraries throw some as they start, to learn what the browser can.
 */
export const afterScript = (run: () => void): void => queueMicrotask(run);
