const DEFAULT_ROOT_FONT_SIZE = 16;

/** The browser's font size setting shows in the root element; sizes given in pixels don't follow it. */
const rootFontScale =
  typeof document === 'undefined'
    ? 1
    : parseFloat(getComputedStyle(document.documentElement).fontSize) / DEFAULT_ROOT_FONT_SIZE || 1;

export const getFontScale = (): number => rootFontScale;

export const scaleText = (points: number): number => points * rootFontScale;
