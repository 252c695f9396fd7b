/*
 * Draws a short bar centred in a strip of fixed height and puts its children below that strip.
 * VisibleSheetArea subtracts the same exported height from the room it has, so a change to the
 * strip has to go through that constant.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace } from '../theme/scales';
import { useTheme } from '../theme/useTheme';

/**
 * Halved again for the corner radius: 4 gives 2, which makes the ends of the bar fully round.
 */
const BAR_HEIGHT = 4;

/** For sheets that work out the room left for their content. */
export const DRAG_HANDLE_CONTAINER_HEIGHT = BAR_HEIGHT + 2 * DimensionSpace.Small;

export function SheetDragHandle({ children }: { children?: ReactNode }) {
  const { coreColors } = useTheme().theme;
  return (
    <>
      <View style={styles.container}>
        <View style={[styles.bar, { backgroundColor: coreColors[CoreColor.TransparentLight200] }]} />
      </View>
      {children}
    </>
  );
}

const styles = StyleSheet.create({
  container: {
    height: DRAG_HANDLE_CONTAINER_HEIGHT,
    justifyContent: 'center',
    borderTopStartRadius: CoreBorderRadius.Larger,
    borderTopEndRadius: CoreBorderRadius.Larger,
    overflow: 'hidden',
  },
  bar: {
    alignSelf: 'center',
    width: DimensionSpace.Larger,
    height: BAR_HEIGHT,
    borderRadius: BAR_HEIGHT / 2,
  },
});
