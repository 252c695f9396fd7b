/*
 * Draws a catalogue entry as a looping GIF of a requested width. Each frame is an SVG string for
 * one moment of the loop, which resvg turns into pixels; the encoder then joins the frames. Every
 * movement is a function of the moment alone, so frames can be rendered at the same time and in
 * any order.
 */
import { renderAsync } from '@resvg/resvg-js';
import { font } from '../pictures/toPng';
import type { Gif, Motion } from './catalogue';
import { encodeGif } from './encodeGif';

/**
 * With 70 ms each, 14 frames make a loop of 980 ms. The moments run from 0 to 13/14; moment 1
 * would repeat the first frame.
 */
const FRAMES = 14;
const FRAME_MS = 70;

/** Where the word is at a moment of the loop, from 0 to 1. */
const motions: Readonly<Record<Motion, (wave: number, moment: number) => string>> = {
  // The absolute value gives two hops in a loop, and the minus sends them upwards, as y grows
  // downwards in SVG.
  bounce: (wave) => `translate(0 ${-9 * Math.abs(wave)})`,
  // The factors 8π and 6π are four and three whole turns, so the shaking ends where it began and
  // the loop has no jump.
  shake: (_, moment) =>
    `translate(${3 * Math.sin(moment * 8 * Math.PI)} 0) rotate(${3 * Math.cos(moment * 6 * Math.PI)})`,
  pulse: (wave) => `scale(${1 + 0.13 * wave})`,
  sway: (wave) => `rotate(${9 * wave})`,
  fly: (wave, moment) => `translate(${8 * Math.cos(moment * 2 * Math.PI)} ${5 * wave})`,
};

export async function drawGif(gif: Gif, width: number): Promise<Buffer> {
  // `Promise.all` keeps the order of the moments, whichever frame is finished first.
  const frames = await Promise.all(
    Array.from({ length: FRAMES }, (_, index) =>
      renderAsync(frameOf(gif, index / FRAMES), { font, fitTo: { mode: 'width', value: width } }),
    ),
  );
  // The size comes from the rendered picture rather than from `width * ratio`, so it agrees with
  // the number of pixels passed on.
  const [first] = frames;
  if (!first) throw new Error('A GIF needs a frame');
  return encodeGif(
    first.width,
    first.height,
    frames.map(({ pixels }) => pixels),
    FRAME_MS,
  );
}

/** A word before two players' shapes that circle each other. */
function frameOf({ word, motion, colours: [ground, light, accent], ratio }: Gif, moment: number): string {
  const height = Math.round(100 * ratio);
  const angle = moment * 2 * Math.PI;
  const wave = Math.sin(angle);
  const edge = height * 0.62;
  const shape = (side: number, colour: string) =>
    `<rect x="${50 + side * 19 * Math.cos(angle) - edge / 2}" y="${height / 2 + side * 7 * wave - edge / 2}" width="${edge}" height="${edge}" rx="${edge * 0.36}" fill="${colour}" fill-opacity=".62"/>`;
  // A short word is limited by the height, a long one by its letters: GG at height 75 gets 37.5,
  // REMATCH? at height 50 gets 118 / 8 = 14.75 instead of 25.
  const size = Math.min(height * 0.5, 118 / word.length);
  return `<svg xmlns="http://www.w3.org/2000/svg" width="100" height="${height}" viewBox="0 0 100 ${height}">
<path fill="${ground}" d="M0 0h100v${height}H0z"/>${shape(-1, accent)}${shape(1, light)}
<g transform="translate(50 ${height / 2}) ${motions[motion](wave, moment)}"><text y="${size * 0.36}" fill="#fff" stroke="${ground}" stroke-width="${size * 0.16}" stroke-linejoin="round" paint-order="stroke" font-family="Figtree" font-size="${size}" font-weight="800" text-anchor="middle">${word}</text></g>
</svg>`;
}
