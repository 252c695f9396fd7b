/*
 * Lays GIFs out as absolutely placed tiles in a scroll view and mounts the ones near the visible
 * part. The measured grid width and the GIF size in use go into layOutTiles; the height it returns
 * is given to the container, so the scroll length is right although far tiles aren't mounted.
 * Scrolling moves the mounted range in steps and asks the parent for more near the end.
 */
import { observer } from 'mobx-react-lite';
import { type ReactNode, useMemo, useState } from 'react';
import {
  type LayoutRectangle,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  StyleSheet,
  View,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { dismissesKeyboard } from '#/platform/keyboard';
import { useTolvaGet } from '#/state';
import { TestIdContainers } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { gifSizeState } from './GifAttachmentStore';
import { GifGridItem } from './GifGridItem';
import type { GifItem } from './gifService';
import { layOutTiles } from './layOutTiles';

/** Tiles are drawn up to two steps beyond the screen, in points: moving pictures cost much. */
const STEP = 400;

interface GifGridProps {
  items: readonly GifItem[];
  onPress: (item: GifItem) => void;
  /** Called while the end is near. */
  onEndReached: () => void;
  header?: ReactNode;
  footer?: ReactNode;
}

/** GIFs in two columns. */
export const GifGrid = observer(function GifGrid({
  items,
  onPress,
  onEndReached,
  header,
  footer,
}: GifGridProps) {
  const { bottom } = useSafeAreaInsets();
  const size = useTolvaGet(gifSizeState);
  // Undefined until the first layout; the width counts as 0 till then.
  const [grid, setGrid] = useState<LayoutRectangle>();
  const [view, setView] = useState({ step: 0, height: 0 });
  const { tiles, height } = useMemo(
    () =>
      layOutTiles(
        items.map(({ file }) => file[size].gif),
        grid?.width ?? 0,
      ),
    [items, size, grid?.width],
  );

  const follow = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    const step = Math.floor(contentOffset.y / STEP);
    // Nothing is set within one step, so scrolling doesn't render the grid for every event:
    // offsets from 400 up to 800 all give step 1.
    if (step !== view.step) setView({ ...view, step });
    // Called at each scroll event with less than 800 points left below, so the parent must bear
    // repeated calls.
    if (contentSize.height - contentOffset.y - layoutMeasurement.height < 2 * STEP) onEndReached();
  };
  // Tiles are placed from the top of the grid, offsets from the top of the scroll content, so the
  // grid's own y is taken off to allow for the header. With step 2, a grid at 100 and a view 700
  // high, start is 300 and end is 2200, which leaves at least 400 points on either side of what is
  // seen.
  const start = (view.step - 1) * STEP - (grid?.y ?? 0);
  const end = start + 3 * STEP + view.height;
  return (
    <ScrollView
      testID={TestIdContainers.gifSheetList}
      showsVerticalScrollIndicator={false}
      {...dismissesKeyboard}
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={16}
      onScroll={follow}
      onLayout={({ nativeEvent }) => setView({ ...view, height: nativeEvent.layout.height })}
      style={styles.fill}
      contentContainerStyle={[styles.content, { paddingBottom: bottom }]}
    >
      {header}
      <View onLayout={({ nativeEvent }) => setGrid(nativeEvent.layout)} style={{ height }}>
        {items.map((item, index) => {
          const place = tiles[index];
          const isNear = place && place.top < end && place.top + place.height > start;
          return (
            isNear && <GifGridItem key={`${item.id}-${index}`} item={item} place={place} onPress={onPress} />
          );
        })}
      </View>
      {footer}
    </ScrollView>
  );
});

const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { paddingHorizontal: DimensionSpace.Smallest },
});
