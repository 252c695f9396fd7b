// Makes a fresh clone ready: packages and generated message code. Does nothing when all is there.
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fail, root, run, whenChanged } from './workspace.mjs';

const readJson = (path) => JSON.parse(readFileSync(join(root, path), 'utf8'));

function checkNode() {
  const wanted = readJson('package.json').engines.node.replace('>=', '');
  const older = process.versions.node.localeCompare(wanted, undefined, { numeric: true }) < 0;
  if (older) fail(`Kinnet needs Node ${wanted} or newer; this is Node ${process.versions.node}.`);
}

/** npm keeps a record of what it installed; packages for other systems are rightly missing from it. */
function packagesAreInstalled() {
  const record = 'node_modules/.package-lock.json';
  if (!existsSync(join(root, record))) return false;
  const installed = readJson(record).packages;
  return Object.entries(readJson('package-lock.json').packages).every(
    ([path, { version, optional }]) => path === '' || optional || installed[path]?.version === version,
  );
}

checkNode();
if (!packagesAreInstalled()) {
  console.log('Installing packages…');
  const { code } = await run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error']);
  if (code !== 0) fail('The packages could not be installed: npm says why above.');
}
const messages = await whenChanged(
  'src/proto/.made-from',
  ['proto', 'buf.yaml', 'buf.gen.yaml', 'scripts/messageCode.mjs', 'package-lock.json'],
  () => run('buf', ['generate']),
);
if (messages.code !== 0) fail('The message definitions in proto/ have an error: see above.');
