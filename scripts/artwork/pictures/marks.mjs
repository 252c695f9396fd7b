/*
 * Draws two square pictures as complete SVG strings; the shared frame turns fill off, so a shape
 * needs its own fill or stroke to show.
 */
import { colors } from '../palette.mjs';

const square = (size, content) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 ${size} ${size}" fill="none" stroke-linecap="round">${content}</svg>`;

/** A ring with a bright quarter; the app turns it. */
export function loader(size, strokeWidth) {
  // Half the stroke lies outside r, so its outer edge just meets the picture's edge: size 48 with
  // a stroke of 4 gives r = 22, and the bright quarter runs from (24, 2) to (46, 24).
  const [center, r] = [size / 2, (size - strokeWidth) / 2];
  return square(
    size,
    `<g stroke="#fff" stroke-width="${strokeWidth}"><circle cx="${center}" cy="${center}" r="${r}" opacity="0.22"/>
     <path d="M${center} ${strokeWidth / 2}a${r} ${r} 0 0 1 ${r} ${r}"/></g>`,
  );
}

/** The one light behind an illustration. */
export const glowEffect = (size) =>
  square(
    size,
    `<radialGradient id="glow"><stop stop-color="${colors.accent}" stop-opacity="0.62"/><stop offset="0.5" stop-color="${colors.accent}" stop-opacity="0.24"/><stop offset="1" stop-color="${colors.accent}" stop-opacity="0"/></radialGradient>
     <rect width="${size}" height="${size}" fill="url(#glow)"/>`,
  );
