/** Browsers refuse requests that may outlive their page once those on their way hold more than 64 KB together. */
const MAX_KEEPALIVE_BYTES = 60_000;
let keepaliveBytes = 0;

/** Posts a report and gives the status code. In a browser it goes out even when the page closes meanwhile. */
export async function postReport(
  url: string,
  body: string,
  headers: Readonly<Record<string, string>>,
): Promise<number> {
  const size = new TextEncoder().encode(body).length;
  const keepalive = keepaliveBytes + size <= MAX_KEEPALIVE_BYTES;
  const reserved = keepalive ? size : 0;
  keepaliveBytes += reserved;
  try {
    const response = await fetch(url, { method: 'POST', headers, body, keepalive });
    return response.status;
  } finally {
    keepaliveBytes -= reserved;
  }
}
