/*
 * Draws a contact sheet of the animations for looking them over, one row each. It builds a single
 * page that contains the player and all animation data, lets each small box stop at its own frame,
 * and hands the page to the renderer to save.
 */
import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';

/**
 * Includes the first and the last frame.
 */
const FRAMES_SHOWN = 12;

/** Every animation as a strip of frames. */
export async function drawAnimationSheet(renderer, path, animations) {
  const player = await readFile(
    createRequire(import.meta.url).resolve('lottie-web/build/player/lottie_light.js'),
    'utf8',
  );
  // With 40 frames the boxes show 0, 4, 7 and so on; the last would be 40 and is held at 39.
  const strips = Object.entries(animations).map(
    ([name, { op }]) =>
      `<section><b>${name}</b>${Array.from({ length: FRAMES_SHOWN }, (_, i) => `<i data-name="${name}" data-frame="${Math.min(op - 1, Math.round((i * op) / (FRAMES_SHOWN - 1)))}"></i>`).join('')}</section>`,
  );
  const markup = `<style>
      body { background: #00071f; color: white; font: 12px sans-serif; }
      section { display: flex; align-items: center; height: 100px; } b { width: 130px; padding-left: 10px; } i { width: 84px; height: 84px; margin: 4px; outline: 1px solid #1a2036; }
    </style>${strips.join('')}<script>${player}</script><script>
      const animations = ${JSON.stringify(animations)};
      for (const container of document.querySelectorAll('i')) {
        const { name, frame } = container.dataset;
        lottie.loadAnimation({ container, animationData: structuredClone(animations[name]), autoplay: false }).goToAndStop(+frame, true);
      }
    </script>`;
  // The width is 140 for the name, 12 times 92 for the frames and 16 for the body's margin.
  await renderer.save(path, markup, { width: 1260, height: strips.length * 100 });
}
