import { fetch as expoFetch } from 'expo/fetch';

/** The phone's own `fetch` hands out a response only when it is complete; this one streams it. */
export const streamingFetch = expoFetch as unknown as typeof fetch;
