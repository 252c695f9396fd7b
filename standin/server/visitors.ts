import type { IncomingMessage, ServerResponse } from 'node:http';

export function hostOf(request: IncomingMessage): string {
  return request.headers.host ?? String(request.headers[':authority'] ?? '');
}

/** Keeps pages from elsewhere out, also those whose name was made to lead here. */
export function isFromThisMachine(request: IncomingMessage): boolean {
  const { origin } = request.headers;
  return isLocal(`http://${hostOf(request)}`) && (origin === undefined || isLocal(origin));
}

/** A page on another port of this machine may call as well, and so may developer-service mode. */
export function allowOtherPorts(request: IncomingMessage, response: ServerResponse): void {
  const { origin } = request.headers;
  if (origin === undefined) return;
  response.setHeader('access-control-allow-origin', origin);
  response.setHeader('vary', 'origin');
  if (request.method !== 'OPTIONS') return;
  response.setHeader('access-control-allow-methods', 'GET, POST');
  response.setHeader('access-control-allow-headers', request.headers['access-control-request-headers'] ?? '');
  response.setHeader('access-control-max-age', '7200');
}

function isLocal(origin: string): boolean {
  return URL.canParse(origin) && ['localhost', '127.0.0.1'].includes(new URL(origin).hostname);
}
