/** Browsers refuse to carry more than 64 KB for pages that are gone. */
const MAX_KEEPALIVE_LENGTH = 30_000;

/** Posts a report and gives the status code. In a browser it goes out even when the page closes meanwhile. */
export async function postReport(
  url: string,
  body: string,
  headers: Readonly<Record<string, string>>,
): Promise<number> {
  const keepalive = body.length <= MAX_KEEPALIVE_LENGTH;
  const response = await fetch(url, { method: 'POST', headers, body, keepalive });
  return response.status;
}
