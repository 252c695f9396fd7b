/*
 * Stands between the HTTP server and what answers: `handle` takes requests and `upgrade` takes
 * sockets, and both turn away callers that `isFromThisMachine` does not accept. A request becomes
 * a gRPC-web call, a plain answer or a piece of the page, tried in that order. A socket becomes a
 * gRPC call, a push channel, a chat or a tunnel to the page's bundler. Both kinds of gRPC call get
 * the same shape for `services.answer`, whose frames return through the response or, gathered by
 * `SocketOutbox`, through the socket. Each call has an abort signal that fires when its connection
 * closes.
 */
import { once } from 'node:events';
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer, type WebSocket } from 'ws';
import type { ChatDesk } from './chat/ChatDesk';
import { eventQueue } from './eventQueue';
import type { GrpcWebServices, Identify } from './grpcWeb';
import { connectPage, sendPage, type Page } from './page';
import { json, send, type plainAnswers } from './plainAnswers';
import type { PushDesk } from './services/push';
import { allowOtherPorts, hostOf, isFromThisMachine } from './visitors';
import { Refusal } from './world/refusal';

const GRPC_SOCKETS = 'grpc-websockets';
/** The chat of the publisher, and of an environment and profile of a developer service. */
const CHAT_PATH = /^\/(websocket|api\/[^/]+\/[^/]+)$/;

export interface DoorOptions {
  scheme: 'http' | 'https';
  services: GrpcWebServices;
  answers: ReturnType<typeof plainAnswers>;
  pushDesk: PushDesk;
  chatDesk: ChatDesk;
  identify: Identify;
  /**
   * Without a page, a path that no route answers gets a 404.
   */
  page: Page | undefined;
}

/** Lets callers on this machine in and leads each request to what answers it. */
export class HttpDoor {
  private readonly sockets = new WebSocketServer({
    noServer: true,
    // Names the chosen protocol in the handshake; `false` leaves it out, as for a chat socket that
    // offers others.
    handleProtocols: (protocols) => protocols.has(GRPC_SOCKETS) && GRPC_SOCKETS,
  });

  constructor(private readonly options: DoorOptions) {}

  async handle(request: IncomingMessage, response: ServerResponse): Promise<void> {
    try {
      if (!isFromThisMachine(request)) {
        console.warn(
          `Refused a call from ${request.headers.origin ?? hostOf(request)}: it is not on this machine`,
        );
        response.writeHead(403).end('Only pages on this machine may call');
        return;
      }
      // Comes before the branches because they send the headers, and none can be added after that.
      allowOtherPorts(request, response);
      if (request.method === 'OPTIONS') response.writeHead(204).end();
      else if (request.headers['content-type']?.startsWith('application/grpc-web'))
        await this.call(request, response);
      else await this.answerPlainly(request, response);
    } catch (error) {
      fail(request, response, error);
    }
  }

  /** Every method is also served over a WebSocket: browsers allow only six open requests to one host. */
  upgrade(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    const { page } = this.options;
    // A caller that breaks off or talks nonsense loses its socket, nobody else does.
    socket.on('error', () => socket.destroy());
    // Undefined for a stranger and for an unknown path alike, so the next branch has to ask again
    // where the caller is.
    const serve = isFromThisMachine(request) ? this.socketService(request) : undefined;
    if (serve) {
      this.sockets.handleUpgrade(request, socket, head, (webSocket) => {
        const drop = (error: unknown) => {
          console.warn(`Dropped a socket at ${pathOf(request)}: ${String(error)}`);
          webSocket.terminate();
        };
        webSocket.on('error', drop);
        Promise.resolve(serve(webSocket)).catch(drop);
      });
    } else if (isFromThisMachine(request) && page && 'address' in page) {
      connectPage(page.address, request, socket);
    } else {
      // An upgrade comes with a bare socket and no response object, so the answer is written out
      // by hand; the blank line ends its headers.
      socket.end('HTTP/1.1 403 Forbidden\r\nconnection: close\r\n\r\n');
    }
  }

  private socketService(request: IncomingMessage): ((socket: WebSocket) => void | Promise<void>) | undefined {
    const path = pathOf(request);
    // The protocol is looked at before the path, because in a gRPC call the path names the method.
    if (request.headers['sec-websocket-protocol'] === GRPC_SOCKETS) {
      return (socket) => this.converse(request, socket);
    }
    if (path === '/push') return (socket) => this.push(socket);
    return CHAT_PATH.test(path) ? (socket) => this.options.chatDesk.connect(socket) : undefined;
  }

  private async answerPlainly(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const path = pathOf(request);
    const answer = await this.options.answers(request, path, this.originOf(request));
    if (answer) send(response, answer);
    else if (this.options.page) await sendPage(this.options.page, request, response);
    else send(response, json({ message: `${path} is not served` }, 404));
  }

  private async call(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const abort = new AbortController();
    response.on('close', () => abort.abort());
    // The status goes out before the call has produced anything, so an error thrown later can no
    // longer change it.
    response.writeHead(200, { 'content-type': 'application/grpc-web+proto' });
    response.flushHeaders();
    const headers = new Headers();
    for (const [name, value] of Object.entries(request.headers)) {
      // Names such as `:path` come with HTTP/2, and `Headers` would throw on them.
      if (!name.startsWith(':')) headers.set(name, String(value));
    }
    const call = {
      path: pathOf(request),
      headers,
      origin: this.originOf(request),
      signal: abort.signal,
      body: request,
    };
    for await (const frame of this.options.services.answer(call, this.options.identify)) {
      if (abort.signal.aborted) return;
      // `write` gives false when the buffer is full. The signal ends the wait if the caller
      // leaves, since `drain` would then never come; the rejection is swallowed and the check
      // above returns on the next frame.
      if (!response.write(frame)) await once(response, 'drain', { signal: abort.signal }).catch(() => {});
    }
    response.end();
  }

  /** The first message holds the headers; requests follow behind a zero byte, their end is a one. */
  private async converse(request: IncomingMessage, socket: WebSocket): Promise<void> {
    const abort = new AbortController();
    socket.on('close', () => abort.abort());
    // One queue serves headers and body: the first `next` takes the header message, and
    // `requestFrames` goes on from the second.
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
    const outbox = new SocketOutbox(socket);
    for await (const frame of this.options.services.answer(call, this.options.identify)) {
      if (abort.signal.aborted) return;
      outbox.add(frame);
    }
    // The last frames may still wait for their `setImmediate`, and a closing socket would not send
    // them any more.
    outbox.flush();
    socket.close();
  }

  /** Notifications for one device, as JSON texts. The device first says whose it is, by its token. */
  private push(socket: WebSocket): void {
    socket.once('message', (token: Buffer) => {
      try {
        const playerId = this.options.identify(new Headers({ authorization: `Bearer ${token.toString()}` }));
        const send = (message: object) => socket.send(JSON.stringify(message));
        // `connect` hands back the function that runs on close, so a device is signed off only if
        // its token was accepted.
        socket.on('close', this.options.pushDesk.connect(playerId, send));
      } catch (error) {
        // The protocol leaves 123 bytes for a close reason, hence the cut.
        socket.close(1008, error instanceof Refusal ? error.message.slice(0, 100) : '');
      }
    });
  }

  private originOf(request: IncomingMessage): string {
    return `${this.options.scheme}://${hostOf(request)}`;
  }
}

/** As much as a server puts into one piece. */
const LARGEST_PIECE = 16_384;

/** Sends together what is written in one go, as servers do: a browser pays for each piece that arrives. */
class SocketOutbox {
  private frames: Uint8Array[] = [];
  private size = 0;

  constructor(private readonly socket: WebSocket) {}

  add(frame: Uint8Array): void {
    // `push` returns the new length, so only the first frame of a batch schedules a flush. Three
    // frames of 100 bytes added in one go leave as one message of 300.
    if (this.frames.push(frame) === 1) setImmediate(() => this.flush());
    this.size += frame.length;
    // Frames are not split: 10,000 and then 7,000 bytes go out at once as 17,000.
    if (this.size >= LARGEST_PIECE) this.flush();
  }

  flush(): void {
    // The scheduled flush may find nothing left after one that was due to size, and must not send
    // an empty message.
    if (this.frames.length > 0) this.socket.send(Buffer.concat(this.frames));
    this.frames = [];
    this.size = 0;
  }
}

function fail(request: IncomingMessage, response: ServerResponse, error: unknown): void {
  if (response.destroyed) return;
  if (error instanceof Refusal) {
    console.warn(`Refused ${request.method} ${request.url}: ${error.message}`);
    send(response, json({ message: error.message }, 400));
    return;
  }
  console.error(`${request.method} ${request.url} failed:`, error);
  // With the headers gone, breaking the connection is the one way left to show the caller that the
  // answer is incomplete.
  if (response.headersSent) response.destroy();
  else send(response, json({ message: 'The server failed; its log says why' }, 500));
}

function pathOf(request: IncomingMessage): string {
  return (request.url ?? '/').split('?', 1)[0] ?? '/';
}

function parseHeaders(text: string): Headers {
  const headers = new Headers();
  for (const line of text.split('\r\n')) {
    const colon = line.indexOf(':');
    // Splits at the first colon, so `a: b:c` gives `b:c` for `a`. Blank lines and lines that begin
    // with a colon are skipped.
    if (colon > 0) headers.append(line.slice(0, colon).trim(), line.slice(colon + 1).trim());
  }
  return headers;
}

async function* requestFrames(messages: AsyncIterable<Buffer>): AsyncGenerator<Uint8Array> {
  for await (const message of messages) {
    // The bytes 0, 5, 7 yield 5, 7. Any other first byte ends the requests, and so does an empty
    // message, whose first byte is undefined.
    if (message[0] !== 0) return;
    yield message.subarray(1);
  }
}
