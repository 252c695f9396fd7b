// Writes what the Android shell packs to dist/android: the script bundle as Hermes bytecode in assets/, pictures, fonts
// and film in res/. The source map stands beside them.
import { rmSync } from 'node:fs';
import { join } from 'node:path';
import { root, run } from './workspace.mjs';

const folder = 'dist/android';
const bundle = 'index.android.bundle';

rmSync(join(root, folder), { recursive: true, force: true });
const { code } = await run('expo', [
  'export:embed',
  ...['--platform', 'android', '--entry-file', 'index.ts'],
  ...['--dev', 'false', '--bytecode', 'true'],
  ...['--bundle-output', `${folder}/assets/${bundle}`, '--assets-dest', `${folder}/res`],
  ...['--sourcemap-output', `${folder}/${bundle}.map`],
]);
process.exit(code);
