/** The page's own server; outside a page (tests in Node) the usual one. */
export const developmentServerUrl = globalThis.location?.origin ?? 'http://127.0.0.1:8090';
