/**
 * Reads path data in two steps: commands splits the text into single commands with their numbers,
 * and pathContours follows the current point and turns each drawing command into cubic curves,
 * with arcCurves working out the arcs. This table says how many numbers one command takes. A
 * letter without an entry, such as Q, makes the conversion throw.
 */
const ARGUMENTS = { M: 2, L: 2, H: 1, V: 1, C: 6, S: 4, A: 7, Z: 0 };

/**
 * Turns SVG path data into contours of cubic curves, the only kind that vector animations know.
 * A contour is { closed, points: [{ at, in, out }] }; `in` and `out` are the handles as absolute points.
 */
export function pathContours(d) {
  // The data has to begin with a move, since curveTo extends the contour that the move opened.
  const contours = [];
  let contour;
  let at = [0, 0];
  const curveTo = (first, second, end) => {
    // A curve's first handle belongs to the point before it. The new point's own `out` rests on
    // the point until a further curve replaces it.
    contour.points.at(-1).out = first;
    contour.points.push({ at: end, in: second, out: end });
    at = end;
  };

  for (const { command, values } of commands(d)) {
    const absolute = command === command.toUpperCase();
    const point = (i) => (absolute ? [values[i], values[i + 1]] : [at[0] + values[i], at[1] + values[i + 1]]);
    switch (command.toUpperCase()) {
      case 'M':
        at = point(0);
        contour = { closed: false, points: [{ at, in: at, out: at }] };
        contours.push(contour);
        break;
      case 'L':
        curveTo(at, point(0), point(0));
        break;
      case 'H': {
        const end = [absolute ? values[0] : at[0] + values[0], at[1]];
        curveTo(at, end, end);
        break;
      }
      case 'V': {
        const end = [at[0], absolute ? values[0] : at[1] + values[0]];
        curveTo(at, end, end);
        break;
      }
      case 'C':
        curveTo(point(0), point(2), point(4));
        break;
      case 'S': {
        // The first handle mirrors the previous one around the current point: at (10, 0), a handle
        // at (8, 3) gives (12, -3). After a line the handle lies on the point, and so does its
        // mirror image.
        const handle = contour.points.at(-1).in;
        curveTo([2 * at[0] - handle[0], 2 * at[1] - handle[1]], point(0), point(2));
        break;
      }
      case 'A':
        for (const curve of arcCurves(at, values, point(5))) curveTo(...curve);
        break;
      case 'Z':
        contour.closed = true;
        // Closing returns to the start, from which a following relative move is measured.
        at = contour.points[0].at;
        break;
    }
  }
  return contours;
}

function* commands(d) {
  for (const [, letter, text] of d.matchAll(/([a-zA-Z])([^a-zA-Z]*)/g)) {
    const count = ARGUMENTS[letter.toUpperCase()];
    if (count === undefined) throw new Error(`Path command ${letter} is not supported`);
    if (count === 0) yield { command: letter, values: [] };
    // A minus sign or a second decimal point also begins a new number, so "0-10.5" gives 0 and
    // -10.5. Arc flags need separators.
    const numbers = [...text.matchAll(/-?(?:\d+\.?\d*|\.\d+)/g)].map(Number);
    for (let i = 0; i < numbers.length; i += count) {
      // Further pairs after a move are lines.
      const command = i === 0 ? letter : ({ M: 'L', m: 'l' }[letter] ?? letter);
      yield { command, values: numbers.slice(i, i + count) };
    }
  }
}

/** An SVG arc as cubic curves of at most a quarter turn each (circles only: both radii are equal here). */
function arcCurves([x1, y1], [radius, , , largeArc, sweep], [x2, y2]) {
  // A divisor below, so the arc's ends must differ.
  const distance = Math.hypot(x2 - x1, y2 - y1);
  const r = Math.max(radius, distance / 2);
  // How far the centre lies from the chord's middle; the flags choose the side. From (0, 0) to
  // (17, 17) with radius 17 and only sweep set, the centre is (0, 17).
  const rise = Math.sqrt(Math.max(0, r * r - (distance / 2) ** 2)) * (largeArc === sweep ? -1 : 1);
  const cx = (x1 + x2) / 2 - (rise * (y2 - y1)) / distance;
  const cy = (y1 + y2) / 2 + (rise * (x2 - x1)) / distance;
  const start = Math.atan2(y1 - cy, x1 - cx);
  let turn = Math.atan2(y2 - cy, x2 - cx) - start;
  if (sweep && turn < 0) turn += 2 * Math.PI;
  if (!sweep && turn > 0) turn -= 2 * Math.PI;

  // The small allowance keeps a quarter turn with a rounding error from becoming two curves.
  const parts = Math.ceil(Math.abs(turn) / (Math.PI / 2) - 1e-6);
  const handle = (4 / 3) * Math.tan(turn / parts / 4) * r;
  return Array.from({ length: parts }, (_, i) => {
    const a = start + (turn * i) / parts;
    const b = start + (turn * (i + 1)) / parts;
    const from = [cx + r * Math.cos(a), cy + r * Math.sin(a)];
    // The last curve takes the given end itself, so rounding can't leave a gap.
    const to = i === parts - 1 ? [x2, y2] : [cx + r * Math.cos(b), cy + r * Math.sin(b)];
    return [
      [from[0] - handle * Math.sin(a), from[1] + handle * Math.cos(a)],
      [to[0] + handle * Math.sin(b), to[1] - handle * Math.cos(b)],
      to,
    ];
  });
}
