/**
 * Looks up the global fetch at each call, not on import.
 */
export const streamingFetch: typeof fetch = (...request) => globalThis.fetch(...request);
