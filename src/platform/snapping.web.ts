/*
 * Browser scroll snapping takes both halves: the list's and its items'.
 */
import type { ScrollViewProps, ViewStyle } from 'react-native';

export const snapToItems = (): ScrollViewProps => ({ style: { scrollSnapType: 'x mandatory' } as ViewStyle });

export const snappedItem = { scrollSnapAlign: 'center' } as ViewStyle;
