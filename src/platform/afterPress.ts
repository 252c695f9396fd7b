import type { RefObject } from 'react';
import type { View, ViewProps } from 'react-native';

/** For the props of a view: acts after each touch on it, once what was pressed there has acted. */
export const useAfterPress = (_view: RefObject<View | null>, act: () => void): ViewProps => ({
  onTouchEnd: act,
});
