// What the commands share: the project's folder, running tools, and noticing changed sources.
// Node's own modules only, since this runs before anything is installed.
import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = resolve(dirname(fileURLToPath(import.meta.url)), '..');

/** Bundling must neither look up outside hosts nor report to anyone. */
const environment = {
  ...process.env,
  EXPO_OFFLINE: '1',
  EXPO_NO_TELEMETRY: '1',
  EXPO_UNSTABLE_HEADLESS: '1',
};

/** Runs a tool of the project (or of the system) in the project's folder; resolves to its exit code and output. */
export function run(command, args, { quiet = false, env = {} } = {}) {
  const local = join(root, 'node_modules', '.bin', command);
  const windows = process.platform === 'win32';
  const child = spawn(existsSync(local) ? local + (windows ? '.cmd' : '') : command, args, {
    cwd: root,
    env: { ...environment, ...env },
    stdio: quiet ? ['ignore', 'pipe', 'pipe'] : 'inherit',
    shell: windows,
  });
  const stop = () => child.kill();
  process.once('exit', stop);
  let output = '';
  child.stdout?.on('data', (text) => (output += text));
  child.stderr?.on('data', (text) => (output += text));
  return new Promise((done) => {
    child.on('error', (error) => done({ code: 1, output: `${output}${command}: ${error.message}\n` }));
    child.on('close', (code) => {
      process.off('exit', stop);
      done({ code: code ?? 1, output });
    });
  });
}

/** Ends the command with one sentence for the person who typed it. */
export function fail(sentence) {
  console.error(`\n${sentence}\n`);
  process.exit(1);
}

function filesBelow(path) {
  if (!existsSync(path)) return [];
  if (!statSync(path).isDirectory()) return [path];
  return readdirSync(path)
    .sort()
    .flatMap((name) => filesBelow(join(path, name)));
}

/** Runs `make` unless the sources are those that its last success was made from; gives its outcome. */
export async function whenChanged(stamp, sources, make) {
  const hash = createHash('sha256');
  for (const source of sources)
    for (const file of filesBelow(join(root, source)))
      hash.update(file.slice(root.length)).update(readFileSync(file));
  const fingerprint = hash.digest('hex');
  const stampFile = join(root, stamp);
  if (existsSync(stampFile) && readFileSync(stampFile, 'utf8') === fingerprint)
    return { code: 0, output: '' };
  const outcome = await make();
  if (outcome.code === 0) {
    mkdirSync(dirname(stampFile), { recursive: true });
    writeFileSync(stampFile, fingerprint);
  }
  return outcome;
}
