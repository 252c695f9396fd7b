/*
 * Serves the GIF catalogue over HTTP in two steps. The first route answers with JSON that lists
 * entries, each with an address for every size; the second draws the picture when such an address
 * is fetched. Drawings are kept in memory for as long as the process runs.
 */
import { json, type Answer, type Route } from '../plainAnswers';
import { findGifs, gifs, type Gif } from './catalogue';
import { drawGif } from './drawGif';

const WIDTHS: Readonly<Record<string, number>> = { xs: 200, sm: 280, md: 400, hd: 560 };

/**
 * Keyed by name, such as `7001-sm`. It holds promises rather than finished pictures, so requests
 * that arrive while a picture is being drawn wait for the same drawing.
 */
const drawn = new Map<string, Promise<Buffer>>();

/** The service from which players choose GIFs. Its key stands in the address. */
export const gifAnswers: readonly Route[] = [
  [
    'GET',
    /^\/api\/v1\/[A-Za-z\d]{64}\/gifs\/(trending|search|items)$/,
    ({ request, name, origin }) => {
      const { searchParams } = new URL(request.url ?? '', origin);
      const itemOf = (gif: Gif) => describe(gif, origin);
      if (name === 'items') {
        // A piece that is no number becomes NaN and matches no entry. The answer keeps the
        // catalogue's order, not that of the ids.
        const ids = (searchParams.get('ids') ?? '').split(',').map(Number);
        return json({ result: true, data: { data: gifs.filter(({ id }) => ids.includes(id)).map(itemOf) } });
      }
      const found = findGifs(searchParams.get('q') ?? '');
      const page = Number(searchParams.get('page') ?? 1);
      const perPage = Number(searchParams.get('per_page') ?? 20);
      // Pages count from 1. Without a query, 26 entries in pages of 20 give 0 to 20 with
      // `has_next` true, then the last 6 with it false.
      const end = page * perPage;
      const data = found.slice(end - perPage, end).map(itemOf);
      return json({
        result: true,
        data: { data, current_page: page, per_page: perPage, has_next: end < found.length },
      });
    },
  ],
  [
    'GET',
    /^\/gifs\/(\d+-\w+)\.gif$/,
    async ({ name }): Promise<Answer> => {
      const [id, size = ''] = name.split('-');
      const gif = gifs.find((candidate) => candidate.id === Number(id));
      const width = WIDTHS[size];
      if (!gif || width === undefined) return json({ message: `There is no GIF ${name}` }, 404);
      const picture = drawn.get(name) ?? drawGif(gif, width);
      drawn.set(name, picture);
      return { type: 'image/gif', body: await picture };
    },
  ],
];

/**
 * Heights are worked out from the ratio without drawing anything: width 280 at 0.75 gives 210.
 */
function describe({ id, title, ratio }: Gif, origin: string) {
  const renditions = Object.entries(WIDTHS).map(([size, width]) => [
    size,
    { gif: { url: `${origin}/gifs/${id}-${size}.gif`, width, height: Math.round(width * ratio) } },
  ]);
  return { id, title, file: Object.fromEntries(renditions) as object };
}
