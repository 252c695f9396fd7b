import { PixelRatio } from 'react-native';

/** How much larger than drawn the person wants to read. */
export const getFontScale = (): number => PixelRatio.getFontScale();

/** Text sizes as the platform's text takes them: a phone scales them itself. */
export const scaleText = (points: number): number => points;
