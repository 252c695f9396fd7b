import { parseArgs } from 'node:util';
import { startServer } from './server';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '8090' },
    page: { type: 'string' },
    'no-script': { type: 'boolean', default: false },
    crowd: { type: 'boolean', default: false },
  },
});

startServer({
  port: Number(values.port),
  pageFolder: values.page,
  scripted: !values['no-script'],
  crowd: values.crowd,
  secureDoor: true,
}).then(
  ({ origin }) => console.log(`Kinnet is at ${origin.replace('127.0.0.1', 'localhost')}`),
  (error: NodeJS.ErrnoException) => {
    const isTaken = error.code === 'EADDRINUSE';
    console.error(
      isTaken ? `Port ${values.port} or the one after it is taken; choose another with --port` : error,
    );
    process.exitCode = 1;
  },
);
