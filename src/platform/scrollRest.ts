/** A list of which no scroll event has come for this long has come to rest. */
export const SCROLL_REST_MS = 85;
