/*
 * Draws a contact sheet of the app's icons as one HTML page and has the renderer save it as a
 * picture. The drawings come from the app's own TypeScript source, so the sheet shows what the app
 * uses.
 */
import { tsImport } from 'tsx/esm/api';

/**
 * Plain Node cannot be relied on to load TypeScript, so tsx does it while this module loads.
 */
const { iconDrawings } = await tsImport('../../src/ui/icons/iconDrawings.ts', import.meta.url);

const shape = ({ d, solid }) =>
  solid
    ? `<path d="${d}" fill="currentColor" fill-rule="evenodd"/>`
    : `<path d="${d}" fill="none" stroke="currentColor" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"/>`;

const icon = (name, size) =>
  `<svg width="${size}" height="${size}" viewBox="0 0 24 24">${iconDrawings[name].map(shape).join('')}</svg>`;

/** Every icon at the sizes the app uses most, so that weight and alignment can be compared. */
export async function drawIconSheet(renderer, path) {
  const cells = Object.keys(iconDrawings).map(
    (name) =>
      `<figure>${icon(name, 48)}<p>${icon(name, 24)}${icon(name, 16)}</p><figcaption>${name}</figcaption></figure>`,
  );
  const style = `<style>
    body { background: #00071f; color: white; font: 10px sans-serif; display: grid; grid-template-columns: repeat(10, 1fr); }
    figure { margin: 0; padding: 10px 0; text-align: center; } svg { display: inline-block; margin: 0 3px; vertical-align: middle; }
    p { margin: 8px 0 4px; }
  </style>`;
  // Ten icons share a row of 122 points: 25 icons need 3 rows, 366 points or 549 pixels.
  await renderer.save(path, style + cells.join(''), {
    width: 1100,
    height: Math.ceil(cells.length / 10) * 122,
    scale: 1.5,
  });
}
