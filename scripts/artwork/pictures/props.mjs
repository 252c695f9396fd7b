/*
 * Builds SVG markup as plain strings, from single shapes up to the finished picture. Most props
 * are centred on (0, 0); place moves, turns and scales them, and picture joins the parts under one
 * root. Colours are mostly references to gradients by id, and those ids exist only in DEFINITIONS,
 * which picture adds. Markup from solid, star or glow therefore needs to end up inside a picture
 * to be painted as meant.
 */
import { colors } from '../palette.mjs';

/*
 * The things that illustrations are composed of. Each function returns SVG markup. Surfaces are flat,
 * with a thin rim where the light from the upper left catches them, and no one ever has a face.
 */

const fade = (id, from, to, direction = 'x2="0.6" y2="1"') =>
  `<linearGradient id="${id}" ${direction}><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`;

/**
 * The ids of the five fades are the material names that solid and star accept. The shadow falls 6
 * down and is blurred, so the filter's region reaches further below the shape (60 % of its height)
 * than above it (40 %); a tighter region would cut the shadow off in a straight edge.
 */
export const DEFINITIONS = `<defs>
  ${fade('navy', '#35427A', '#1A2247')}
  ${fade('deep', '#222C58', '#121939')}
  ${fade('accent', '#6D9CFF', '#2B57EE')}
  ${fade('light', '#FFFFFF', '#BFD3FF')}
  ${fade('yellow', '#FFDD55', '#FFB800')}
  <linearGradient id="rim" x2="0.7" y2="1">
    <stop stop-color="#fff" stop-opacity="0.75"/><stop offset="0.45" stop-color="#fff" stop-opacity="0.16"/><stop offset="1" stop-color="#fff" stop-opacity="0.06"/>
  </linearGradient>
  <radialGradient id="glow"><stop stop-color="${colors.accent}" stop-opacity="0.6"/><stop offset="0.45" stop-color="${colors.accent}" stop-opacity="0.22"/><stop offset="1" stop-color="${colors.accent}" stop-opacity="0"/></radialGradient>
  <filter id="shadow" x="-40%" y="-40%" width="180%" height="200%"><feDropShadow dx="0" dy="6" stdDeviation="6" flood-color="#000414" flood-opacity="0.55"/></filter>
</defs>`;

/**
 * Parts may be strings or arrays of strings, such as a whole row, but only one level deep: flat()
 * opens a single level, and a deeper array would be joined with commas inside the markup.
 */
export const picture = (width, height, ...parts) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" fill="none">${DEFINITIONS}${parts.flat().join('')}</svg>`;

/** Places something drawn around its own origin. */
export const place = (x, y, { turn = 0, scale = 1, opacity = 1 } = {}, ...parts) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})" opacity="${opacity}">${parts.flat().join('')}</g>`;

/**
 * The gradient is measured on the circle's own box, so it reaches zero exactly at the edge
 * whatever the radius, and no rim shows.
 */
export const glow = (x, y, radius, opacity = 1) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="url(#glow)" opacity="${opacity}"/>`;

/** A solid body with the light rim. The material is one of the gradients above. */
export const solid = (d, material = 'navy') =>
  `<g filter="url(#shadow)"><path d="${d}" fill="url(#${material})"/></g><path d="${d}" stroke="url(#rim)" stroke-width="1.2"/>`;

/**
 * Runs clockwise from the left end of the top edge. For 300 by 58 with r = 17 it starts at (-133,
 * -29), with straight parts of 266 and 24. The radius may be at most half the shorter side; at
 * exactly half of both sides the straight parts vanish and a circle is left, which is how badge
 * gets its disc.
 */
const roundedRect = (w, h, r) =>
  `M${-w / 2 + r} ${-h / 2}h${w - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}v${h - 2 * r}a${r} ${r} 0 0 1 ${-r} ${r}h${2 * r - w}a${r} ${r} 0 0 1 ${-r} ${-r}v${2 * r - h}a${r} ${r} 0 0 1 ${r} ${-r}z`;

export const card = (w, h, material, radius = 12) => solid(roundedRect(w, h, radius), material);

/** A line of text that needn't be read. */
export const line = (x, y, width, { height = 5, opacity = 0.4 } = {}) =>
  `<rect x="${x}" y="${y - height / 2}" width="${width}" height="${height}" rx="${height / 2}" fill="#fff" opacity="${opacity}"/>`;

/** A speech bubble; its tail is at the lower left, or at the lower right when \`mine\`. */
export function bubble(w, h, material, mine = false) {
  // Half the width, half the height and the corner radius. The cap at h / 2 lets two corners fit
  // above each other in a low bubble.
  const [x, y, r] = [w / 2, h / 2, Math.min(h / 2, 18)];
  const side = mine ? -1 : 1;
  // Mirroring reverses the direction in which the outline is drawn, so the arcs' sweep flag has to
  // flip with it, or the corners would bend inwards.
  const turn = mine ? 0 : 1;
  // Starts just above the tail and goes up, across, down and back. The tail is simply a corner of
  // radius 3 instead of r: bubble(62, 42) starts at (-31, 18), has corners of 18 and returns along
  // the bottom to x = -28.
  const d =
    `M${-side * x} ${y - 3}V${-y + r}A${r} ${r} 0 0 ${turn} ${-side * (x - r)} ${-y}H${side * (x - r)}` +
    `A${r} ${r} 0 0 ${turn} ${side * x} ${-y + r}V${y - r}A${r} ${r} 0 0 ${turn} ${side * (x - r)} ${y}H${-side * (x - 3)}` +
    `A3 3 0 0 ${turn} ${-side * x} ${y - 3}z`;
  return solid(d, material);
}

/** Someone: a head and shoulders in a disc, with a presence dot when a colour is given. */
export function player(radius, material = 'accent', presence) {
  // Two players of the same radius and material share this id within a picture. Their clip circles
  // are identical, so it makes no difference which one the reference finds.
  const id = `clip-${radius}-${material}`;
  // A white figure would be lost on the light disc.
  const figure = material === 'light' ? colors.accent : '#fff';
  // Used for both x and y, which puts the dot on the disc's rim at the lower right: radius 20
  // gives (14.4, 14.4), about 20.4 from the centre.
  const dot = radius * 0.72;
  // The shoulders reach beyond the disc and are cut by the clip; the dot comes last and outside
  // the clipped group, so it stays whole.
  return [
    `<clipPath id="${id}"><circle r="${radius}"/></clipPath>`,
    solid(
      `M${-radius} 0a${radius} ${radius} 0 1 1 ${2 * radius} 0a${radius} ${radius} 0 1 1 ${-2 * radius} 0z`,
      material,
    ),
    `<g clip-path="url(#${id})" fill="${figure}" opacity="0.92"><circle cy="${-radius * 0.2}" r="${radius * 0.34}"/><ellipse cy="${radius * 0.86}" rx="${radius * 0.66}" ry="${radius * 0.6}"/></g>`,
    presence
      ? `<circle cx="${dot}" cy="${dot}" r="${radius * 0.3}" fill="${presence}" stroke="#141B3B" stroke-width="${radius * 0.13}"/>`
      : '',
  ].join('');
}

export const ONLINE = '#57D703';

/**
 * The two halves mirror each other around x = 0, so an edit on one side needs its counterpart on
 * the other. The cross, buttons and sticks in controller have fixed positions that fit this
 * outline.
 */
const CONTROLLER =
  'M-31-34C-23-38-16-31-9-31H9C16-31 23-38 31-34C46-30 54-2 58 20C61 36 49 43 39 36C30 30 25 17 14 17H-14C-25 17-30 30-39 36C-49 43-61 36-58 20C-54-2-46-30-31-34z';

/** About 120 by 76. */
export const controller = (material = 'navy', buttons = colors.accentLight) =>
  solid(CONTROLLER, material) +
  `<path d="M-29-18v14M-36-11h14" stroke="${material === 'light' ? colors.accent : '#fff'}" stroke-width="5.5" stroke-linecap="round"/>` +
  `<g fill="${buttons}"><circle cx="30" cy="-19" r="3.8"/><circle cx="38" cy="-11" r="3.8"/><circle cx="30" cy="-3" r="3.8"/><circle cx="22" cy="-11" r="3.8"/></g>` +
  `<g fill="#0B1130" stroke="#fff" stroke-opacity="0.25"><circle cx="-13" cy="4" r="7"/><circle cx="13" cy="4" r="7"/></g>`;

const STAR =
  'M0-10.500C1.100-10.500 1.400-9.800 1.900-8.800L3.700-5.100C3.900-4.700 4.200-4.500 4.600-4.400L8.700-3.800C10.600-3.500 11.100-2.400 9.800-1.100L6.900 1.700C6.600 2 6.500 2.300 6.600 2.700L7.300 6.800C7.600 8.700 6.600 9.400 4.900 8.500L.8 6.300C.3 6.100-.3 6.100-.8 6.300L-4.900 8.500C-6.600 9.400-7.600 8.700-7.300 6.800L-6.600 2.700C-6.500 2.300-6.600 2-6.900 1.700L-9.800-1.100C-11.100-2.400-10.600-3.500-8.700-3.800L-4.600-4.400C-4.200-4.500-3.900-4.700-3.700-5.100L-1.900-8.800C-1.400-9.800-1.100-10.500 0-10.500z';

/**
 * The outline's top is at -10.5, so dividing by 21 puts it at half the size: star(28) scales by
 * 1.33 and peaks at -14.
 */
export const star = (size, material = 'yellow') =>
  `<g transform="scale(${size / 21})"><path d="${STAR}" fill="url(#${material})"/></g>`;

/**
 * The dome peaks at y = -27.2 and the lower edge is at 23.8; bell sets its knob at -28 and its
 * clapper at 24.5 to match.
 */
const BELL =
  'M-20.4-6.8a20.4 20.4 0 0 1 40.8 0c0 15.3 4.8 20.4 9.3 24.9a3.4 3.4 0 0 1-2.5 5.7H-27.2a3.4 3.4 0 0 1-2.5-5.7C-25.2 13.6-20.4 8.5-20.4-6.8z';

/** About 58 by 66. */
export const bell = (material = 'accent') =>
  `<circle cy="-28" r="5" fill="url(#light)"/>${solid(BELL, material)}` +
  `<path d="M-21 13H21" stroke="#fff" stroke-width="2.5" stroke-linecap="round" opacity="0.4"/><path d="M-9 24.5a9 9 0 0 0 18 0z" fill="url(#light)"/>`;

/** A round mark with a sign drawn in strokes on a grid from -6 to 6. */
export const badge = (radius, sign, material = 'accent') =>
  card(radius * 2, radius * 2, material, radius) +
  `<path d="${sign}" transform="scale(${radius / 12})" stroke="#fff" stroke-width="2.600" stroke-linecap="round" stroke-linejoin="round"/>`;

/**
 * Open strokes without a fill. Badge scales them by radius / 12, so at radius 10 the arms of the
 * plus reach 4.2 from the centre.
 */
export const signs = {
  plus: 'M0-5V5M-5 0H5',
  check: 'M-5 .5L-1.500 4L5-3.500',
  cross: 'M-4-4L4 4M4-4L-4 4',
  clock: 'M0-5V0L3.500 2.500',
};

/** The thread between two players. */
export const link = (d) =>
  `<path d="${d}" stroke="${colors.accentLight}" stroke-width="2" stroke-linecap="round" stroke-dasharray="0.100 6.500" opacity="0.9"/>`;
