/*
 * Lays a header over a scrolling screen and slides its lower part away as the content scrolls. The
 * scroll position comes from `BaseScreen` through `useScreenHeader`, and the measured header
 * height goes back the same way to pad the content. The shared value `hidden` says how many points
 * are tucked away; a reaction to scrolling sets it, and both animated styles read it. It must
 * therefore be rendered inside a `BaseScreen`, or the hook throws.
 */
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, {
  clamp,
  Extrapolation,
  interpolate,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useComponentHeight } from '../hooks/useComponentHeight';
import { TestIdContainers } from '../testIds';
import { AppBackground } from '../theme/AppBackground';
import { useScreenHeader } from './BaseScreen';
import { shownAfterScrolling } from './shownAfterScrolling';

interface CollapsibleScreenHeaderProps {
  collapsibleContent?: ReactNode;
  /** Slides the collapsible content away while the screen scrolls down, and back while it scrolls up. */
  shouldCollapse?: boolean;
  /** Always stays in view. */
  children: ReactNode;
}

/** A header that lies over the content of its `BaseScreen`. */
export function CollapsibleScreenHeader({
  collapsibleContent,
  shouldCollapse,
  children,
}: CollapsibleScreenHeaderProps) {
  const { headerHeight, setHeaderHeight, headerRef, scrollPosition } = useScreenHeader();
  const { top } = useSafeAreaInsets();
  const window = useWindowDimensions();
  const [collapsibleHeight, measureCollapsible, collapsibleRef] = useComponentHeight();
  const hidden = useSharedValue(0);

  useAnimatedReaction(
    () => scrollPosition.value,
    (position, previous) => {
      // `collapsibleHeight - hidden.value` is what shows now, so each scroll event carries on from
      // the last result. The first run has no previous position and counts from offset 0. Without
      // `shouldCollapse` everything shows.
      const shown = shouldCollapse
        ? shownAfterScrolling(
            collapsibleHeight - hidden.value,
            collapsibleHeight,
            position,
            previous?.offset ?? 0,
          )
        : collapsibleHeight;
      // With a height of 80 and 50 shown, 30 is hidden: the part moves up by 30, the outer box
      // loses 30 and the opacity falls to 0.25.
      hidden.value = clamp(collapsibleHeight - shown, 0, collapsibleHeight);
    },
    [shouldCollapse, collapsibleHeight],
  );
  // Only the clipping box shrinks. The measured content is positioned absolutely within it and
  // keeps its full height, so collapsing doesn't feed back into `headerHeight`.
  const outerStyle = useAnimatedStyle(() => ({ height: headerHeight - hidden.value }), [headerHeight]);
  // Fades out over the first half of the slide. Before it is measured the height is 0, and `|| 1`
  // keeps the input range from being empty.
  const collapsibleStyle = useAnimatedStyle(
    () => ({
      transform: [{ translateY: -hidden.value }],
      opacity: interpolate(hidden.value, [0, collapsibleHeight / 2 || 1], [1, 0], Extrapolation.CLAMP),
    }),
    [collapsibleHeight],
  );

  return (
    <Animated.View testID={TestIdContainers.screenHeader} style={[styles.outer, { top }, outerStyle]}>
      {/* The same picture in the same place as behind the screen, so that the header seems to have none. */}
      <View
        pointerEvents="none"
        style={[styles.background, { top: -top, width: window.width, height: window.height }]}
      >
        <AppBackground />
      </View>
      <View ref={headerRef} style={styles.content} onLayout={setHeaderHeight}>
        <View style={styles.inFront}>{children}</View>
        <Animated.View ref={collapsibleRef} onLayout={measureCollapsible} style={collapsibleStyle}>
          {collapsibleContent}
        </Animated.View>
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  outer: { position: 'absolute', start: 0, end: 0, zIndex: 1, overflow: 'hidden' },
  background: { position: 'absolute', start: 0 },
  content: { position: 'absolute', top: 0, start: 0, end: 0 },
  inFront: { zIndex: 1 },
});
