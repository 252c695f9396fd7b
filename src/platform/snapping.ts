import type { ScrollViewProps, ViewStyle } from 'react-native';

/** Makes a horizontal list rest only where an item of the given width stands in its middle. */
export const snapToItems = (width: number): ScrollViewProps => ({
  snapToInterval: width,
  decelerationRate: 'fast',
});

/** For each item of such a list. */
export const snappedItem: ViewStyle = {};
