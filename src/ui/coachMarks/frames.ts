import type { View } from 'react-native';
import { isRTL } from '#/i18n/translate';

/** A place in the window. */
export interface Frame {
  x: number;
  y: number;
  width: number;
  height: number;
}

export const measureFrame = (view: View): Promise<Frame> =>
  new Promise((resolve) => view.measureInWindow((x, y, width, height) => resolve({ x, y, width, height })));

/** How far `inner` starts after `outer`, in the reading direction. */
export const startWithin = (outer: Frame, inner: Frame): number =>
  isRTL() ? outer.x + outer.width - inner.x - inner.width : inner.x - outer.x;
