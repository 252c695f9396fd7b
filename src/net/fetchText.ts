import { withDeadline } from '#/base/withDeadline';

interface TextResponse {
  /** Whether the status is that of a success. */
  ok: boolean;
  status: number;
  text: string;
}

/** Reads the whole answer. A request without one in time is broken off and fails. */
export async function fetchText(
  url: string,
  init: RequestInit = {},
  answerMs?: number,
): Promise<TextResponse> {
  const abort = new AbortController();
  const read = async () => {
    const response = await fetch(url, { ...init, signal: abort.signal });
    return { ok: response.ok, status: response.status, text: await response.text() };
  };
  try {
    return await withDeadline(read(), answerMs);
  } finally {
    abort.abort();
  }
}
