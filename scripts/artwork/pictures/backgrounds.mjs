/*
 * Builds the SVG markup of the app's backgrounds, keyed by the file names under which the build
 * saves them. Each game theme is set up once through ground, which returns a function that draws
 * either the whole portrait picture or a strip of it for a match header. The other pictures are
 * written out as single drawings in the palette's colours. Everything is computed while the module
 * loads and nothing depends on chance, so each run gives the same markup.
 */
import { colors } from '../palette.mjs';

/*
 * Backgrounds of the game themes: the lines of each sport's ground in the theme's accent, lit from one side.
 * They show at a quarter of their strength or less, so contrast here is high and everything is opaque.
 * A wide picture is a cut out of the same drawing.
 */
const WIDTH = 720;
/**
 * The grounds are drawn in a space of 720 by 1560 also when only a strip is shown. A header strip
 * is 230 high, so its start has to lie between 0 and 1330 to stay on the painted area; the lowest
 * one in use runs from 880 to 1110.
 */
const HEIGHT = 1560;

/**
 * Joins the pieces without a separator, so each one has to be complete markup or path data by
 * itself. The index starts at 0.
 */
const repeat = (count, draw) => Array.from({ length: count }, (_, i) => draw(i)).join('');

/**
 * Takes the theme first and the cut second, so that a sport is described once and drawn in several
 * formats. The content has its origin in the middle of the picture, at 360 and 780, and turns
 * about that point. The corners lie about 859 points away from it, so lines that run out to 1100
 * pass the edges at whatever angle. The light is placed outside the turned group and therefore
 * keeps to picture coordinates.
 */
const ground =
  ({ accent, light: [x, y], turn, content }) =>
  (cut) => {
    // Without a cut the whole drawing is shown at its own size. With header(640) the picture
    // becomes 800 by 256 and its viewBox 0 640 720 230; the drawing itself stays the same.
    const { width, height, viewBox } = cut ?? {
      width: WIDTH,
      height: HEIGHT,
      viewBox: `0 0 ${WIDTH} ${HEIGHT}`,
    };
    // A strip of 720 by 230 on 800 by 256 would need a scale of 1.111 across and 1.113 down. Slice
    // takes the larger one, which fills the picture and trims about one point of the width, where
    // the default would leave narrow empty bars. The ids repeat from picture to picture, which
    // works because the renderer gives each its own page.
    return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${viewBox}" preserveAspectRatio="xMidYMid slice" fill="none">
    <radialGradient id="light" gradientUnits="userSpaceOnUse" cx="${x}" cy="${y}" r="1250">
      <stop stop-color="${accent}"/><stop offset="0.35" stop-color="${accent}" stop-opacity="0.55"/><stop offset="1" stop-color="${accent}" stop-opacity="0.06"/>
    </radialGradient>
    <linearGradient id="stripe" x2="1"><stop stop-color="#fff" stop-opacity="0.12"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient>
    <rect width="${WIDTH}" height="${HEIGHT}" fill="#000"/><rect width="${WIDTH}" height="${HEIGHT}" fill="url(#light)"/>
    <g transform="translate(${WIDTH / 2} ${HEIGHT / 2}) rotate(${turn})" stroke="#fff" stroke-width="6" stroke-linecap="round" stroke-linejoin="round" opacity="0.62">${content}</g>
  </svg>`;
  };

/**
 * Paints the bands with an even index and leaves gaps of the same size between them. With a size
 * of 150 the first band starts at -1200 and the last ends at 1050. One band starts exactly at 0,
 * so the edges meet the lines drawn at multiples of the size. The stroke is switched off because
 * the surrounding group would otherwise outline each band.
 */
const stripes = (size) =>
  repeat(16, (i) =>
    i % 2
      ? ''
      : `<rect x="-1100" y="${(i - 8) * size}" width="2200" height="${size}" fill="#fff" opacity="0.09" stroke="none"/>`,
  );

/**
 * A cross of 44 by 44 points around the origin, so that a translate sets its middle.
 */
const PLAYER_MARK = 'M-22-22L22 22M22-22L-22 22';

/** A pitch with its centre circle and a pass that finds its player. */
const veldra = ground({
  accent: '#07F468',
  light: [640, 120],
  turn: -24,
  content: `${stripes(150)}
    <path d="M-1100 0H1100M-520-1200V1200M520-1200V1200"/><circle r="235"/><circle r="11" fill="#fff"/>
    <path d="M-300-1000V-640H300V-1000M-130-1000V-800H130V-1000M-110-640a120 120 0 0 0 220 0M-300 1000V640H300V1000M-110 640a120 120 0 0 1 220 0"/>
    <path d="M-250 430C-120 120 80-60 270-360" stroke-dasharray="1 30" stroke-width="11"/><circle cx="286" cy="-388" r="26" fill="#fff"/>`,
});

/** Ice with face-off circles and the traces of skates. */
const glacen = ground({
  accent: '#38F7EC',
  light: [90, 160],
  turn: 18,
  content: `
    <path d="M-1100-90H1100M-1100 90H1100" stroke-width="22" opacity="0.75"/><path d="M-1100 0H1100" stroke-dasharray="46 34" stroke-width="14"/>
    ${[-470, 470]
      .map(
        (y) =>
          `<g transform="translate(0 ${y})"><circle r="205"/><circle r="20" fill="#fff"/><path d="M-60-34h-70M-34-60v-70M60-34h70M34-60v-70M-60 34h-70M-34 60v70M60 34h70M34 60v70"/></g>`,
      )
      .join('')}
    <g stroke-width="3" opacity="0.65">${repeat(13, (i) => `<path d="M${-640 + i * 96} ${-900 + ((i * 271) % 420)}q${150 - ((i * 97) % 300)} 420 ${40 - ((i * 53) % 120)} ${900 + ((i * 131) % 300)}"/>`)}</g>`,
});

/** Yard lines with a play drawn over them. */
const quarren = ground({
  accent: '#FF5838',
  light: [620, 220],
  turn: -14,
  content: `${stripes(180)}
    ${repeat(13, (i) => `<path d="M-1100 ${(i - 6) * 180}H1100" opacity="0.85"/><path d="M-190 ${(i - 6) * 180 + 45}v.1m0 45v.1m0 45v.1M190 ${(i - 6) * 180 + 45}v.1m0 45v.1m0 45v.1" stroke-width="16"/>`)}
    <g transform="translate(-60 0)" stroke-width="15"><path d="M-240 430V130Q-240 20-130-30L120-150M82-196l46 42-26 56"/><path d="M210 440V250Q210 190 260 160L330 120M284 104l54 12-14 54" />
    <circle cx="-240" cy="480" r="34"/><circle cx="210" cy="490" r="34"/><circle cx="0" cy="470" r="34"/>
    ${[
      [-120, 250],
      [90, 260],
      [-20, -320],
      [240, -90],
    ]
      .map(([x, y]) => `<path transform="translate(${x} ${y})" d="${PLAYER_MARK}"/>`)
      .join('')}</g>`,
});

/** Campus colours: sleeves, pennants and a star. */
const scrimmo = ground({
  accent: '#FFFF00',
  light: [360, 60],
  turn: 0,
  content: `
    ${repeat(9, (i) => `<path d="M-460 ${-760 + i * 190}L0 ${-560 + i * 190}L460 ${-760 + i * 190}" stroke-width="${i % 3 === 1 ? 74 : 20}" stroke-linejoin="miter" stroke-linecap="butt" opacity="${i % 3 === 1 ? 0.4 : 0.85}"/>`)}
    <g transform="translate(0 40)"><circle r="196" fill="#2b2b00" stroke-width="14"/><circle r="166" stroke-width="5"/><path transform="scale(11.500)" d="M0-10L2.900-4 9.500-3.100 4.700 1.500 5.900 8.100 0 5-5.900 8.100-4.700 1.500-9.500-3.100-2.900-4z" fill="#fff" stroke="none"/></g>`,
});

/** Contours of a hill, around one height. */
const contour = (radius) => {
  // 73 points at steps of 5 degrees; the last one falls on the first again, and the outline meets
  // itself without a gap.
  const points = repeat(73, (i) => {
    const angle = (i / 72) * 2 * Math.PI;
    // The waves use whole multiples of the angle, otherwise the curve would not close. Together
    // they change the radius by at most 30.5 percent, so it stays positive. The radius also shifts
    // two of the waves, which gives neighbouring contours slightly different shapes instead of
    // plain enlargements.
    const r =
      radius *
      (1 +
        0.17 * Math.sin(2 * angle + 0.6) +
        0.09 * Math.sin(3 * angle + radius / 210) +
        0.045 * Math.sin(5 * angle - radius / 130));
    // The first point opens the path and the others draw lines to it. The factor 1.25 stretches
    // the hill downwards, and one decimal keeps the markup short.
    return `${i ? 'L' : 'M'}${(r * Math.cos(angle)).toFixed(1)} ${(r * 1.25 * Math.sin(angle)).toFixed(1)}`;
  });
  return `<path d="${points}z"/>`;
};

/** A map of hostile hills with a position marked. */
const ashvale = ground({
  accent: '#FF3C00',
  light: [120, 1240],
  turn: -8,
  content: `
    <g stroke-width="2.500" opacity="0.35">${repeat(15, (i) => `<path d="M${(i - 7) * 130}-1000V1000M-900 ${(i - 7) * 130}H900"/>`)}</g>
    <g transform="translate(-90 90)">${repeat(15, (i) => `<g stroke-width="${i % 4 === 0 ? 9 : 4}">${contour(70 + i * 62)}</g>`)}</g>
    <g transform="translate(120 -190)" stroke-width="11"><circle r="118" fill="#3d0e00" fill-opacity="0.75"/><path d="M0-165v82M0 165V83M-165 0h82M165 0H83"/><circle r="9" fill="#fff"/></g>`,
});

/** A cut of 400 by 128 points at double size, for the header over a match. */
const header = (y) => ({ width: 800, height: 256, viewBox: `0 ${y} ${WIDTH} 230` });

/** Two bubbles of the logo, as large faint panes of light. */
const panes = (opacity) =>
  `<g stroke="#fff" fill="#fff" fill-opacity="${opacity / 4}" stroke-opacity="${opacity}"><path d="M-10-42a30 30 0 1 1 0 60H-34a6 6 0 0 1-6-6V-12A30 30 0 0 1-10-42z"/><path d="M10-18a30 30 0 1 0 0 60H34a6 6 0 0 0 6-6V12A30 30 0 0 0 10-18z"/></g>`;

/** The app's own background: floodlight from above that fades out before the lower edge. Transparent elsewhere. */
const gradient =
  () => `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="800" viewBox="0 0 400 800" fill="none">
  <radialGradient id="flood" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="1" gradientTransform="translate(330 -60) scale(430 640)"><stop stop-color="${colors.accent}" stop-opacity="0.5"/><stop offset="0.4" stop-color="${colors.accent}" stop-opacity="0.2"/><stop offset="1" stop-color="${colors.accent}" stop-opacity="0"/></radialGradient>
  <radialGradient id="answer" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="1" gradientTransform="translate(20 60) scale(300 420)"><stop stop-color="${colors.accentLight}" stop-opacity="0.16"/><stop offset="1" stop-color="${colors.accentLight}" stop-opacity="0"/></radialGradient>
  <rect width="400" height="800" fill="url(#flood)"/><rect width="400" height="800" fill="url(#answer)"/></svg>`;

/**
 * The viewBox equals the size, so the content is placed in picture points. It comes after the sky
 * because SVG paints in document order.
 */
const night = (
  width,
  height,
  content,
) => `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" fill="none">
  <linearGradient id="sky" x2="1" y2="1"><stop stop-color="#2A52D8"/><stop offset="0.5" stop-color="#142765"/><stop offset="1" stop-color="${colors.night}"/></linearGradient>
  <rect width="${width}" height="${height}" fill="url(#sky)"/>${content}</svg>`;

/**
 * The stroke widths grow with their groups: 0.6 at scale 3.6 gives 2.16 points, 0.8 at scale 2
 * gives 1.6. The large pair spans 156 to 444 across and is cut off by the right edge at 400.
 */
const defaultAvatar = () =>
  night(
    400,
    300,
    `<g transform="translate(300 120) scale(3.600)" stroke-width="0.600">${panes(0.35)}</g><g transform="translate(70 230) scale(2)" stroke-width="0.800">${panes(0.18)}</g>`,
  );

/** Rings of light behind the large icon at the end of an information card. */
const infoCard =
  () => `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="300" viewBox="-150 -150 300 300">
  <radialGradient id="halo"><stop stop-color="${colors.accent}" stop-opacity="0.95"/><stop offset="1" stop-color="${colors.accent}" stop-opacity="0.35"/></radialGradient>
  <circle r="148" fill="url(#halo)" opacity="0.25"/><circle r="112" fill="url(#halo)" opacity="0.4"/><circle r="76" fill="url(#halo)" opacity="0.7"/></svg>`;

/** By file name. */
export const backgrounds = {
  'veldra_bg.jpg': veldra(),
  'glacen_bg.jpg': glacen(),
  'quarren_bg.jpg': quarren(),
  'scrimmo_bg.jpg': scrimmo(),
  'avl_bg.jpg': ashvale(),
  'rm_bg/rm_bg_veldra.jpg': veldra(header(640)),
  'rm_bg/rm_bg_veldra26.jpg': veldra(header(330)),
  'rm_bg/rm_bg_glacen.jpg': glacen(header(250)),
  'rm_bg/rm_bg_quarren.jpg': quarren(header(880)),
  'rm_bg/rm_bg_scrimmo.jpg': scrimmo(header(700)),
  'rm_bg/rm_bg_avl6.jpg': ashvale(header(480)),
  'gradient_bg.png': gradient(),
  'default_avatar_bg.png': defaultAvatar(),
  'info_card_bg.png': infoCard(),
};
