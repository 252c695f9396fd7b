import type { WheelEvent } from 'react';

/** The row shows no bar, and a plain mouse has nothing else to move it with. */
export const followsWheel = {
  onWheel: ({ currentTarget: row, deltaX, deltaY, shiftKey, ctrlKey }: WheelEvent) => {
    if (deltaX || shiftKey || ctrlKey) return;
    row.scrollBy({ left: getComputedStyle(row).direction === 'rtl' ? -deltaY : deltaY });
  },
};
