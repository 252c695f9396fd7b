import { useWindowDimensions } from 'react-native';

const WIDEST_PHONE = 430;

/** The width that the app fills: a wide browser window shows it as a phone does. */
export const useAppWidth = (): number => Math.min(useWindowDimensions().width, WIDEST_PHONE);
