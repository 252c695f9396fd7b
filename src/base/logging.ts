/*
 * Writes titled messages to the console at three levels. The internal loggers check the global
 * flag at each call and print nothing when it is off, while the DEV ones are silent functions.
 * Backend and realtime traffic goes through one helper that can shorten its data before it reaches
 * the internal logger.
 */
import { IF_DEV } from './buildFlags';

export enum LogStyles {
  state = 'state',
  query = 'query',
  bindings = 'bindings',
  network = 'network',
  notifications = 'notifications',
  other = 'other',
  error = 'error',
  warning = 'warning',
  grpcApi = 'grpcApi',
  friends = 'friends',
}

type Log = (title: string, data?: unknown, style?: LogStyles) => void;
type Warn = (title: string, data?: unknown) => void;

const silent = () => {};

function write(level: 'info' | 'warn' | 'error', title: string, data: unknown) {
  // Without data the title stands alone, with no trailing "undefined"; null is still printed.
  if (data === undefined) console[level](title);
  else console[level](title, data);
}

/** The flag is read at each call, so that nothing depends on which module loaded first. */
function internal(level: 'warn' | 'error'): Warn {
  return (title, data) => {
    if (__INTERNAL__) write(level, title, data);
  };
}

/**
 * The style becomes a prefix: "Sent" without a style prints as "[other] Sent".
 */
export const LOG_INTERNAL: Log = (title, data, style = LogStyles.other) => {
  if (__INTERNAL__) write('info', `[${style}] ${title}`, data);
};
export const WARN_INTERNAL = internal('warn');
export const LOG_ERROR_INTERNAL = internal('error');

export const LOG_DEV: Log = IF_DEV(LOG_INTERNAL, silent);
export const WARN_DEV: Warn = IF_DEV(WARN_INTERNAL, silent);
export const LOG_ERROR_DEV: Warn = IF_DEV(LOG_ERROR_INTERNAL, silent);

const COMPACT_LENGTH = 200;

function logMessage(style: LogStyles, title: string, data: unknown, compact: boolean) {
  // Compact data becomes JSON text cut to 200 characters. JSON.stringify gives undefined for
  // undefined, hence the optional call.
  LOG_INTERNAL(title, compact ? JSON.stringify(data)?.slice(0, COMPACT_LENGTH) : data, style);
}

/** One backend call or answer. */
export function logGrpcApi(title: string, data: unknown, compact: boolean): void {
  logMessage(LogStyles.grpcApi, title, data, compact);
}

/** One realtime-messaging frame. */
export function logBindings(title: string, data: unknown, compact: boolean): void {
  logMessage(LogStyles.bindings, title, data, compact);
}
