import type { ScrollPosition } from './BaseScreen';

/** How much of a header's collapsible content shows after a scroll event, from 0 to its full height. */
export function shownAfterScrolling(
  shown: number,
  fullHeight: number,
  { offset, contentHeight, viewportHeight }: ScrollPosition,
  previousOffset: number,
): number {
  'worklet';
  if (offset < 0) return fullHeight;
  // At the end of content that is hardly longer than the screen, hiding it all would make the content jump.
  if (offset >= contentHeight - viewportHeight && contentHeight > viewportHeight + fullHeight) return 0;
  return Math.min(fullHeight, Math.max(0, shown - (offset - previousOffset)));
}
