/*
 * Adds measuring and logging to a client by replacing its two request methods on the object
 * itself, and returns that same object. Each layer keeps the methods it finds and calls them from
 * its own, so the layer applied last is the outermost. For streams, observeHandle puts observers
 * between the handle and the caller's handlers. Before an error text becomes a metric value,
 * metricMessage removes player ids from known messages.
 */
import '#/base/buildFlags';
import { logGrpcApi } from '#/base/logging';
import { toError } from '#/base/toError';
import type { GrpcWebWrapper } from './GrpcWebWrapper';
import type { ServerStreamHandle } from './streamHandles';

/** What the measuring layer needs of the metric client. */
export interface CallMetrics {
  addDurationEvent(metric: string, duration: number, value: string, message?: string): void;
}

export type LoggingMode = 'off' | 'compact' | 'full' | 'verbose';

/** Makes the client record how long its calls took. Two-way calls are not measured. */
export function withMetrics(client: GrpcWebWrapper, metrics: CallMetrics): GrpcWebWrapper {
  // Taken before the method is replaced below; looked up later, it would be the replacement
  // calling itself. bind is needed because the method uses this.
  const unary = client.makeUnaryRequest.bind(client);
  const serverStreaming = client.makeServerStreamingRequest.bind(client);

  client.makeUnaryRequest = async (path, ...call) => {
    const start = performance.now();
    try {
      const response = await unary(path, ...call);
      metrics.addDurationEvent('query', performance.now() - start, path);
      return response;
    } catch (error) {
      metrics.addDurationEvent('query_error', performance.now() - start, path, metricMessage(path, error));
      throw error;
    }
  };

  client.makeServerStreamingRequest = async (path, ...call) => {
    const start = performance.now();
    const handle = await serverStreaming(path, ...call);
    let hasEnded = false;
    return observeHandle(handle, {
      onEnd: () => {
        // The time runs from before the stream was opened to its end. The flag keeps a repeated
        // end from being recorded twice, while errors are recorded each time.
        if (!hasEnded) metrics.addDurationEvent('query', performance.now() - start, path);
        hasEnded = true;
      },
      onError: (error) =>
        metrics.addDurationEvent('query_error', performance.now() - start, path, metricMessage(path, error)),
    });
  };
  return client;
}

/** Makes the client log its calls in internal builds. Two-way calls are not logged. */
export function withLogging(client: GrpcWebWrapper, mode: LoggingMode = 'full'): GrpcWebWrapper {
  // The client comes back unchanged in tests and outside internal builds, so it can be passed
  // through here in any build.
  if (!__INTERNAL__ || __TEST__) return client;
  const unary = client.makeUnaryRequest.bind(client);
  const serverStreaming = client.makeServerStreamingRequest.bind(client);

  const logRequest = (path: string, params: unknown) => {
    // Only 'verbose' logs a call when it starts. The other modes lose nothing by it, since the
    // parameters are logged again with the outcome.
    if (mode === 'verbose') logGrpcApi(`${path} ->`, { params }, false);
  };
  const logOutcome = (path: string, outcome: object) => {
    // For a call of /a.B/C, 'verbose' labels the outcome "/a.B/C <-", while 'full' and 'compact'
    // use the bare path.
    if (mode !== 'off') logGrpcApi(mode === 'verbose' ? `${path} <-` : path, outcome, mode === 'compact');
  };

  client.makeUnaryRequest = async (path, requestType, responseType, params, metadata) => {
    logRequest(path, params);
    try {
      const value = await unary(path, requestType, responseType, params, metadata);
      logOutcome(path, { params, value });
      return value;
    } catch (error) {
      logOutcome(path, { params, error });
      throw error;
    }
  };

  client.makeServerStreamingRequest = async (path, requestType, responseType, params, metadata) => {
    logRequest(path, params);
    const handle = await serverStreaming(path, requestType, responseType, params, metadata);
    return observeHandle(handle, {
      onData: (value) => logOutcome(path, { params, value }),
      onEnd: () => logOutcome(path, { params, status: 'Stream ended' }),
      onError: (error) => logOutcome(path, { params, error }),
    });
  };
  return client;
}

interface StreamObservers<Res> {
  /**
   * Optional because measuring ignores single messages; the handle's own onData then stays as it
   * was.
   */
  onData?: (message: Res) => void;
  onEnd: () => void;
  onError: (error: unknown) => void;
}

/** A handle holds one handler for each event, so the observers take its place and call the next handler on. */
function observeHandle<Res>(
  handle: ServerStreamHandle<Res>,
  observers: StreamObservers<Res>,
): ServerStreamHandle<Res> {
  const { onData, onEnd, onError } = observers;
  // The argument is evaluated before the assignment, so the handle's earlier onData gets the
  // observer and the caller gets the new one. With two layers, the inner one observes first, then
  // the outer one, then the caller's handler runs.
  if (onData) handle.onData = observeFirst(handle.onData.bind(handle), onData);
  handle.onEnd = observeFirst(handle.onEnd.bind(handle), onEnd);
  handle.onError = observeFirst(handle.onError.bind(handle), onError);
  return handle;
}

function observeFirst<Received extends unknown[]>(
  register: (handler: (...received: Received) => void) => void,
  observe: (...received: Received) => void,
): (handler: (...received: Received) => void) => void {
  // Filled when the caller registers a handler. Registering again replaces it, which keeps the
  // rule of one handler for each event.
  let next: ((...received: Received) => void) | undefined;
  register((...received) => {
    observe(...received);
    next?.(...received);
  });
  return (handler) => {
    next = handler;
  };
}

/**
 * Both constants must stand above the map, which is built as the module loads. hidePlayerId may
 * stand below it, because function declarations are hoisted.
 */
const FOLLOW_SERVICE = '/pelk.social.follow.v1.FollowService';
const NO_SUCH_ID = "details = ([(20004, 'pelk::GrpcFollowError', 'NO_SUCH_ID - No such ID')])";

/** Messages that name a player would make every player a metric value of its own. */
const errorMessageTransformers: ReadonlyMap<string, (message: string) => string> = new Map([
  hidePlayerId(`${FOLLOW_SERVICE}/ListFollowedPlayersStreaming`, "doesn't exist)"),
  hidePlayerId(`${FOLLOW_SERVICE}/FollowPlayer`, `doesn't exist, ${NO_SUCH_ID})`),
]);

function hidePlayerId(path: string, ending: string): [string, (message: string) => string] {
  // Repeats the wording of callError with status 9, FAILED_PRECONDITION. "... message = Pid 123
  // doesn't exist)" becomes "... message = Pid <PID> doesn't exist)". Both the start and the end
  // must match, or the message stays as it is.
  const beginning = `Grpc error received for ${path} (status = 9, message = Pid`;
  return [
    path,
    (message) =>
      message.startsWith(beginning) && message.endsWith(ending) ? `${beginning} <PID> ${ending}` : message,
  ];
}

function metricMessage(path: string, error: unknown): string {
  const message = toError(error).message;
  // A path without an entry in the map gives undefined here, and the message is then used
  // unchanged.
  return errorMessageTransformers.get(path)?.(message) ?? message;
}
