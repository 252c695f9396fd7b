/*
 * Asks an HTTP service for GIFs: pages of trending ones, pages of search results, and items by
 * their ids. These requests share fetchAndValidate, which builds the address, turns a failed
 * status into an error and parses the answer by a schema. Pages are then reduced to their items
 * and the number of the next page, so callers needn't know the form of the answer.
 */
import { setting } from '#/base/settings';
import { fetchText } from '#/net/fetchText';
import { developmentServerUrl } from '#/platform/developmentServer';
import { type Infer, type Schema, t } from '#/schema/t';

/** Where players' GIFs come from. */
const SERVICE_URL = setting('gifs.url', developmentServerUrl);
/** 64 letters and digits. It stands in the address, so no log and no error may name one. */
const API_KEY = setting('gifs.key', 'development'.padEnd(64, '0'));

const PAGE_SIZE = 20;

const rendition = t.object({ gif: t.object({ url: t.string, width: t.number, height: t.number }) });
const gifItem = t.object({
  id: t.number,
  title: t.string,
  /** The same picture in four sizes. */
  file: t.object({ xs: rendition, sm: rendition, md: rendition, hd: rendition }),
});
export type GifItem = Infer<typeof gifItem>;

const pageAnswer = t.object(
  {},
  {
    result: t.boolean,
    data: t.object({ data: t.array(gifItem), current_page: t.number, has_next: t.boolean }),
  },
);
const itemsAnswer = t.object({}, { result: t.boolean, data: t.object({ data: t.array(gifItem) }) });

export interface GifPage {
  items: readonly GifItem[];
  /** Nothing after the last page. */
  nextPage?: number;
}

export const fetchTrendingGifs = (page?: number, customerId?: string): Promise<GifPage> =>
  fetchPage('trending', pageParams(page, customerId));

export const searchGifs = (text: string, page?: number, customerId?: string): Promise<GifPage> =>
  fetchPage('search', { ...pageParams(page, customerId), q: text });

/** Those that the service no longer has are missing. */
export async function fetchGifItemsByIds(ids: readonly string[]): Promise<readonly GifItem[]> {
  const { data } = await fetchAndValidate('items', { ids: ids.join(',') }, itemsAnswer);
  return data?.data ?? [];
}

/**
 * The defaults stand in for undefined alone; an empty customer id would be sent as it is.
 */
const pageParams = (page = 1, customerId = 'anonymous') => ({
  per_page: String(PAGE_SIZE),
  customer_id: customerId,
  content_filter: 'high',
  locale: 'en_US',
  format_filter: 'gif',
  page: String(page),
});

async function fetchPage(operation: string, params: Record<string, string>): Promise<GifPage> {
  const { data } = await fetchAndValidate(operation, params, pageAnswer);
  // An answer without data counts as an empty last page, not as an error.
  if (!data) return { items: [] };
  // Counted from the page the service reports, not from the one asked for: current_page 3 with
  // has_next gives 4.
  return { items: data.data, nextPage: data.has_next ? data.current_page + 1 : undefined };
}

async function fetchAndValidate<T>(
  operation: string,
  params: Record<string, string>,
  schema: Schema<T>,
): Promise<T> {
  // URLSearchParams escapes the values, so the ids 1 and 2 arrive as 1%2C2.
  const address = `${SERVICE_URL}/api/v1/${API_KEY}/gifs/${operation}?${String(new URLSearchParams(params))}`;
  const { ok, status, text } = await fetchText(address, { headers: { Accept: 'application/json' } });
  // Thrown before parsing, so the body of a failed answer never meets the schema.
  if (!ok) throw new Error(`GIF request failed with status ${status}`);
  return schema.parseString(text);
}
