/*
 * Runs GrpcWebWrapper against a real HTTP server and a WebSocket server that share one local port.
 * Each HTTP test assigns the shared variable answer before it calls, and the server uses whatever
 * it holds when the request comes in, so these tests must run one after another. The frames that
 * the server sends are built with the same frame function that the client uses.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { WebSocket as NodeWebSocket, WebSocketServer } from 'ws';
import { StringValue } from '#/proto/common/v1/common';
import { frame, TRAILER_FLAG } from './frames';
import { GrpcError, GrpcStatus } from './GrpcError';
import { GrpcWebWrapper } from './GrpcWebWrapper';
import type { ServerStreamHandle } from './streamHandles';

type Answer = (response: ServerResponse, request: IncomingMessage) => void;

const PATH = '/test.v1.Echo/Say';
const message = (value: string) => frame(0, StringValue.encode({ value }).finish());
const trailers = (text: string) => frame(TRAILER_FLAG, new TextEncoder().encode(text));
const ok = trailers('grpc-status: 0\r\n');

let answer: Answer;
/**
 * The arrow looks answer up at each request. Passing the variable itself would hand over
 * undefined, since no test has assigned it yet.
 */
const server = createServer((request, response) => answer(response, request));
const sockets = new WebSocketServer({ server });
let client: GrpcWebWrapper;

beforeAll(async () => {
  // Keeps a WebSocket that the runtime already has and falls back to the one from ws.
  globalThis.WebSocket ??= NodeWebSocket as unknown as typeof WebSocket;
  // Port 0 lets the system choose a free port, so the address can be read only once the server is
  // listening.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const { port } = server.address() as AddressInfo;
  client = new GrpcWebWrapper(`127.0.0.1:${port}`, false, () => ({ authorization: 'Bearer token' }), 1000);
});

afterAll(() => {
  sockets.close();
  // close() stops new connections but waits for active ones, so those that a test left open are
  // cut first.
  server.closeAllConnections();
  server.close();
});

const say = () => client.makeUnaryRequest(PATH, StringValue, StringValue, { value: 'hello' });

/** Everything a stream delivers until it is over, in order. */
function collect(handle: ServerStreamHandle<StringValue>): Promise<unknown[]> {
  // Never rejects: an error becomes the last element of the list, so one comparison covers both
  // the messages and how the stream ended.
  return new Promise((resolve) => {
    const received: unknown[] = [];
    handle.onData(({ value }) => received.push(value));
    handle.onEnd(() => resolve([...received, 'end']));
    handle.onError((error) => resolve([...received, error]));
  });
}

test('a unary call sends its headers and its message, and gives the decoded answer', async () => {
  const seen: unknown[] = [];
  answer = (response, request) => {
    seen.push(request.method, request.url, request.headers.authorization, request.headers['content-type']);
    request.on('data', (body: Buffer) => seen.push(new Uint8Array(body)));
    request.on('end', () => response.end(Buffer.concat([message('hi'), ok])));
  };
  await expect(say()).resolves.toEqual({ value: 'hi' });
  expect(seen).toEqual(['POST', PATH, 'Bearer token', 'application/grpc-web+proto', message('hello')]);
});

test.each<[string, GrpcStatus, Answer]>([
  [
    'a status other than OK, with its text',
    GrpcStatus.FAILED_PRECONDITION,
    (response) => response.end(trailers('grpc-status: 9\r\ngrpc-message: Pid doesn%27t exist\r\n')),
  ],
  [
    'a status in the response headers',
    GrpcStatus.UNIMPLEMENTED,
    (response) => response.writeHead(200, { 'grpc-status': '12' }).end(),
  ],
  ['an answer cut off before its status', GrpcStatus.UNKNOWN, (response) => response.end(message('hi'))],
  ['an OK without a message', GrpcStatus.INTERNAL, (response) => response.end(ok)],
  ['a refused token', GrpcStatus.UNAUTHENTICATED, (response) => response.writeHead(401).end()],
  ['a broken connection', GrpcStatus.UNAVAILABLE, (response) => response.destroy()],
  ['a silent server', GrpcStatus.DEADLINE_EXCEEDED, () => {}],
  [
    'a server that falls silent within its answer',
    GrpcStatus.DEADLINE_EXCEEDED,
    (response) => response.write(message('hi')),
  ],
])('a unary call fails on %s', async (_, code, give) => {
  answer = give;
  // Turns the rejection into a value. A call that wrongly succeeded would give a message here,
  // which fails the instance check below.
  const error: unknown = await say().catch((reason: unknown) => reason);
  expect(error).toBeInstanceOf(GrpcError);
  expect(error).toMatchObject({ code });
  expect((error as GrpcError).message).toMatch(
    new RegExp(`^Grpc error received for ${PATH} \\(status = ${code}, message = .*\\)$`),
  );
});

test('a unary call fails when its token does not come in time', async () => {
  // The header provider never settles, so no request is sent. This shows that the time limit, 50
  // ms here, also covers the wait for the headers.
  const waiting = new GrpcWebWrapper('127.0.0.1:1', false, () => new Promise(() => {}), 50);
  const call = waiting.makeUnaryRequest(PATH, StringValue, StringValue, { value: 'hello' });
  await expect(call).rejects.toMatchObject({ code: GrpcStatus.DEADLINE_EXCEEDED });
});

test('a stream delivers frames however the bytes arrive, also to handlers registered late', async () => {
  answer = (response) => {
    const bytes = Buffer.concat([message('one'), message('two'), message('three'), ok]);
    let sent = 0;
    const timer = setInterval(() => {
      // The second argument moves sent on after the first was read, so the slices are 0 to 9, 9 to
      // 18 and so on. A frame has a five-byte header and 'one' takes at least five more bytes, so
      // the first slice ends inside a frame. subarray cuts the last slice at the end of the data.
      response.write(bytes.subarray(sent, (sent += 9)));
      if (sent < bytes.length) return;
      clearInterval(timer);
      response.end();
    }, 1);
  };
  const handle = await client.makeServerStreamingRequest(PATH, StringValue, StringValue, { value: '' });
  // Lets a microtask pass before the handlers are registered, which makes them late.
  await Promise.resolve();
  await expect(collect(handle)).resolves.toEqual(['one', 'two', 'three', 'end']);
});

test('a stream that stops without a status fails after what it delivered', async () => {
  answer = (response) => response.end(message('one'));
  const handle = await client.makeServerStreamingRequest(PATH, StringValue, StringValue, { value: '' });
  await expect(collect(handle)).resolves.toEqual([
    'one',
    expect.objectContaining({ code: GrpcStatus.UNKNOWN }),
  ]);
});

test('cancelling a stream ends its request and its delivery', async () => {
  const received: string[] = [];
  // The function given to a Promise runs at once, so answer is set before the request below is
  // sent.
  const closed = new Promise<void>((resolve) => {
    answer = (response) => {
      // Both messages go out in one write, so the second can already be at the client when the
      // first one cancels the stream. It must not be delivered, nor may an end or an error follow.
      response.write(Buffer.concat([message('one'), message('two')]));
      response.on('close', resolve);
    };
  });
  const handle = await client.makeServerStreamingRequest(PATH, StringValue, StringValue, { value: '' });
  handle.onEnd(() => received.push('end'));
  handle.onError(() => received.push('error'));
  handle.onData(({ value }) => {
    received.push(value);
    handle.cancel();
  });
  // The server sees its response close, which proves that the request itself ended and not only
  // the delivery.
  await closed;
  expect(received).toEqual(['one']);
});

test('a two-way call sends its headers, then completed messages, and reads to the status', async () => {
  const seen: string[] = [];
  sockets.once('connection', (socket, request) => {
    seen.push(request.headers['sec-websocket-protocol'] ?? '');
    socket.on('message', (data: Buffer) => {
      // push returns the new length: 1 after the subprotocol, 2 after the headers, 3 after the
      // first message. The answer therefore starts only once all three are there.
      if (seen.push(data.toString()) < 3) return;
      // A trailer frame without a status. It must not end the call, since the message and the
      // status are still to come.
      socket.send(trailers('content-type: application/grpc-web+proto\r\n'));
      socket.send(message('hi'));
      socket.send(ok);
    });
  });
  const handle = await client.makeBidirectionalStreamingRequest(PATH, StringValue, StringValue);
  handle.write({});
  await expect(collect(handle)).resolves.toEqual(['hi', 'end']);
  expect(seen).toEqual([
    'grpc-websockets',
    expect.stringContaining('authorization: Bearer token\r\n'),
    '\0\0\0\0\0\0',
  ]);
});
