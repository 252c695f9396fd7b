import { type RefObject, useEffect, useMemo, useRef, useState } from 'react';
import type { LayoutRectangle, NativeScrollEvent, ScrollView } from 'react-native';
import { SCROLL_REST_MS } from '#/platform/scrollRest';
import type { QuickMessageCategory } from '#/rtm/stores/quickMessageVocabulary';
import { DimensionSpace } from '#/ui/theme/scales';
import { quickMessageSections } from './quickMessageSections';

/** How near an edge, in points, counts as there. */
const AT_EDGE = 4;
/** An animated scroll begins within this time, if there is any way to go. */
const SCROLL_START_MS = 170;

const afterNextFrame = (act: () => void) => requestAnimationFrame(() => requestAnimationFrame(act));

type Layouts = ReadonlyMap<QuickMessageCategory, Pick<LayoutRectangle, 'y' | 'height'>>;
type Position = Pick<NativeScrollEvent, 'contentOffset' | 'contentSize' | 'layoutMeasurement'>;

/** The category that a list shows, if its middle isn't between two. */
export function findCategory(
  layouts: Layouts,
  { contentOffset, contentSize, layoutMeasurement }: Position,
): QuickMessageCategory | undefined {
  const offset = contentOffset.y;
  if (offset < AT_EDGE) return quickMessageSections[0]?.category;
  if (Math.abs(contentSize.height - layoutMeasurement.height - offset) < AT_EDGE) {
    return quickMessageSections.at(-1)?.category;
  }
  const middle = offset + layoutMeasurement.height / 2;
  return [...layouts].find(([, { y, height }]) => y <= middle && middle <= y + height)?.[0];
}

/** Ties the highlighted category to where the list stands: each follows the other. */
export function useCategoryScrolling(list: RefObject<ScrollView | null>) {
  const [highlighted, setHighlighted] = useState(quickMessageSections[0]?.category);
  const layouts = useRef(new Map<QuickMessageCategory, LayoutRectangle>());
  /** Set while the list moves to a category that was chosen, whatever it passes on the way. */
  const arrival = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(arrival.current), []);

  const actions = useMemo(() => {
    const arriveIn = (ms: number) => {
      clearTimeout(arrival.current);
      const current = setTimeout(() => {
        // A slow phone may have scrolled on without having told yet.
        afterNextFrame(() => {
          if (arrival.current === current) arrival.current = undefined;
        });
      }, ms);
      arrival.current = current;
    };
    return {
      setLayout: (category: QuickMessageCategory, layout: LayoutRectangle) =>
        void layouts.current.set(category, layout),
      scrollToCategory: (category: QuickMessageCategory) => {
        const layout = layouts.current.get(category);
        if (arrival.current || !layout) return;
        setHighlighted(category);
        list.current?.scrollTo({ y: layout.y - DimensionSpace.Small, animated: true });
        arriveIn(SCROLL_START_MS);
      },
      onScroll: ({ nativeEvent }: { nativeEvent: Position }) => {
        if (arrival.current) return arriveIn(SCROLL_REST_MS);
        const category = findCategory(layouts.current, nativeEvent);
        if (category) setHighlighted(category);
      },
    };
  }, [list]);
  return { highlighted, ...actions };
}
