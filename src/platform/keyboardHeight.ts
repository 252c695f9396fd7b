import { useAnimatedKeyboard, type SharedValue } from 'react-native-reanimated';

/** Height of the keyboard, followed frame by frame on the UI thread. */
export const useKeyboardHeight = (): SharedValue<number> => useAnimatedKeyboard().height;
