/**
 * Turns the outcome of a call into a plain return or a thrown GrpcError. Trailer bytes become a
 * map with lower-case names in parseTrailers, and checkStatus reads the status from such a map and
 * throws unless it is 0. A failed HTTP answer is translated by statusOfHttp instead. callError
 * puts the path and the status number into the message text.
 */
export enum GrpcStatus {
  OK = 0,
  CANCELLED = 1,
  UNKNOWN = 2,
  INVALID_ARGUMENT = 3,
  DEADLINE_EXCEEDED = 4,
  NOT_FOUND = 5,
  ALREADY_EXISTS = 6,
  PERMISSION_DENIED = 7,
  RESOURCE_EXHAUSTED = 8,
  FAILED_PRECONDITION = 9,
  ABORTED = 10,
  OUT_OF_RANGE = 11,
  UNIMPLEMENTED = 12,
  INTERNAL = 13,
  UNAVAILABLE = 14,
  DATA_LOSS = 15,
  UNAUTHENTICATED = 16,
}

export type CallHeaders = Readonly<Record<string, string>>;

/** A call that did not end with the status OK. */
export class GrpcError extends Error {
  readonly error: string;

  constructor(
    message: string,
    readonly code: GrpcStatus,
    readonly trailers: CallHeaders,
  ) {
    super(message);
    this.name = 'GrpcError';
    this.error = message;
  }
}

export function callError(
  path: string,
  code: GrpcStatus,
  message: string,
  trailers: CallHeaders = {},
): GrpcError {
  // callLayers.ts matches the start of this text, up to "(status = 9, message = Pid", to keep
  // player ids out of metrics. Change the wording in both places together.
  return new GrpcError(
    `Grpc error received for ${path} (status = ${code}, message = ${message})`,
    code,
    trailers,
  );
}

const HTTP_STATUS: Readonly<Record<number, GrpcStatus>> = {
  400: GrpcStatus.INTERNAL,
  401: GrpcStatus.UNAUTHENTICATED,
  403: GrpcStatus.PERMISSION_DENIED,
  404: GrpcStatus.UNIMPLEMENTED,
  429: GrpcStatus.UNAVAILABLE,
  502: GrpcStatus.UNAVAILABLE,
  503: GrpcStatus.UNAVAILABLE,
  504: GrpcStatus.UNAVAILABLE,
};

/** The status a failed HTTP answer without a status of its own stands for. */
export function statusOfHttp(httpStatus: number): GrpcStatus {
  return HTTP_STATUS[httpStatus] ?? GrpcStatus.UNKNOWN;
}

export function parseTrailers(data: Uint8Array): CallHeaders {
  const trailers: Record<string, string> = {};
  for (const line of new TextDecoder().decode(data).split('\r\n')) {
    const colon = line.indexOf(':');
    // The empty piece after the last line break has no colon and is skipped. Only the first colon
    // splits, so a value may contain more of them. A repeated name keeps its last value.
    if (colon > 0) trailers[line.slice(0, colon).trim().toLowerCase()] = line.slice(colon + 1).trim();
  }
  return trailers;
}

/** Throws unless the call ended with OK. A call that ends without a status is broken, never a success. */
export function checkStatus(path: string, trailers: CallHeaders): void {
  const status = trailers['grpc-status'];
  if (status === undefined) {
    throw callError(path, GrpcStatus.UNKNOWN, 'the response ended without a status', trailers);
  }
  const code: GrpcStatus = Number(status);
  if (code !== GrpcStatus.OK) {
    throw callError(path, code, percentDecode(trailers['grpc-message'] ?? ''), trailers);
  }
}

function percentDecode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    // A malformed escape makes decodeURIComponent throw. The raw text is kept then, so that the
    // status error still reaches the caller.
    return text;
  }
}
