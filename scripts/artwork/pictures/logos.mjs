import { colors } from '../palette.mjs';

/*
 * The mark: two speech bubbles that overlap, two players linked. The name is set in Figtree ExtraBold (OFL),
 * kept as outlines on a line at y = 0, 289 wide and 74 high.
 */
const NAME =
  'M16 0L0 0L0 -70L16 -70L16 -44.5L39.5 -70L60.5 -70L31.2 -38.4L61.5 0L41.6 0L20.6 -27L16 -22.1L16 0ZM82 0L66.4 0L66.4 -50L82 -50L82 0ZM74.2 -56.4L74.2 -56.4Q70.7 -56.4 68.1 -59.1Q65.4 -61.7 65.4 -65.2L65.4 -65.2Q65.4 -68.9 68.1 -71.5Q70.7 -74 74.2 -74L74.2 -74Q77.8 -74 80.4 -71.5Q83 -68.9 83 -65.2L83 -65.2Q83 -61.7 80.4 -59.1Q77.8 -56.4 74.2 -56.4ZM106.7 0L91.1 0L91.1 -50L105.8 -50L106.4 -43.6Q108.9 -47.2 112.5 -49.2Q116.1 -51.2 120.6 -51.2L120.6 -51.2Q126.6 -51.2 130.7 -48.8Q134.8 -46.3 136.8 -41.3Q138.9 -36.3 138.9 -28.5L138.9 -28.5L138.9 0L123.3 0L123.3 -25.6Q123.3 -29.6 122.4 -32Q121.5 -34.3 119.9 -35.4Q118.2 -36.5 115.8 -36.6L115.8 -36.6Q111.3 -36.7 109 -34.1Q106.7 -31.6 106.7 -26.4L106.7 -26.4L106.7 0ZM162 0L146.4 0L146.4 -50L161.1 -50L161.7 -43.6Q164.2 -47.2 167.8 -49.2Q171.4 -51.2 175.9 -51.2L175.9 -51.2Q181.9 -51.2 186 -48.8Q190.1 -46.3 192.2 -41.3Q194.2 -36.3 194.2 -28.5L194.2 -28.5L194.2 0L178.6 0L178.6 -25.6Q178.6 -29.6 177.7 -32Q176.8 -34.3 175.2 -35.4Q173.5 -36.5 171.1 -36.6L171.1 -36.6Q166.6 -36.7 164.3 -34.1Q162 -31.6 162 -26.4L162 -26.4L162 0ZM225.7 1.2L225.7 1.2Q217.9 1.2 211.9 -2.1Q205.9 -5.5 202.5 -11.4Q199.1 -17.3 199.1 -25L199.1 -25Q199.1 -32.8 202.6 -38.7Q206 -44.6 212 -47.9Q218 -51.2 225.9 -51.2L225.9 -51.2Q233 -51.2 238.7 -47.8Q244.4 -44.4 247.8 -37.7Q251.1 -31 251.1 -21L251.1 -21L215.3 -21Q215.8 -16.7 218.9 -14.2Q221.9 -11.6 226.1 -11.6L226.1 -11.6Q229.8 -11.6 232.4 -13.3Q234.9 -14.9 235.9 -17.4L235.9 -17.4L249.7 -12.7Q247.7 -8 244.1 -4.9Q240.4 -1.8 235.7 -0.3Q231 1.2 225.7 1.2ZM215.7 -31.4L215.7 -31.4L234.8 -31.4Q234.4 -34.4 232.9 -36.1Q231.4 -37.9 229.4 -38.7Q227.4 -39.4 225.4 -39.4L225.4 -39.4Q223.5 -39.4 221.4 -38.7Q219.3 -37.9 217.8 -36.1Q216.2 -34.4 215.7 -31.4ZM277.2 1.2L277.2 1.2Q268.3 1.2 264 -3.1Q259.6 -7.3 259.6 -15.2L259.6 -15.2L259.6 -36.9L251.8 -36.9L251.8 -50L259.6 -50L259.6 -65.6L275.2 -65.6L275.2 -50L286.6 -50L286.6 -36.9L275.2 -36.9L275.2 -19.1Q275.2 -16.1 276.3 -14.7Q277.4 -13.3 279.7 -13.3L279.7 -13.3Q280.6 -13.3 281.8 -13.8Q283 -14.2 284 -14.9L284 -14.9L289.4 -3.5Q287 -1.5 283.7 -0.2Q280.3 1.2 277.2 1.2Z';
const NAME_WIDTH = 289;

export const BUBBLE = 'M-10-42a30 30 0 1 1 0 60H-34a6 6 0 0 1-6-6V-12A30 30 0 0 1-10-42z';
export const ANSWER = 'M10-18a30 30 0 1 0 0 60H34a6 6 0 0 0 6-6V12A30 30 0 0 0 10-18z';

/** The mark around its own centre, 80 by 84. */
const mark = () => `
  <clipPath id="overlap"><path d="${BUBBLE}"/></clipPath>
  <path d="${BUBBLE}" fill="${colors.accent}"/>
  <path d="${ANSWER}" fill="#7FB0FF"/>
  <path d="${ANSWER}" fill="#fff" clip-path="url(#overlap)"/>`;

const canvas = (width, height, content, background = '') =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${background}${content}</svg>`;

const markAt = (x, y, height) => `<g transform="translate(${x} ${y}) scale(${height / 84})">${mark()}</g>`;
const nameAt = (x, baseline, width) =>
  `<path transform="translate(${x} ${baseline}) scale(${width / NAME_WIDTH})" d="${NAME}" fill="#fff"/>`;

/** Mark and name in a row. */
export const wordmark = () => canvas(231, 60, markAt(31, 30, 56) + nameAt(70, 47, 156));

/**
 * Mark over name, for the splash screen. Its loader ring is two thirds as wide as this picture and hangs
 * over the upper edge by 8.9 % of the height, so the mark stands in the ring's middle.
 */
export const splashLogo = () => canvas(240, 216, markAt(120, 60, 84) + nameAt(58, 205, 124));

/** The mark alone on a square: app icon, favicon, boot splash. */
export const markSquare = (size, markHeight, background) =>
  canvas(
    size,
    size,
    markAt(size / 2, size / 2, markHeight),
    background
      ? `<radialGradient id="night" cx="0.3" cy="0.1" r="1.1"><stop stop-color="#1B2F7A"/><stop offset="1" stop-color="${colors.night}"/></radialGradient><rect width="${size}" height="${size}" fill="url(#night)"/>`
      : '',
  );
