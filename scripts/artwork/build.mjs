/*
 * Makes the app's artwork: `node scripts/artwork/build.mjs [target …]`, all targets without an argument.
 * Look at the sheets in dist/artwork afterwards. Needs Chromium, pngquant and ffmpeg.
 */
import { execFileSync, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdir, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { animations } from './animations/animations.mjs';
import { drawAnimationSheet } from './animations/animationSheet.mjs';
import { withBrowser } from './browser.mjs';
import { drawIconSheet } from './iconSheet.mjs';
import { backgrounds } from './pictures/backgrounds.mjs';
import { emptyStates } from './pictures/emptyStates.mjs';
import { INTRO, introFrame } from './pictures/intro.mjs';
import { markSquare, splashLogo, wordmark } from './pictures/logos.mjs';
import { glowEffect, loader } from './pictures/marks.mjs';
import { onboarding } from './pictures/onboarding.mjs';

/**
 * The icon and animation sheets go here, apart from the assets that the app itself ships.
 */
const SHEETS = 'dist/artwork';

/** One file, as large as its markup says. */
async function save(renderer, path, markup, scale = 1) {
  // Reads the size from the first width and height that stand next to each other, so the root
  // element has to carry them in this order and as bare numbers. Markup without such a pair makes
  // exec return null, and the destructuring throws.
  const [, width, height] = /width="([\d.]+)" height="([\d.]+)"/.exec(markup);
  await mkdir(dirname(path), { recursive: true });
  // Fractions are allowed, as the renderer rounds the viewport up: a picture 182.5 points high
  // gets 183, which is 549 pixels at scale 3.
  await renderer.save(path, markup, { width: Number(width), height: Number(height), scale });
}

/** Sharp on every screen; the web build takes one file for each picture. */
const PICTURE_SCALE = 3;

async function savePicture(renderer, name, markup) {
  const path = `assets/${name}.png`;
  await save(renderer, path, markup, PICTURE_SCALE);
  // Has to follow the awaited save, because pngquant reads the finished file and writes its result
  // over it. The call blocks, and a failing exit status throws and ends the build.
  shrink(path);
}

/** Leaves a palette of 256 colours. */
const shrink = (path) => execFileSync('pngquant', ['--force', '--strip', '--output', path, path]);

/**
 * The keys are the names accepted on the command line, and their order is the order of a full run.
 */
const targets = {
  icons: (renderer) => drawIconSheet(renderer, `${SHEETS}/icons.png`),

  async animations(renderer) {
    for (const [name, document] of Object.entries(animations)) {
      await writeFile(`assets/animations/${name}.json`, JSON.stringify(document));
    }
    await drawAnimationSheet(renderer, `${SHEETS}/animations.png`, animations);
  },

  async backgrounds(renderer) {
    // These names bring their own ending, which decides between JPEG and PNG in the renderer. They
    // stay at scale 1 and skip the palette.
    for (const [name, markup] of Object.entries(backgrounds))
      await save(renderer, `assets/backgrounds/${name}`, markup);
  },

  async pictures(renderer) {
    // Each key is a path below assets without its ending.
    const pictures = {
      ...inFolder('empty', emptyStates),
      ...inFolder('onboarding', onboarding),
      'loader/circle_loader_36': loader(36, 4),
      'loader/circle_loader_20': loader(20, 2.5),
      'logos/logo_kinnet': wordmark(),
      'logos/logo_splash': splashLogo(),
    };
    for (const [name, markup] of Object.entries(pictures)) await savePicture(renderer, name, markup);
    // Soft light needs every shade, and no more points than this.
    await save(renderer, 'assets/empty/glow_effect.png', glowEffect(210));
    await save(renderer, 'assets/empty/glow_effect_small.png', glowEffect(140));
  },

  /** What the phone and the browser show outside the app. */
  async app(renderer) {
    await save(renderer, 'assets/app/icon.png', markSquare(1024, 560, true));
    shrink('assets/app/icon.png');
    await save(renderer, 'assets/app/adaptive_foreground.png', markSquare(432, 190));
    await save(renderer, 'assets/app/boot_splash.png', markSquare(288, 140), PICTURE_SCALE);
    await save(renderer, 'assets/app/favicon.png', markSquare(48, 46));
  },

  async intro(renderer) {
    const { width, height, scale, seconds, framesPerSecond } = INTRO;
    // The still is the film's last moment, second 6, at the same 1080 by 1560 pixels, so it can
    // take over from the video without a jump.
    await save(renderer, 'assets/backgrounds/splash_bg.png', introFrame(seconds), scale);
    shrink('assets/backgrounds/splash_bg.png');
    await mkdir('assets/videos', { recursive: true });
    // The arguments are split at single spaces, so none of them may contain one. ffmpeg reads the
    // PNG stream from its standard input.
    const encoder = spawn(
      'ffmpeg',
      `-y -v error -f image2pipe -framerate ${framesPerSecond} -i - -an -c:v libx264 -preset veryslow -crf 23 -aq-mode 3 -vf scale=out_color_matrix=bt709 -colorspace bt709 -color_primaries bt709 -color_trc bt709 -pix_fmt yuv420p -movflags +faststart assets/videos/Video.mp4`.split(
        ' ',
      ),
      { stdio: ['pipe', 'inherit', 'inherit'] },
    );
    // Both ends count: 6 seconds at 30 frames make 181, and frame 180 falls exactly on second 6.
    const frames = seconds * framesPerSecond + 1;
    await renderer.film(
      { width, height, scale, frames, draw: (i) => introFrame(i / framesPerSecond) },
      async (frame) => {
        // A full pipe makes write return false. Waiting for the drain holds back the next frame,
        // since film awaits this callback, and keeps pictures from piling up in memory.
        if (!encoder.stdin.write(frame)) await once(encoder.stdin, 'drain');
      },
    );
    // Closing the input tells ffmpeg that no more frames follow; without it the wait below would
    // not end.
    encoder.stdin.end();
    const [status] = await once(encoder, 'close');
    // A process ended by a signal reports null, which counts as a failure here too.
    if (status !== 0) throw new Error(`ffmpeg ended with ${status}`);
  },
};

function inFolder(folder, pictures) {
  return Object.fromEntries(Object.entries(pictures).map(([name, markup]) => [`${folder}/${name}`, markup]));
}

const chosen = process.argv.length > 2 ? process.argv.slice(2) : Object.keys(targets);
/**
 * Checked before the browser starts, so a mistyped name ends the run with nothing drawn.
 */
const unknown = chosen.filter((name) => !(name in targets));
if (unknown.length > 0)
  throw new Error(`Unknown target ${unknown.join(', ')}; there are ${Object.keys(targets).join(', ')}`);

// Needed up front because the icon sheet goes straight to the renderer, which makes no folders.
await mkdir(SHEETS, { recursive: true });
await withBrowser(async (renderer) => {
  // One target after the other; the first failure skips the rest, and withBrowser still closes the
  // browser.
  for (const name of chosen) await targets[name](renderer);
});
