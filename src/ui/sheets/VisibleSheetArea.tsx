import { useBottomSheet } from '@gorhom/bottom-sheet';
import type { ReactNode } from 'react';
import { useWindowDimensions } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { DRAG_HANDLE_CONTAINER_HEIGHT } from './SheetDragHandle';

/** As high as what shows of its sheet, however far that is pulled up: for lists that scroll to their end in it. */
export function VisibleSheetArea({ testID, children }: { testID?: string; children: ReactNode }) {
  const windowHeight = useWindowDimensions().height;
  const { animatedPosition } = useBottomSheet();
  const visibleHeight = useAnimatedStyle(() => ({
    height: Math.max(0, windowHeight - animatedPosition.value - DRAG_HANDLE_CONTAINER_HEIGHT),
  }));
  return (
    <Animated.View testID={testID} style={visibleHeight}>
      {children}
    </Animated.View>
  );
}
