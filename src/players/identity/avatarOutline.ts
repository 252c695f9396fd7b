/** A place at the lower end of a picture that something else takes. */
export type Hole = { shape: 'circle'; centreFromEdge: number; radius: number } | RoundedHole;

interface RoundedHole {
  shape: 'rounded';
  width: number;
  height: number;
  radius: number;
}

/**
 * The outline of a round picture, as an SVG path: from where the hole begins on the right around the whole picture,
 * then back along the inner edge of the hole. Mirrored, the hole is on the left.
 */
export function getAvatarOutline(size: number, hole: Hole | undefined, isMirrored: boolean): string {
  const radius = size / 2;
  const point = (x: number, y: number) => `${isMirrored ? size - x : x} ${y}`;
  const arc = (r: number, isLong: boolean, isClockwise: boolean, x: number, y: number) =>
    `A${r} ${r} 0 ${Number(isLong)} ${Number(isClockwise !== isMirrored)} ${point(x, y)}`;
  if (!hole) {
    return `M${point(size, radius)}${arc(radius, false, false, 0, radius)}${arc(radius, false, false, size, radius)}Z`;
  }
  if (hole.shape === 'rounded') {
    const left = size - hole.width;
    const top = size - hole.height;
    /** How far the picture reaches along a line at this height, or this far to the right. */
    const reach = (at: number) => radius + Math.sqrt(radius ** 2 - (at - radius) ** 2);
    return [
      `M${point(reach(top), top)}`,
      arc(radius, true, false, left, reach(left)),
      `L${point(left, top + hole.radius)}`,
      arc(hole.radius, false, true, left + hole.radius, top),
      'Z',
    ].join('');
  }
  // The two circles meet at the same angle above and below the diagonal.
  const distance = Math.SQRT2 * (radius - hole.centreFromEdge);
  const alongDiagonal = (distance ** 2 + radius ** 2 - hole.radius ** 2) / (2 * distance);
  const angle = Math.acos(alongDiagonal / radius);
  const near = radius + radius * Math.cos(Math.PI / 4 + angle);
  const far = radius + radius * Math.cos(Math.PI / 4 - angle);
  return [
    `M${point(far, near)}`,
    arc(radius, true, false, near, far),
    arc(hole.radius, alongDiagonal > distance, true, far, near),
    'Z',
  ].join('');
}
