import { useAnimatedKeyboard, type SharedValue } from 'react-native-reanimated';

/** Left out, they cut the app off from the system's bars: safe areas shrink to nothing, and bare strips appear. */
const drawBehindBars = { isStatusBarTranslucentAndroid: true, isNavigationBarTranslucentAndroid: true };

/** Height of the keyboard above the window's bottom edge, followed frame by frame on the UI thread. */
export const useKeyboardHeight = (): SharedValue<number> => useAnimatedKeyboard(drawBehindBars).height;
