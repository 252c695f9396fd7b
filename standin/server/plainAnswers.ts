/*
 * Answers the requests that need no gRPC, from a table of method, path pattern and function.
 * `plainAnswers` builds the table once and returns a function that runs the first matching route,
 * or gives undefined so that the caller can try something else. Routes return an `Answer` as plain
 * data, and `send` writes it to the response. Bodies are read only when a route asks for them, and
 * bad ones end in a `Refusal`.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { GrpcStatus } from '#/net/GrpcError';
import { gifAnswers } from './gifs/gifAnswers';
import { avatarAnswers } from './avatarAnswers';
import { callerByToken } from './callers';
import { drawLogo } from './pictures/logo';
import { toPng } from './pictures/toPng';
import { puzzlePages } from './puzzlePages';
import type { Reports } from './reports';
import { accountOf } from './services/identity';
import { supportAnswers } from './support';
import { cast } from './world/cast';
import { games } from './world/games';
import { Refusal } from './world/refusal';
import type { World } from './world/world';

const MAX_BODY_BYTES = 8 * 1024 * 1024;

export interface Answer {
  status?: number;
  /**
   * Left out, it becomes plain text in `send`, as for the publisher's pages.
   */
  type?: string;
  body: string | Buffer;
}
interface Question {
  request: IncomingMessage;
  /** The server's address as the caller knows it. */
  origin: string;
  /** What the path's pattern caught. */
  name: string;
  /**
   * Consumes the request's stream, so a route can call it only once.
   */
  readBody: () => Promise<unknown>;
  /** Who calls, by their bearer token. */
  identify: () => string;
}
export type Route = readonly [
  method: string,
  path: RegExp,
  answer: (question: Question) => Answer | Promise<Answer>,
];

/** What the server answers without gRPC: sign-in, reports and pictures. */
export function plainAnswers(world: World, reports: Reports) {
  // The first match wins, so the spread routes take precedence over those written out below.
  const routes: readonly Route[] = [
    ...gifAnswers,
    ...avatarAnswers(world),
    ...supportAnswers(world),
    [
      'GET',
      /^\/players$/,
      ({ origin }) => {
        return json({
          players: cast.map(({ id, displayName, tagline }) => ({
            id,
            displayName,
            tagline,
            avatarUrl: `${origin}${world.portraits.pathOf(id)}`,
          })),
        });
      },
    ],
    [
      'POST',
      /^\/sign-in$/,
      async ({ readBody }) => {
        // `null` is valid JSON but cannot be destructured, hence the empty object.
        const { playerId } = ((await readBody()) ?? {}) as { playerId?: unknown };
        return json(accountOf(world, String(playerId)));
      },
    ],
    [
      'POST',
      /^\/veskEvents$/,
      async ({ readBody }) => {
        reports.takeTelemetry(await readBody());
        return json({});
      },
    ],
    [
      'POST',
      /^\/v1\/accounts\/\d+\/events$/,
      async ({ request, readBody }) => {
        // Node gives header names in lower case. The check comes first, so a call without the key
        // is refused before its body is read.
        if (!request.headers['api-key']) return json({ message: 'The Api-Key header is missing' }, 403);
        reports.takeMetrics(await readBody());
        return json({ success: true });
      },
    ],
    [
      'POST',
      /^\/experimentation\/v1\/fetch-experiment-grouping$/,
      async ({ readBody }) => json(reports.assignExperiments(await readBody())),
    ],
    [
      'GET',
      /^\/api\/daily-puzzles$/,
      ({ request, origin }) => {
        // `request.url` holds just path and query, and `URL` needs a base to parse that.
        const date = new URL(request.url ?? '', origin).searchParams.get('date');
        const puzzles = Object.keys(puzzlePages).map((puzzleType) => ({
          puzzleId: `provider-${date}-${puzzleType}`,
          puzzleType,
          date,
        }));
        return json({ puzzles });
      },
    ],
    [
      'GET',
      /^\/game\/(\w+)$/,
      ({ name }) => {
        const body = puzzlePages[name];
        return body
          ? { type: 'text/html; charset=utf-8', body }
          : json({ message: `There is no ${name}` }, 404);
      },
    ],
    [
      'GET',
      /^\/(about|account|forum|legal\/[\w-]+)$/,
      ({ name }) => ({ body: `The publisher's page "${name}" stands here.` }),
    ],
    [
      'GET',
      /^\/logos\/(.+)\.png$/,
      ({ name }) => {
        const game = games[name];
        return game ? picture(drawLogo(game)) : json({ message: `There is no game ${name}` }, 404);
      },
    ],
  ];

  const identifyByToken = callerByToken(world);

  /** Nothing where the path belongs to nobody here. */
  return async (request: IncomingMessage, path: string, origin: string): Promise<Answer | undefined> => {
    for (const [method, pattern, answer] of routes) {
      // A path that fits under another method is passed over, so it can still end as undefined.
      const match = request.method === method ? pattern.exec(path) : null;
      if (!match) continue;
      // The token is examined only when a route calls this, so routes open to everybody work
      // without one.
      const identify = () =>
        identifyByToken(new Headers({ authorization: request.headers.authorization ?? '' }));
      // `/logos/abc.png` gives the name `abc`; a pattern without a group, such as that of
      // `/players`, gives an empty one.
      return answer({ request, origin, name: match[1] ?? '', readBody: () => readJson(request), identify });
    }
    return undefined;
  };
}

export function json(value: unknown, status = 200): Answer {
  return { status, type: 'application/json', body: JSON.stringify(value) };
}

/**
 * Rendered anew on each call, as nothing is kept here.
 */
export const picture = async (svg: string): Promise<Answer> => ({
  type: 'image/png',
  body: await toPng(svg),
});

export function send(
  response: ServerResponse,
  { status = 200, type = 'text/plain; charset=utf-8', body }: Answer,
) {
  response.writeHead(status, { 'content-type': type }).end(body);
}

async function readJson(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length;
    // Counted before the chunk is kept, so no more than the limit is ever gathered; a body of
    // exactly 8 MiB still passes.
    if (size > MAX_BODY_BYTES) throw new Refusal(GrpcStatus.RESOURCE_EXHAUSTED, 'The body is too large');
    chunks.push(chunk);
  }
  try {
    return JSON.parse(Buffer.concat(chunks).toString());
  } catch (error) {
    // As a `Refusal` this reaches the caller as a 400 by way of `HttpDoor`, where a bare parse
    // error would be a 500. An empty body ends here too, since it is not JSON.
    throw new Refusal(GrpcStatus.INVALID_ARGUMENT, `The body is no JSON: ${String(error)}`);
  }
}
