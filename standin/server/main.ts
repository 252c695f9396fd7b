/*
 * Starts the server from environment variables and two flags, then prints its address, or the
 * reason for a failed start before it exits with 1. Given a page address, it waits until that page
 * is built.
 */
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { whenBuilt } from './page';
import { startServer } from './server';

const { KINNET_PORT = '8090', KINNET_PAGE }: NodeJS.Dict<string> = process.env;
const flag = { type: 'boolean', default: false } as const;
const { values } = parseArgs({ options: { crowd: flag, still: flag } });

startServer({
  port: Number(KINNET_PORT),
  page: KINNET_PAGE === undefined ? { folder: join(__dirname, '../../dist/web') } : { address: KINNET_PAGE },
  scripted: !values.still,
  crowd: values.crowd,
  secureDoor: true,
}).then(
  async ({ origin }) => {
    if (KINNET_PAGE !== undefined) await whenBuilt(KINNET_PAGE);
    const address = origin.replace('127.0.0.1', 'localhost');
    console.log(`\nKinnet is running at ${address}\n`);
    // `process.send` exists only if a parent process opened a message channel to this one, hence
    // the optional call.
    process.send?.({ address });
  },
  (error: NodeJS.ErrnoException) => {
    const reasons: NodeJS.Dict<string> = {
      EADDRINUSE: 'or the next one is taken',
      ERR_SOCKET_BAD_PORT: 'is no port',
    };
    const reason = reasons[error.code ?? ''];
    console.error(reason ? `Port ${KINNET_PORT} ${reason}: name another in KINNET_PORT.` : error);
    process.exit(1);
  },
);
