import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import { request as requestFrom, type IncomingMessage, type ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
import type { Duplex } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { sleep } from '#/base/sleep';
import { GrpcStatus } from '#/net/GrpcError';
import { Refusal } from './world/refusal';

/** Where the web page comes from: a folder, or the address of a bundler that builds it as its sources change. */
export type Page = { folder: string } | { address: string };

const TYPES: Readonly<Record<string, string>> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
  '.mp4': 'video/mp4',
};

const ASK_AGAIN_MS = 500;

export async function sendPage(
  page: Page,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  if ('folder' in page) return sendFile(page.folder, request.url ?? '/', response);
  const forwarded = forward(page.address, request);
  forwarded.on('response', (answer) => {
    response.writeHead(answer.statusCode ?? 502, answer.headers);
    answer.pipe(response);
  });
  forwarded.on('error', () =>
    // The browser asks again by itself.
    response.writeHead(502, { refresh: '1' }).end('The page is being prepared'),
  );
  request.pipe(forwarded);
}

/** Resolves when the bundler has built the page and its script. */
export async function whenBuilt(address: string): Promise<void> {
  const load = (path: string) =>
    fetch(address + path)
      .then((answer) => answer.text())
      .catch(() => '');
  for (;;) {
    const script = /<script src="([^"]+)/.exec(await load('/'))?.[1];
    if (script && (await load(script))) return;
    await sleep(ASK_AGAIN_MS);
  }
}

/** Leads a socket of the page's own, such as its live reload, to the bundler. */
export function connectPage(address: string, request: IncomingMessage, socket: Duplex): void {
  const forwarded = forward(address, request).end();
  forwarded.on('error', () => socket.destroy());
  forwarded.on('upgrade', ({ rawHeaders }, bundler) => {
    const headers = rawHeaders.map((text, index) => text + (index % 2 ? '\r\n' : ': ')).join('');
    socket.write(`HTTP/1.1 101 Switching Protocols\r\n${headers}\r\n`);
    socket.on('error', () => bundler.destroy());
    bundler.on('error', () => socket.destroy());
    bundler.pipe(socket).pipe(bundler);
  });
}

function forward(address: string, { method, url, headers }: IncomingMessage) {
  const { host } = new URL(address);
  const origin = headers.origin === undefined ? {} : { origin: address };
  return requestFrom(address + url, { method, headers: { ...headers, ...origin, host } });
}

function readPath(url: string): string {
  try {
    return decodeURIComponent(new URL(url, 'http://page').pathname);
  } catch {
    throw new Refusal(GrpcStatus.INVALID_ARGUMENT, 'The address is malformed');
  }
}

/** A path without an ending is a place inside the app and gets the page itself. */
async function sendFile(folder: string, url: string, response: ServerResponse): Promise<void> {
  const path = readPath(url);
  const name = extname(path) === '' ? 'index.html' : normalize(path);
  const file = join(folder, name);
  const found = file.startsWith(join(folder, '/')) ? await stat(file).catch(() => undefined) : undefined;
  if (!found?.isFile()) {
    response.writeHead(404).end(`There is no ${path}`);
    return;
  }
  response.writeHead(200, {
    'content-type': TYPES[extname(file)] ?? 'application/octet-stream',
    'content-length': found.size,
    // Built files carry their fingerprint in the name; the page that names them does not.
    'cache-control': name === 'index.html' ? 'no-cache' : 'max-age=31536000, immutable',
  });
  await pipeline(createReadStream(file), response);
}
