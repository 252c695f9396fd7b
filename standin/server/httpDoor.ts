import type { IncomingMessage, ServerResponse } from 'node:http';
import { once } from 'node:events';
import type { Duplex } from 'node:stream';
import { WebSocketServer, type WebSocket } from 'ws';
import { GrpcStatus } from '#/net/GrpcError';
import { eventQueue } from './eventQueue';
import type { GrpcWebServices, Identify } from './grpcWeb';
import { sendPageFile } from './pageFiles';
import { drawAvatar } from './pictures/avatar';
import { drawLogo } from './pictures/logo';
import { accountOf } from './services/identity';
import type { PushDesk } from './services/push';
import type { Reports } from './reports';
import { cast } from './world/cast';
import { games } from './world/games';
import { Refusal } from './world/refusal';
import type { World } from './world/world';

const MAX_JSON_BYTES = 8 * 1024 * 1024;
const GRPC_SOCKETS = 'grpc-websockets';

export interface DoorOptions {
  scheme: 'http' | 'https';
  world: World;
  services: GrpcWebServices;
  reports: Reports;
  pushDesk: PushDesk;
  identify: Identify;
  pageFolder: string | undefined;
}

type Answer = { status?: number; type?: string; body: string };

/** Lets callers on this machine in and leads each request to what answers it. */
export class HttpDoor {
  private readonly sockets = new WebSocketServer({
    noServer: true,
    handleProtocols: (protocols) => protocols.has(GRPC_SOCKETS) && GRPC_SOCKETS,
  });

  constructor(private readonly options: DoorOptions) {}

  async handle(request: IncomingMessage, response: ServerResponse): Promise<void> {
    try {
      if (!isFromThisMachine(request)) {
        console.warn(
          `Refused ${request.method} ${request.url} from ${request.headers.origin ?? request.headers.host}`,
        );
        response.writeHead(403).end('Only pages on this machine may call');
        return;
      }
      allowOtherPorts(request, response);
      const path = pathOf(request);
      if (request.method === 'OPTIONS') response.writeHead(204).end();
      else if (request.headers['content-type']?.startsWith('application/grpc-web'))
        await this.call(path, request, response);
      else if (request.method === 'POST') send(response, this.report(path, request, await readJson(request)));
      else await this.get(path, request, response);
    } catch (error) {
      if (!response.destroyed) this.fail(request, response, error);
    }
  }

  /** Every method is also served over a WebSocket: browsers allow only six open requests to one host. */
  upgrade(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    const isCall = request.headers['sec-websocket-protocol'] === GRPC_SOCKETS;
    if (!isFromThisMachine(request) || (!isCall && pathOf(request) !== '/push')) {
      socket.end('HTTP/1.1 403 Forbidden\r\nconnection: close\r\n\r\n');
      return;
    }
    this.sockets.handleUpgrade(request, socket, head, (webSocket) => {
      if (isCall) void this.converse(request, webSocket);
      else this.push(request, webSocket);
    });
  }

  close(): void {
    for (const socket of this.sockets.clients) socket.terminate();
  }

  private async call(path: string, request: IncomingMessage, response: ServerResponse): Promise<void> {
    const abort = new AbortController();
    response.on('close', () => abort.abort());
    response.writeHead(200, { 'content-type': 'application/grpc-web+proto' });
    response.flushHeaders();
    const headers = new Headers(readableHeaders(request));
    const call = { path, headers, origin: this.originOf(request), signal: abort.signal, body: request };
    for await (const frame of this.options.services.answer(call, this.options.identify)) {
      if (abort.signal.aborted) return;
      if (!response.write(frame)) await once(response, 'drain', { signal: abort.signal }).catch(() => {});
    }
    response.end();
  }

  /** The first message holds the headers; requests follow behind a zero byte, their end is a one. */
  private async converse(request: IncomingMessage, socket: WebSocket): Promise<void> {
    const abort = new AbortController();
    socket.on('close', () => abort.abort());
    const messages = eventQueue<Buffer>(abort.signal, (push) => {
      socket.on('message', push);
      return () => socket.off('message', push);
    });
    const first = await messages.next();
    if (first.done) return;
    const call = {
      path: pathOf(request),
      headers: parseHeaders(first.value.toString()),
      origin: this.originOf(request),
      signal: abort.signal,
      body: requestFrames(messages),
    };
    for await (const frame of this.options.services.answer(call, this.options.identify)) {
      if (abort.signal.aborted) return;
      socket.send(frame);
    }
    socket.close();
  }

  /** Notifications for one device, as JSON texts. */
  private push(request: IncomingMessage, socket: WebSocket): void {
    const token = new URL(request.url ?? '', this.originOf(request)).searchParams.get('token');
    try {
      const playerId = this.options.identify(new Headers({ authorization: `Bearer ${token}` }));
      socket.on(
        'close',
        this.options.pushDesk.connect(playerId, (message) => socket.send(JSON.stringify(message))),
      );
    } catch (error) {
      socket.close(1008, error instanceof Refusal ? error.message.slice(0, 100) : '');
    }
  }

  private async get(path: string, request: IncomingMessage, response: ServerResponse): Promise<void> {
    const { world, pageFolder } = this.options;
    const [, folder, name = ''] = /^\/(avatars|logos)\/(.+)\.svg$/.exec(path) ?? [];
    const game = games[name];
    if (folder === 'avatars' && world.players.has(name)) sendPicture(response, drawAvatar(name));
    else if (folder === 'logos' && game) sendPicture(response, drawLogo(game));
    else if (path === '/players') send(response, json({ players: this.chooserList(request) }));
    else if (pageFolder !== undefined) await sendPageFile(pageFolder, path, response);
    else send(response, { status: 404, body: `There is no ${path}, and no page is served here` });
  }

  private chooserList(request: IncomingMessage) {
    return cast.map(({ id, displayName, tagline }) => ({
      id,
      displayName,
      tagline,
      avatarUrl: `${this.originOf(request)}/avatars/${id}.svg`,
    }));
  }

  private report(path: string, request: IncomingMessage, body: unknown): Answer {
    const { reports, world } = this.options;
    if (path === '/sign-in')
      return json(accountOf(world, String((body as { playerId?: unknown } | null)?.playerId)));
    if (path === '/veskEvents') {
      reports.takeTelemetry(body);
      return json({});
    }
    if (/^\/v1\/accounts\/\d+\/events$/.test(path)) {
      if (!request.headers['api-key']) return json({ message: 'The Api-Key header is missing' }, 403);
      reports.takeMetrics(body);
      return json({ success: true });
    }
    if (path === '/experimentation/v1/fetch-experiment-grouping')
      return json(reports.assignExperiments(body));
    return json({ message: `${path} is not served` }, 404);
  }

  private fail(request: IncomingMessage, response: ServerResponse, error: unknown): void {
    if (error instanceof Refusal) console.warn(`Refused ${request.method} ${request.url}: ${error.message}`);
    else console.error(`${request.method} ${request.url} failed:`, error);
    if (response.headersSent) response.destroy();
    else if (error instanceof Refusal) send(response, json({ message: error.message }, 400));
    else send(response, json({ message: 'The server failed; its log says why' }, 500));
  }

  private originOf(request: IncomingMessage): string {
    return `${this.options.scheme}://${hostOf(request)}`;
  }
}

function readableHeaders(request: IncomingMessage): [string, string][] {
  return Object.entries(request.headers).flatMap(([name, value]) =>
    name.startsWith(':') ? [] : [[name, String(value)]],
  );
}

function hostOf(request: IncomingMessage): string {
  return request.headers.host ?? String(request.headers[':authority'] ?? '');
}

function pathOf(request: IncomingMessage): string {
  return (request.url ?? '/').split('?', 1)[0] ?? '/';
}

function isFromThisMachine(request: IncomingMessage): boolean {
  const { origin } = request.headers;
  return isLocal(`http://${hostOf(request)}`) && (origin === undefined || isLocal(origin));
}

function isLocal(origin: string): boolean {
  return URL.canParse(origin) && ['localhost', '127.0.0.1'].includes(new URL(origin).hostname);
}

/** While developing, the page comes from the bundler's own port. */
function allowOtherPorts(request: IncomingMessage, response: ServerResponse): void {
  const { origin } = request.headers;
  if (origin === undefined) return;
  response.setHeader('access-control-allow-origin', origin);
  response.setHeader('vary', 'origin');
  if (request.method !== 'OPTIONS') return;
  response.setHeader('access-control-allow-methods', 'GET, POST');
  response.setHeader('access-control-allow-headers', request.headers['access-control-request-headers'] ?? '');
  response.setHeader('access-control-max-age', '7200');
}

async function readJson(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length;
    if (size > MAX_JSON_BYTES) throw new Refusal(GrpcStatus.RESOURCE_EXHAUSTED, 'The body is too large');
    chunks.push(chunk);
  }
  try {
    return JSON.parse(Buffer.concat(chunks).toString());
  } catch (error) {
    throw new Refusal(GrpcStatus.INVALID_ARGUMENT, `The body is no JSON: ${String(error)}`);
  }
}

function json(value: unknown, status = 200): Answer {
  return { status, type: 'application/json', body: JSON.stringify(value) };
}

function send(
  response: ServerResponse,
  { status = 200, type = 'text/plain; charset=utf-8', body }: Answer,
): void {
  response.writeHead(status, { 'content-type': type }).end(body);
}

function sendPicture(response: ServerResponse, svg: string): void {
  response.writeHead(200, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=3600' }).end(svg);
}

function parseHeaders(text: string): Headers {
  const headers = new Headers();
  for (const line of text.split('\r\n')) {
    const colon = line.indexOf(':');
    if (colon > 0) headers.append(line.slice(0, colon).trim(), line.slice(colon + 1).trim());
  }
  return headers;
}

async function* requestFrames(messages: AsyncIterable<Buffer>): AsyncGenerator<Uint8Array> {
  for await (const message of messages) {
    if (message[0] !== 0) return;
    yield message.subarray(1);
  }
}
