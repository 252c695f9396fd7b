// Serves the app and its stand-in world on this machine. With --dev, the page reloads as sources change.
import { spawn } from 'node:child_process';
import { createServer } from 'node:net';
import { buildWeb } from './webBuild.mjs';
import { fail, root, run } from './workspace.mjs';

const dev = process.argv.includes('--dev');

function openBrowser(address) {
  // Platforms without an entry, such as linux, fall through to xdg-open.
  const opener = { darwin: 'open', win32: 'explorer' }[process.platform] ?? 'xdg-open';
  const hasDesktop = process.platform !== 'linux' || process.env.DISPLAY || process.env.WAYLAND_DISPLAY;
  // The empty error listener matters: when the opener is not installed, spawn emits 'error', and
  // without a listener that would end the whole command.
  if (hasDesktop && !process.env.CI)
    spawn(opener, [address], { stdio: 'ignore', detached: true }).on('error', () => {});
}

/**
 * Listening on port 0 lets the system pick an unused port. The promise resolves once the probe has
 * closed, so that the port can be bound again.
 */
const findFreePort = () =>
  new Promise((done) => {
    const probe = createServer().listen(0, '127.0.0.1', () => {
      const { port } = probe.address();
      probe.close(() => done(port));
    });
  });

console.log('Preparing the app…');
if (!dev) {
  const { code, output } = await buildWeb();
  if (code !== 0) fail(`${output}\nThe app could not be built.`);
}
/**
 * Without --dev this is false and no port is sought. Expo needs the port as text for its
 * arguments.
 */
const pagePort = dev && String(await findFreePort());
const server = spawn(process.execPath, ['--import', 'tsx', 'standin/server/main.ts'], {
  cwd: root,
  stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
  env: { ...process.env, ...(dev && { KINNET_PAGE: `http://127.0.0.1:${pagePort}` }) },
});
server.on('message', ({ address }) => openBrowser(address));
server.on('exit', (code) => process.exit(code ?? 0));
// A handler here stops the signal from ending this process by itself. The server gets it instead,
// and its exit then ends this command.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => server.kill(signal));
if (dev) {
  await run('expo', ['start', '--localhost', '--port', pagePort], { env: { BROWSER: 'none' } });
  server.kill();
}
