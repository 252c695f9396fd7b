/*
 * Answers gRPC-Web calls by looking up a method by its path, decoding the request, running the
 * implementation and framing what it returns. Services are registered with `add`; `answer` is a
 * generator, so a call makes progress only while its frames are being taken. Failures do not
 * escape as exceptions but become the status in the last frame, and decoding errors travel the
 * same way, as a `Refusal` thrown from inside the request stream.
 */
import { frame, FrameReader, TRAILER_FLAG } from '#/net/frames';
import { GrpcStatus } from '#/net/GrpcError';
import { Refusal } from './world/refusal';

/**
 * Parameters of type `never` let generated codecs of different message types fit this one
 * interface; the price is the casts in `encode`.
 */
interface Codec {
  encode(message: never): { finish(): Uint8Array };
  decode(input: Uint8Array): unknown;
  fromPartial(object: never): unknown;
}
interface Method {
  name: string;
  requestType: Codec;
  requestStream: boolean;
  responseType: Codec;
  responseStream: boolean;
}
interface Definition {
  fullName: string;
  methods: Readonly<Record<string, Method>>;
}

type Received<M extends Method> = ReturnType<M['requestType']['decode']>;
/**
 * Typed by what `fromPartial` takes, so an implementation may leave out fields and `encode`
 * completes the message.
 */
type Answered<M extends Method> = Parameters<M['responseType']['fromPartial']>[0];

export interface Caller {
  /** The account that makes the call. */
  playerId: string;
  /** The server's address as the caller knows it. */
  origin: string;
  /** Aborted when the caller has gone. */
  signal: AbortSignal;
}
export type Identify = (headers: Headers) => string;

/** A service's methods; those left out answer UNIMPLEMENTED. */
export type Implementation<D extends Definition> = {
  [K in keyof D['methods']]?: (
    request: D['methods'][K]['requestStream'] extends true
      ? AsyncIterable<Received<D['methods'][K]>>
      : Received<D['methods'][K]>,
    caller: Caller,
  ) => D['methods'][K]['responseStream'] extends true
    ? AsyncIterable<Answered<D['methods'][K]>> | Iterable<Answered<D['methods'][K]>>
    : Answered<D['methods'][K]>;
};

interface Route {
  method: Method;
  run: (request: unknown, caller: Caller) => unknown;
}
export interface IncomingCall {
  path: string;
  headers: Headers;
  origin: string;
  signal: AbortSignal;
  /** The body in pieces of any size. */
  body: AsyncIterable<Uint8Array>;
}

/** Answers gRPC-Web calls from generated service definitions, whatever carries the bytes. */
export class GrpcWebServices {
  private readonly routes = new Map<string, Route>();

  add<D extends Definition>(definition: D, implementation: Implementation<D>): this {
    for (const [key, method] of Object.entries(definition.methods)) {
      // The function is taken off its object and later called on its own, so an implementation
      // cannot reach its neighbours through `this`.
      const run = implementation[key] as Route['run'] | undefined;
      // The path uses the method's own name, not the key in the definition: service `a.Chat` with
      // method `Send` is found at `/a.Chat/Send`. Adding the same path again replaces the earlier
      // route.
      if (run) this.routes.set(`/${definition.fullName}/${method.name}`, { method, run });
    }
    return this;
  }

  /** The frames of the answer; the last one carries the status. */
  async *answer(call: IncomingCall, identify: Identify): AsyncGenerator<Uint8Array> {
    try {
      const route = this.routes.get(call.path);
      if (!route) throw new Refusal(GrpcStatus.UNIMPLEMENTED, `${call.path} is not served`);
      // The caller is identified before the body is read, because `decodeAll` starts only when its
      // first request is asked for. A `Refusal` thrown by `identify` becomes the status of the
      // call.
      const caller = { playerId: identify(call.headers), origin: call.origin, signal: call.signal };
      const { method, run } = route;
      const requests = decodeAll(method.requestType, call.body);
      // A streaming method receives the requests as they arrive; another one waits for the first,
      // and later ones are not read.
      const answer = run(method.requestStream ? requests : await first(requests), caller);
      if (method.responseStream) {
        // `for await` takes plain iterables too, so an implementation may return an array.
        for await (const message of answer as AsyncIterable<unknown>)
          yield encode(method.responseType, message);
      } else {
        // The answer is encoded without being awaited, so such a method has to return the message
        // itself, not a promise.
        yield encode(method.responseType, answer);
      }
      yield trailer(GrpcStatus.OK, '');
    } catch (error) {
      // A refusal's text is meant for the caller. Other errors go to the log, and the caller gets
      // a general text. Messages already sent stay valid; the trailer still follows them.
      if (error instanceof Refusal) {
        yield trailer(error.status, error.message);
      } else {
        console.error(`${call.path} failed:`, error);
        yield trailer(GrpcStatus.INTERNAL, 'The server failed; its log says why');
      }
    }
  }
}

async function* decodeAll(type: Codec, body: AsyncIterable<Uint8Array>): AsyncGenerator<unknown> {
  // One reader for the whole body, since a message may be spread over several pieces.
  const frames = new FrameReader();
  for await (const chunk of body) {
    for (const { data } of frames.push(chunk)) {
      let request: unknown;
      // Only the decoding is wrapped, so unreadable bytes are reported as the caller's mistake,
      // while a failure of the body itself ends as INTERNAL.
      try {
        request = type.decode(data);
      } catch (error) {
        throw new Refusal(GrpcStatus.INVALID_ARGUMENT, `The request cannot be read: ${String(error)}`);
      }
      yield request;
    }
  }
}

async function first(requests: AsyncGenerator<unknown>): Promise<unknown> {
  const next = await requests.next();
  if (next.done) throw new Refusal(GrpcStatus.INVALID_ARGUMENT, 'The call holds no request');
  return next.value;
}

function encode(type: Codec, message: unknown): Uint8Array {
  return frame(0, type.encode(type.fromPartial(message as never) as never).finish());
}

function trailer(status: GrpcStatus, message: string): Uint8Array {
  // Encoding the message keeps it on one line; a line break in it would otherwise begin another
  // trailer field.
  const text = `grpc-status: ${status}\r\ngrpc-message: ${encodeURIComponent(message)}\r\n`;
  return frame(TRAILER_FLAG, new TextEncoder().encode(text));
}
