import { useCallback, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** A component's height in whole points, 0 until it is laid out, and the layout handler that measures it. */
export function useComponentHeight(): [height: number, onLayout: (event: LayoutChangeEvent) => void] {
  const [height, setHeight] = useState(0);
  const onLayout = useCallback(
    (event: LayoutChangeEvent) => setHeight(Math.round(event.nativeEvent.layout.height)),
    [],
  );
  return [height, onLayout];
}
