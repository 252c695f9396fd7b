import { pathContours } from '../svgPath.mjs';

/*
 * Just enough words to write vector animations by hand. Times are frames at 60 a second;
 * a property is either a fixed value or `keys(…)`.
 */

const FRAME_RATE = 60;

const EASINGS = {
  linear: { out: [0, 0], in: [1, 1] },
  smooth: { out: [0.4, 0], in: [0.2, 1] },
  /** Passes its goal once and settles. */
  overshoot: { out: [0.3, 0], in: [0.4, 1.6] },
};

/** An animated value: pairs of frame and value, with the easing towards each next one. */
export const keys = (pairs, easing = 'smooth') => ({ pairs, easing: EASINGS[easing] });

function property(value) {
  if (!value?.pairs) return { a: 0, k: value };
  const { pairs, easing } = value;
  return {
    a: 1,
    k: pairs.map(([t, v], i) => ({
      t,
      s: [v].flat(),
      ...(i < pairs.length - 1 && {
        o: { x: easing.out[0], y: easing.out[1] },
        i: { x: easing.in[0], y: easing.in[1] },
      }),
    })),
  };
}

const round = (n) => Math.round(n * 1000) / 1000;
const toward = (from, to) => [round(to[0] - from[0]), round(to[1] - from[1])];

export const path = (d) =>
  pathContours(d).map(({ closed, points }) => {
    // A contour that returns to its start before it closes would otherwise hold that point twice.
    const [first, last] = [points[0], points.at(-1)];
    const meets = closed && points.length > 1 && Math.hypot(...toward(first.at, last.at)) < 0.001;
    const corners = meets ? [{ ...first, in: last.in }, ...points.slice(1, -1)] : points;
    return {
      ty: 'sh',
      ks: {
        a: 0,
        k: {
          c: closed,
          v: corners.map((p) => p.at.map(round)),
          i: corners.map((p) => toward(p.at, p.in)),
          o: corners.map((p) => toward(p.at, p.out)),
        },
      },
    };
  });

export const circle = (center, diameter) => ({
  ty: 'el',
  p: property(center),
  s: property(both(diameter)),
});

const rgb = (hex) => [1, 3, 5].map((i) => round(parseInt(hex.slice(i, i + 2), 16) / 255)).concat(1);

export const stroke = (hex, width, opacity = 100) => ({
  ty: 'st',
  c: property(rgb(hex)),
  o: property(opacity),
  w: property(width),
  lc: 2,
  lj: 2,
});

export const fill = (hex, opacity = 100) => ({ ty: 'fl', c: property(rgb(hex)), o: property(opacity), r: 1 });

/** Light that fades from a centre to nothing at the radius. */
export const glow = (hex, [x, y], radius, strength) => {
  const color = rgb(hex).slice(0, 3);
  return {
    ty: 'gf',
    o: property(100),
    r: 1,
    t: 2,
    s: property([x, y]),
    e: property([x + radius, y]),
    g: { p: 2, k: property([0, ...color, 1, ...color, 0, strength, 1, 0]) },
  };
};

/** Shows only the part of the outlines before it between two percentages. */
export const trim = (start, end, offset = 0) => ({
  ty: 'tm',
  s: property(start),
  e: property(end),
  o: property(offset),
  m: 1,
});

/** A layer of shapes that turns and scales about its `pivot`. Earlier layers lie on top. */
export const layer = (
  name,
  shapes,
  { pivot = [0, 0], position = pivot, scale = 100, rotation = 0, opacity = 100 } = {},
) => ({
  name,
  shapes: shapes.flat(),
  transform: {
    a: property(pivot),
    p: property(position),
    s: property(both(scale)),
    r: property(rotation),
    o: property(opacity),
  },
});

/** One value for both directions. */
const both = (value) =>
  value.pairs ? { ...value, pairs: value.pairs.map(([t, v]) => [t, [v, v]]) } : [value, value];

export function animation({ size: [w, h], frames, layers }) {
  const identity = { ty: 'tr', ...layer('', []).transform };
  return {
    v: '5.7.0',
    fr: FRAME_RATE,
    ip: 0,
    op: frames,
    w,
    h,
    ddd: 0,
    assets: [],
    layers: layers.map(({ name, shapes, transform }, i) => ({
      ddd: 0,
      ind: i + 1,
      ty: 4,
      nm: name,
      sr: 1,
      ks: transform,
      ao: 0,
      shapes: [{ ty: 'gr', nm: name, it: [...shapes, identity] }],
      ip: 0,
      op: frames,
      st: 0,
      bm: 0,
    })),
  };
}
