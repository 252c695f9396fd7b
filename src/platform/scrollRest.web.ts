/** A browser's last scroll event comes 100 ms after the list has stopped. */
export const SCROLL_REST_MS = 200;
