import type { Direction } from './rules';

/** Points that a finger must cover before its move counts. */
export const SWIPE_THRESHOLD = 20;

/** Where a finished swipe went; nothing for one that came back to where it began. */
export function getSwipeDirection(dx: number, dy: number): Direction | undefined {
  const [width, height] = [Math.abs(dx), Math.abs(dy)];
  if (width < SWIPE_THRESHOLD && height < SWIPE_THRESHOLD) return undefined;
  if (width > height) return dx > 0 ? 'right' : 'left';
  return dy > 0 ? 'down' : 'up';
}
