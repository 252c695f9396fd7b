import { useFocusEffect } from '@react-navigation/native';
import { createContext, useCallback, useContext, useLayoutEffect, useMemo, type ReactNode } from 'react';
import {
  StyleSheet,
  View,
  type HostInstance,
  type LayoutChangeEvent,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import Animated, {
  useAnimatedRef,
  useAnimatedScrollHandler,
  useSharedValue,
  type SharedValue,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ScreenName, TabName } from '#/base/routeNames';
import { useTolva } from '#/state';
import { usePageViewState } from '#/telemetry/pageViews';
import { CoachMarkLayer } from '../coachMarks/CoachMarkLayer';
import { useComponentHeight } from '../hooks/useComponentHeight';
import { currentScrollToTopState } from '../navigation/scrollToTop';
import { DimensionSpace } from '../theme/scales';

/** Where the content of a screen stands, as of its last scroll event. */
export interface ScrollPosition {
  offset: number;
  contentHeight: number;
  viewportHeight: number;
}

interface ScreenHeader {
  /** For a header that lies over the content, which then starts below it. */
  setHeaderHeight: (event: LayoutChangeEvent) => void;
  headerRef: (header: HostInstance | null) => void;
  headerHeight: number;
  scrollPosition: SharedValue<ScrollPosition>;
}

const ScreenHeaderContext = createContext<ScreenHeader | undefined>(undefined);

export function useScreenHeader(): ScreenHeader {
  const header = useContext(ScreenHeaderContext);
  if (!header) throw new Error('useScreenHeader must be used within a ScreenHeaderContext');
  return header;
}

export interface BaseScreenProps {
  /** Reported as a page view whenever the screen gains focus. */
  name: ScreenName | TabName;
  testID?: string;
  /** Drawn first, behind everything. */
  background?: ReactNode;
  headerContent?: ReactNode;
  /** Stays below the content while that scrolls. */
  staticFooterContent?: ReactNode;
  /** Names what the content shows: another content is read from its beginning. */
  contentKey?: string | number;
  /** For content that scrolls by itself. */
  scrollDisabled?: boolean;
  scrollViewStyle?: StyleProp<ViewStyle>;
  /** The content reaches the side edges. */
  skipPadding?: boolean;
  /** The content reaches the bottom edge. */
  skipBottomInset?: boolean;
  /** Stands beside the tabs: a press on a tab never scrolls it. */
  isDrawer?: boolean;
  children?: ReactNode;
}

/** The frame of every full screen. */
export function BaseScreen({
  name,
  testID,
  background,
  headerContent,
  staticFooterContent,
  contentKey,
  scrollDisabled,
  scrollViewStyle,
  skipPadding,
  skipBottomInset,
  isDrawer,
  children,
}: BaseScreenProps) {
  const tolva = useTolva();
  const pageViews = usePageViewState();
  const { top, bottom } = useSafeAreaInsets();
  const [headerHeight, setHeaderHeight, headerRef] = useComponentHeight();
  const scrollView = useAnimatedRef<Animated.ScrollView>();
  const scrollPosition = useSharedValue<ScrollPosition>({ offset: 0, contentHeight: 0, viewportHeight: 0 });
  const followScrolling = useAnimatedScrollHandler(({ contentOffset, contentSize, layoutMeasurement }) => {
    scrollPosition.value = {
      offset: contentOffset.y,
      contentHeight: contentSize.height,
      viewportHeight: layoutMeasurement.height,
    };
  });

  useFocusEffect(useCallback(() => pageViews.handlePageView(name), [pageViews, name]));
  useFocusEffect(
    useCallback(() => {
      if (scrollDisabled || isDrawer) return;
      tolva.set(currentScrollToTopState, {
        scrollToTop: () => scrollView.current?.scrollTo({ x: 0, y: 0, animated: true }),
      });
    }, [tolva, scrollView, scrollDisabled, isDrawer]),
  );
  useLayoutEffect(() => {
    if (contentKey !== undefined) scrollView.current?.scrollTo({ x: 0, y: 0, animated: false });
  }, [scrollView, contentKey]);

  const header = useMemo(
    () => ({ headerHeight, setHeaderHeight, headerRef, scrollPosition }),
    [headerHeight, setHeaderHeight, headerRef, scrollPosition],
  );
  const sidePadding = { paddingHorizontal: skipPadding ? 0 : DimensionSpace.Medium };
  const bottomInset = skipBottomInset ? 0 : bottom;
  const contentBottom = staticFooterContent ? 0 : bottomInset;
  const contentStyle = [
    styles.content,
    sidePadding,
    { paddingTop: headerHeight, paddingBottom: contentBottom },
  ];

  return (
    <ScreenHeaderContext value={header}>
      <CoachMarkLayer>
        <View style={[styles.screen, { paddingTop: top }]}>
          {background}
          {headerContent}
          {scrollDisabled ? (
            <View testID={testID} style={[styles.fixedContent, contentStyle]}>
              {children}
            </View>
          ) : (
            <Animated.ScrollView
              ref={scrollView}
              testID={testID}
              nestedScrollEnabled
              keyboardShouldPersistTaps="handled"
              onScroll={followScrolling}
              scrollEventThrottle={16}
              scrollIndicatorInsets={{ top: headerHeight, bottom: contentBottom }}
              style={[styles.scrollView, scrollViewStyle]}
              contentContainerStyle={contentStyle}
            >
              {children}
            </Animated.ScrollView>
          )}
          {staticFooterContent && (
            <View testID={testID && `${testID}_footer`} style={[sidePadding, { paddingBottom: bottomInset }]}>
              {staticFooterContent}
            </View>
          )}
        </View>
      </CoachMarkLayer>
    </ScreenHeaderContext>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  scrollView: { flex: 1 },
  content: { flexGrow: 1 },
  // A list inside scrolls only when its parent doesn't grow with it.
  fixedContent: { flex: 1 },
});
