// Every check of the project. Independent ones run side by side; each prints its output when it ends.
import { mkdirSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { availableParallelism, totalmem } from 'node:os';
import { dirname, join } from 'node:path';
import { provideBrowser } from './browser.mjs';
import { root, run } from './workspace.mjs';
import { buildWeb } from './webBuild.mjs';

const total = { passed: 0, failed: 0 };

function report(name, startedAt, { passed, failed, output }) {
  total.passed += passed;
  total.failed += failed;
  const seconds = ((Date.now() - startedAt) / 1000).toFixed(0);
  console.log(`${failed ? '✗' : '✓'} ${name} (${seconds} s)`);
  if (failed) console.log(output.trim());
}

/** A check that passes or fails as a whole. */
async function check(name, work) {
  const startedAt = Date.now();
  const { code, output } = await work();
  report(name, startedAt, { passed: code === 0 ? 1 : 0, failed: code === 0 ? 0 : 1, output });
  return code === 0;
}

const tool =
  (command, ...args) =>
  () =>
    run(command, args, { quiet: true });

/** Test suites count test by test; one that runs no test has failed. */
async function suite(name, projects, { workers, env } = {}) {
  const startedAt = Date.now();
  const resultFile = join(root, 'dist', `${name}.json`);
  mkdirSync(dirname(resultFile), { recursive: true });
  rmSync(resultFile, { force: true });
  const args = ['--selectProjects', ...projects, '--json', '--outputFile', resultFile];
  if (workers) args.push('--maxWorkers', String(workers));
  const { code, output } = await run('jest', args, { quiet: true, env });
  let passed = 0;
  let failed = 0;
  try {
    const result = JSON.parse(readFileSync(resultFile, 'utf8'));
    passed = result.numPassedTests;
    failed = result.numFailedTests + result.numRuntimeErrorTestSuites;
  } catch {
    // No result file: the exit code and the output tell what happened.
  }
  if (failed === 0 && (code !== 0 || passed === 0)) failed = 1;
  report(name, startedAt, { passed, failed, output: passed ? output : `${output}\nNo test ran.` });
}

/** The phone's bundle holds the product with its assets, and nothing of the world that stands in for the outside. */
async function androidBundle() {
  const { code, output } = await run('node', ['scripts/androidBuild.mjs'], { quiet: true });
  if (code !== 0) return { code, output };
  const folder = join(root, 'dist/android');
  const { sources } = JSON.parse(readFileSync(join(folder, 'index.android.bundle.map'), 'utf8'));
  const files = readdirSync(folder, { recursive: true });
  const strangers = sources.filter((source) => /(^|\/)standin\//.test(source));
  const isMissingFrom = (paths) => (end) => !paths.some((path) => path.endsWith(end));
  const missing = [
    ...['src/app/App.tsx'].filter(isMissingFrom(sources)),
    ...['index.android.bundle', '.png', '.ttf', '.mp4'].filter(isMissingFrom(files)),
  ];
  return {
    code: strangers.length + missing.length,
    output: `The Android bundle holds ${strangers.join(', ') || 'no strangers'} and lacks ${missing.join(', ') || 'nothing'}.`,
  };
}

/** Each journey has a browser of its own, with up to three pages. */
const BROWSER_MEMORY = 2 * 1024 ** 3;
const browsers = Math.max(1, Math.min(availableParallelism() - 1, Math.floor(totalmem() / BROWSER_MEMORY)));

const journeys = async () => {
  const built = await check('web build', buildWeb);
  if (!built) return;
  const browser = await provideBrowser();
  if (browser)
    return suite('journeys', ['journeys'], { workers: browsers, env: { KINNET_CHROMIUM: browser } });
  return check('journeys', () => ({
    code: 1,
    output: 'No Chromium found. Install it, or name its program in KINNET_CHROMIUM.',
  }));
};

await Promise.all([
  check('types', tool('tsc', '--noEmit')),
  check('lint', tool('eslint', '.', '--max-warnings', '0')),
  check('format', tool('prettier', '--check', '.')),
  suite('unit tests', ['logic', 'screens']),
]);
await Promise.all([journeys(), check('Android bundle', androidBundle)]);

console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed ? 1 : 0);
