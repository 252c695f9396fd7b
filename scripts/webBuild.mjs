import { run, whenChanged } from './workspace.mjs';

const sources = [
  'index.ts',
  'src',
  'assets',
  'public',
  'standin/shell',
  'app.json',
  'babel.config.cjs',
  'metro.config.cjs',
];

/** Exports as plain values, not as functions that look each one up anew: a tenth less script to read at the start. */
const env = { EXPO_UNSTABLE_LIVE_BINDINGS: '0' };

/** Builds the page into dist/web when its sources changed. */
export const buildWeb = () =>
  whenChanged('dist/web/.made-from', [...sources, 'package-lock.json'], () =>
    run('expo', ['export', '--platform', 'web', '--output-dir', 'dist/web'], { quiet: true, env }),
  );
