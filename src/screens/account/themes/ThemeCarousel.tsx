/*
 * Lets the user pick a theme by scrolling through previews. The scroll handler turns the offset
 * into a position counted in tiles, which the previews and the dots below share. Separately,
 * useRest watches for the list to stand still with no finger on it, and then the theme nearest the
 * middle is applied. Tapping a preview just scrolls to it, so it takes effect by the same route.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedRef, useAnimatedScrollHandler, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { HapticFeedbackType, triggerHaptic } from '#/platform/haptics';
import { LeftToRight } from '#/platform/layoutDirection';
import { snapToItems } from '#/platform/snapping';
import { followsWheel } from '#/platform/wheel';
import { useAppWidth } from '#/ui/hooks/useAppWidth';
import { VStack } from '#/ui/primitives/Stack';
import { DimensionSpace } from '#/ui/theme/scales';
import { activeThemeIds } from '#/ui/theme/themes';
import { useTheme } from '#/ui/theme/useTheme';
import { ThemeCarouselPager } from './ThemeCarouselPager';
import { ThemePreview } from './ThemePreview';

/** How much narrower than a third of the screen a tile is. */
const TILE_MARGIN = 1.4 * DimensionSpace.Medium;
/** A list that hasn't moved for this long rests: browsers don't tell when it does. */
const REST_MS = 150;

/** Takes the sideways drag from the sheet around it. */
const scrolling = Gesture.Native().disallowInterruption(true);

/**
 * A plain function of its own, since the scroll handler runs as a worklet and has to hand this
 * call over to the JavaScript thread.
 */
const tick = () => triggerHaptic(HapticFeedbackType.ImpactLight);

/** The themes side by side; the app takes the one in the middle once the list rests. */
export function ThemeCarousel() {
  const width = useAppWidth();
  const tileSize = width / 3 - TILE_MARGIN;
  const { theme, toggleTheme } = useTheme();
  // Fixed on mount, so applying a theme later doesn't move the starting point. A theme that isn't
  // in the list gives -1, which becomes 0.
  const [firstIndex] = useState(() => Math.max(0, activeThemeIds.indexOf(theme.id)));
  const list = useAnimatedRef<Animated.ScrollView>();
  // Holds fractions while the list moves, such as 1.4 between the second and third tile.
  // centredTile holds the rounded value and serves to notice when another tile takes the middle.
  const currentIndex = useSharedValue(firstIndex);
  const centredTile = useSharedValue(firstIndex);
  const { setHeld, noteMovement } = useRest(() => {
    // Bouncing past an end can round to an index outside the list, such as -1; there is no theme
    // then and nothing changes.
    const themeId = activeThemeIds[Math.round(currentIndex.get())];
    if (themeId) toggleTheme(themeId);
  });

  // The padding at both ends is half of what a tile leaves free, so offset 0 centres the first
  // tile and each further tile needs one tileSize more.
  const scrollTo = (index: number, animated: boolean) =>
    list.current?.scrollTo({ x: index * tileSize, animated });
  // Keeps the function of the first render, so that the effect below can run once, on mount, and
  // place the list at the current theme without animation.
  const showFirst = useRef(() => scrollTo(firstIndex, false));
  useLayoutEffect(() => showFirst.current(), []);

  const followScrolling = useAnimatedScrollHandler(({ contentOffset }) => {
    const position = contentOffset.x / tileSize;
    currentIndex.set(position);
    const tile = Math.round(position);
    // Ticks once for each change of the middle tile. With tiles of 100, an offset of 140 gives
    // tile 1 and 151 gives tile 2; the offsets after that find 2 already stored and stay silent.
    if (tile !== centredTile.get()) scheduleOnRN(tick);
    centredTile.set(tile);
    scheduleOnRN(noteMovement);
  });

  return (
    <LeftToRight>
      <VStack gap={DimensionSpace.Medium}>
        <GestureDetector gesture={scrolling}>
          <Animated.ScrollView
            ref={list}
            horizontal
            showsHorizontalScrollIndicator={false}
            scrollEventThrottle={16}
            {...snapToItems(tileSize)}
            {...followsWheel}
            contentContainerStyle={[styles.tiles, { paddingHorizontal: (width - tileSize) / 2 }]}
            onScroll={followScrolling}
            onScrollBeginDrag={() => setHeld(true)}
            onScrollEndDrag={() => setHeld(false)}
            onTouchStart={() => setHeld(true)}
            onTouchEnd={() => setHeld(false)}
          >
            {activeThemeIds.map((themeId, index) => (
              <ThemePreview
                key={themeId}
                themeId={themeId}
                size={tileSize}
                index={index}
                currentIndex={currentIndex}
                onPress={() => scrollTo(index, true)}
              />
            ))}
          </Animated.ScrollView>
        </GestureDetector>
        <ThemeCarouselPager items={activeThemeIds} currentIndex={currentIndex} />
      </VStack>
    </LeftToRight>
  );
}

/** Calls back when a list has come to rest and no finger holds it. */
function useRest(onRest: () => void) {
  // The timer outlives renders, so it calls through this ref to reach the latest callback instead
  // of the first one.
  const latest = useRef(onRest);
  useEffect(() => {
    latest.current = onRest;
  });
  // Made once and kept for the life of the component. The flag and the timer sit in its closure,
  // where changing them causes no render.
  const [rest] = useState(() => {
    let isHeld = false;
    let timer: ReturnType<typeof setTimeout>;
    // Each movement starts the wait over, so the callback comes 150 ms after the last one. If a
    // finger still holds the list at that point nothing happens, and its release starts a new
    // wait.
    const noteMovement = () => {
      clearTimeout(timer);
      timer = setTimeout(() => {
        if (!isHeld) latest.current();
      }, REST_MS);
    };
    const setHeld = (held: boolean) => {
      isHeld = held;
      // Needed on release: a list that was held still sends no more scroll events, and without
      // this the theme in the middle would never be taken.
      noteMovement();
    };
    return { setHeld, noteMovement, stop: () => clearTimeout(timer) };
  });
  // Clears the timer on unmount, so that no theme is applied after the carousel has gone.
  useEffect(() => rest.stop, [rest]);
  return rest;
}

const styles = StyleSheet.create({ tiles: { paddingVertical: DimensionSpace.Small } });
