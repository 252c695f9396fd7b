/*
 * Makes unary, server-streaming and two-way calls in gRPC-Web frames. The first two kinds go
 * through fetch in exchange, the third over a WebSocket. Either way the received bytes reach an
 * AnswerReader, which passes messages to a callback, gathers trailers and decides at its end
 * whether the call succeeded. Both streaming kinds give their reading loop to a StreamCall, along
 * with a function that aborts the request or closes the socket. Each call has its own abort
 * controller or socket, so calls do not disturb each other.
 */
import type { DeepPartial } from '#/base/message';
import { toError } from '#/base/toError';
import { ANSWER_MS, withDeadline } from '#/base/withDeadline';
import { frame, FrameReader, TRAILER_FLAG } from './frames';
import {
  callError,
  checkStatus,
  type CallHeaders,
  GrpcStatus,
  parseTrailers,
  statusOfHttp,
} from './GrpcError';
import { type BidiStreamHandle, type ServerStreamHandle, StreamCall } from './streamHandles';

/** What calls need of a generated message type. */
export interface MessageType<T> {
  encode(message: T): { finish(): Uint8Array<ArrayBuffer> };
  decode(data: Uint8Array): T;
  fromPartial(message: DeepPartial<T>): T;
}

/**
 * These are spread first, so a caller's header of the same name wins. Object keys are
 * case-sensitive, so an override needs the same lower-case spelling.
 */
const CALL_HEADERS: CallHeaders = {
  'content-type': 'application/grpc-web+proto',
  accept: 'application/grpc-web+proto',
  'x-grpc-web': '1',
};

/** Speaks gRPC-Web with one server. Serves any number of calls at a time. */
export class GrpcWebWrapper {
  constructor(
    private readonly address: string,
    private readonly useTls: boolean,
    private readonly headerProvider: () => CallHeaders | Promise<CallHeaders>,
    /** For a call that answers once, and the opening of a two-way call. Streams may stay silent. */
    private readonly answerTimeout = ANSWER_MS,
  ) {}

  async makeUnaryRequest<Req, Res>(
    path: string,
    requestType: MessageType<Req>,
    responseType: MessageType<Res>,
    request: Req,
    metadata?: CallHeaders,
  ): Promise<Res> {
    const abort = new AbortController();
    const answers: Res[] = [];
    // Fetching the headers is part of the timed work, so a token that never comes also ends in
    // DEADLINE_EXCEEDED. If the headers arrive after that, the signal is already aborted and fetch
    // rejects at once.
    const exchange = async () => {
      const headers = await this.headers(metadata);
      await this.exchange(path, headers, requestType.encode(request).finish(), abort.signal, (data) =>
        answers.push(responseType.decode(data)),
      );
    };
    await this.withTimeout(path, exchange(), () => abort.abort());
    // Reached only after the status OK. The first message counts and further ones are ignored; an
    // OK with no message at all becomes INTERNAL.
    const [answer] = answers;
    if (answer === undefined) throw callError(path, GrpcStatus.INTERNAL, 'the response holds no message');
    return answer;
  }

  async makeServerStreamingRequest<Req, Res>(
    path: string,
    requestType: MessageType<Req>,
    responseType: MessageType<Res>,
    request: Req,
    metadata?: CallHeaders,
  ): Promise<ServerStreamHandle<Res>> {
    // Awaited before there is a handle, so a failing header provider rejects this promise and does
    // not show up as a stream error.
    const headers = await this.headers(metadata);
    const body = requestType.encode(request).finish();
    const abort = new AbortController();
    return new StreamCall<Res>(
      (deliver) =>
        this.exchange(path, headers, body, abort.signal, (data) => deliver(responseType.decode(data))),
      () => abort.abort(),
    );
  }

  /**
   * Browsers and phones cannot stream a request body, so the call travels over a WebSocket with the
   * subprotocol "grpc-websockets": first the headers as text lines, then request frames behind a zero byte.
   */
  async makeBidirectionalStreamingRequest<Req, Res>(
    path: string,
    requestType: MessageType<Req>,
    responseType: MessageType<Res>,
    metadata?: CallHeaders,
  ): Promise<BidiStreamHandle<Req, Res>> {
    const headers = { ...CALL_HEADERS, ...(await this.headers(metadata)) };
    const socket = new WebSocket(`${this.useTls ? 'wss' : 'ws'}://${this.address}${path}`, [
      'grpc-websockets',
    ]);
    // onmessage wraps the data in a Uint8Array at once, which needs an ArrayBuffer. A Blob, the
    // default in browsers, could only be read asynchronously.
    socket.binaryType = 'arraybuffer';
    const opened = new Promise<void>((resolve, reject) => {
      socket.onopen = () => resolve();
      socket.onerror = socket.onclose = () =>
        reject(callError(path, GrpcStatus.UNAVAILABLE, 'the connection failed'));
    });
    await this.withTimeout(path, opened, () => socket.close());
    const headerLines = Object.entries(headers).map(([name, value]) => `${name}: ${value}\r\n`);
    // The headers must be the first thing sent. The handle with write is returned only later, so
    // no message can get ahead of them.
    socket.send(new TextEncoder().encode(headerLines.join('')));

    const chunks = new ChunkQueue();
    // Set in the same turn as the send, with no await between, so no reply can arrive before there
    // is a handler for it.
    socket.onmessage = (event: MessageEvent<ArrayBuffer>) => chunks.push(new Uint8Array(event.data));
    socket.onerror = socket.onclose = () => chunks.close();
    const call = new StreamCall<Res>(
      async (deliver) => {
        const answer = new AnswerReader(path, (data) => deliver(responseType.decode(data)));
        // Ends at the status without waiting for the socket to close. If the socket closes first,
        // next gives undefined after the chunks still queued, and end then throws because no
        // status came.
        while (!answer.isComplete) {
          const chunk = await chunks.next();
          if (chunk === undefined) break;
          answer.push(chunk);
        }
        answer.end();
      },
      () => socket.close(),
    );
    return Object.assign(call, {
      write: (message: DeepPartial<Req>) => {
        const framed = frame(0, requestType.encode(requestType.fromPartial(message)).finish());
        // One byte longer than the frame and filled with zeros, so copying the frame to position 1
        // leaves the leading zero byte in place. An empty message gives a frame of 5 bytes and 6
        // bytes sent.
        const sent = new Uint8Array(framed.length + 1);
        sent.set(framed, 1);
        socket.send(sent);
      },
    });
  }

  private async headers(metadata?: CallHeaders): Promise<CallHeaders> {
    return { ...(await this.headerProvider()), ...metadata };
  }

  /** Sends one request and reads its answer to the end. Rejects unless the call ended with OK. */
  private async exchange(
    path: string,
    headers: CallHeaders,
    message: Uint8Array,
    signal: AbortSignal,
    onMessage: (data: Uint8Array) => void,
  ): Promise<void> {
    const unavailable = (error: unknown) => callError(path, GrpcStatus.UNAVAILABLE, toError(error).message);
    const response = await fetch(`${this.useTls ? 'https' : 'http'}://${this.address}${path}`, {
      method: 'POST',
      headers: { ...CALL_HEADERS, ...headers },
      body: frame(0, message),
      credentials: 'omit',
      signal,
    }).catch((error: unknown) => {
      throw unavailable(error);
    });
    // Comes before any reading of frames, since the body of a failed HTTP answer need not hold
    // any. A 401, for example, gives UNAUTHENTICATED.
    if (!response.ok) throw callError(path, statusOfHttp(response.status), `HTTP status ${response.status}`);
    const answer = new AnswerReader(path, onMessage);
    // A call that fails before its first message may carry its status in the response headers.
    if (response.headers.has('grpc-status'))
      answer.addTrailers(Object.fromEntries(response.headers.entries()));
    const body = response.body?.getReader();
    while (body) {
      const { done, value } = await body.read().catch((error: unknown) => {
        throw unavailable(error);
      });
      if (done) break;
      answer.push(value);
    }
    // Needed even without a body: a status from the response headers, such as 12, is thrown only
    // here.
    answer.end();
  }

  private async withTimeout<T>(path: string, work: Promise<T>, abandon: () => void): Promise<T> {
    try {
      return await withDeadline(work, this.answerTimeout, () =>
        callError(path, GrpcStatus.DEADLINE_EXCEEDED, 'the server did not answer in time'),
      );
    } catch (error) {
      // Runs after any failure, not only after the deadline, so abandon must bear being called
      // when the work is already over. Aborting a finished request or closing a closed socket does
      // nothing.
      abandon();
      throw error;
    }
  }
}

/** Takes the bytes of one answer apart into messages and the closing status. */
class AnswerReader {
  private readonly frames = new FrameReader();
  private trailers: CallHeaders = {};

  constructor(
    private readonly path: string,
    private readonly onMessage: (data: Uint8Array) => void,
  ) {}

  get isComplete(): boolean {
    return this.trailers['grpc-status'] !== undefined;
  }

  addTrailers(trailers: CallHeaders): void {
    this.trailers = { ...this.trailers, ...trailers };
  }

  push(chunk: Uint8Array): void {
    for (const { flags, data } of this.frames.push(chunk)) {
      // The trailer flag is tested as a bit, while a message must have flags of exactly 0. A frame
      // with flags 1, which marks a compressed message in gRPC, therefore fails the call.
      if (flags & TRAILER_FLAG) this.addTrailers(parseTrailers(data));
      else if (flags === 0) this.onMessage(data);
      else throw callError(this.path, GrpcStatus.INTERNAL, `unexpected frame flags ${flags}`);
    }
  }

  end(): void {
    checkStatus(this.path, this.trailers);
  }
}

/** Received chunks in order, awaited one by one. */
class ChunkQueue {
  private readonly chunks: Uint8Array[] = [];
  private isClosed = false;
  private wake?: () => void;

  push(chunk: Uint8Array): void {
    this.chunks.push(chunk);
    this.wake?.();
  }

  close(): void {
    this.isClosed = true;
    this.wake?.();
  }

  async next(): Promise<Uint8Array | undefined> {
    // Checks again after each wake-up. wake holds a single resolver, so only one next may wait at
    // a time; calling a resolver that is already used up has no effect.
    while (this.chunks.length === 0 && !this.isClosed) {
      await new Promise<void>((resolve) => {
        this.wake = resolve;
      });
    }
    // Chunks that came before the close are still handed out. Closed with two chunks left, the
    // queue gives both and then undefined, which tells the reader to stop.
    return this.chunks.shift();
  }
}
