// Writes the script bundle that the Android shell runs, with its source map, to dist/android.
import { run } from './workspace.mjs';

const output = ['--output-dir', 'dist/android', '--source-maps'];
const { code } = await run('expo', ['export', '--platform', 'android', ...output]);
process.exit(code);
