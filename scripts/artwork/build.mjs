/*
 * Makes the app's artwork: `node scripts/artwork/build.mjs [target …]`, all targets without an argument.
 * Look at the sheets in dist/artwork afterwards. Needs Chromium, and ffmpeg and pngquant for some targets.
 */
import { mkdir, writeFile } from 'node:fs/promises';
import { animations } from './animations/animations.mjs';
import { drawAnimationSheet } from './animations/animationSheet.mjs';
import { withBrowser } from './browser.mjs';
import { drawIconSheet } from './iconSheet.mjs';

const SHEETS = 'dist/artwork';

const targets = {
  icons: (renderer) => drawIconSheet(renderer, `${SHEETS}/icons.png`),

  async animations(renderer) {
    for (const [name, document] of Object.entries(animations)) {
      await writeFile(`assets/animations/${name}.json`, JSON.stringify(document));
    }
    await drawAnimationSheet(renderer, `${SHEETS}/animations.png`, animations);
  },
};

const chosen = process.argv.length > 2 ? process.argv.slice(2) : Object.keys(targets);
const unknown = chosen.filter((name) => !(name in targets));
if (unknown.length > 0)
  throw new Error(`Unknown target ${unknown.join(', ')}; there are ${Object.keys(targets).join(', ')}`);

await mkdir(SHEETS, { recursive: true });
await withBrowser(async (renderer) => {
  for (const name of chosen) await targets[name](renderer);
});
