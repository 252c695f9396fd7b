import { useSharedValue, type SharedValue } from 'react-native-reanimated';

/** The browser makes room for its keyboard by itself and doesn't tell of it. */
export const useKeyboardHeight = (): SharedValue<number> => useSharedValue(0);
