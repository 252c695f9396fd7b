import { useCallback, useState } from 'react';
import type { HostInstance, LayoutChangeEvent } from 'react-native';

type Measure = [
  height: number,
  onLayout: (event: LayoutChangeEvent) => void,
  /** Measures before the first drawing, so that what depends on the height never jumps. */
  ref: (view: HostInstance | null) => void,
];

/** A component's height in whole points, 0 until it is laid out, and what measures it. */
export function useComponentHeight(): Measure {
  const [height, setHeight] = useState(0);
  const onLayout = useCallback(
    (event: LayoutChangeEvent) => setHeight(Math.round(event.nativeEvent.layout.height)),
    [],
  );
  const ref = useCallback((view: HostInstance | null) => {
    const area = view?.getBoundingClientRect?.();
    if (area) setHeight(Math.round(area.height));
  }, []);
  return [height, onLayout, ref];
}
