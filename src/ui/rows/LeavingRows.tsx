import { memo, useCallback, useEffect, useState, type ReactElement } from 'react';
import { View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { CoreAnimationDuration, standardEasing } from '../theme/scales';
import { useGrowingList } from './useGrowingList';

interface LeavingRowsProps<Item> {
  items: readonly Item[];
  keyOf: (item: Item) => string;
  renderItem: (item: Item) => ReactElement;
}

/** How long the rows that have moved up stand still before they take a press. */
const REST_MS = 250;
const timing = { duration: CoreAnimationDuration.Fast, easing: standardEasing };

/**
 * Rows that people work off: one that is done fades in its place while the others close up. Those take no press
 * meanwhile, as it would be meant for the one before them.
 */
export function LeavingRows<Item>({ items, keyOf, renderItem }: LeavingRowsProps<Item>) {
  const { shown, end } = useGrowingList(items);
  const [drawn, setDrawn] = useState(shown);
  const rows = withLeaving(drawn, shown, keyOf);
  if (rows.length !== drawn.length || rows.some((item, index) => keyOf(item) !== keyOf(drawn[index]!)))
    setDrawn(rows);
  const forget = useCallback(
    (gone: Item) => setDrawn((all) => all.filter((other) => keyOf(other) !== keyOf(gone))),
    [keyOf],
  );
  const present = new Set(shown.map(keyOf));
  let isMoving = false;
  return (
    <>
      {rows.map((item) => {
        const key = keyOf(item);
        const isLeaving = !present.has(key);
        isMoving ||= isLeaving;
        return <LeavingRow key={key} {...{ item, isLeaving, isMoving, renderItem }} onGone={forget} />;
      })}
      {end}
    </>
  );
}

/** The items, and those that were drawn before them, each still behind the one that it stood behind. */
function withLeaving<Item>(
  drawn: readonly Item[],
  items: readonly Item[],
  keyOf: (item: Item) => string,
): readonly Item[] {
  const rows = [...items];
  const keys = items.map(keyOf);
  drawn.forEach((item, index) => {
    const key = keyOf(item);
    if (keys.includes(key)) return;
    const place = index === 0 ? 0 : keys.indexOf(keyOf(drawn[index - 1]!)) + 1;
    rows.splice(place, 0, item);
    keys.splice(place, 0, key);
  });
  return rows;
}

interface LeavingRowProps<Item> {
  item: Item;
  isLeaving: boolean;
  /** Also while it moves up. */
  isMoving: boolean;
  renderItem: (item: Item) => ReactElement;
  onGone: (item: Item) => void;
}

/** Not drawn anew when the list only grows. */
const LeavingRow = memo(function LeavingRow<Item>({
  item,
  isLeaving,
  isMoving,
  renderItem,
  onGone,
}: LeavingRowProps<Item>) {
  const height = useSharedValue(0);
  const share = useSharedValue(1);
  const shrink = useAnimatedStyle(() => ({
    height: share.value === 1 ? 'auto' : height.value * share.value,
    opacity: share.value ** 2,
  }));
  useEffect(() => {
    share.set(isLeaving ? withTiming(0, timing) : 1);
    if (!isLeaving) return;
    // By the clock: for people who want less motion the animation ends at once, and the others still have to rest.
    const going = setTimeout(() => onGone(item), timing.duration + REST_MS);
    return () => clearTimeout(going);
    // Each drawing of the list brings a new callback to the same end.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [isLeaving]);
  return (
    <Animated.View pointerEvents={isMoving ? 'none' : 'auto'} style={[{ overflow: 'hidden' }, shrink]}>
      <View onLayout={({ nativeEvent }) => !isLeaving && height.set(nativeEvent.layout.height)}>
        {renderItem(item)}
      </View>
    </Animated.View>
  );
}) as <Item>(props: LeavingRowProps<Item>) => ReactElement;
