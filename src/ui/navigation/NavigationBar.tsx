/*
 * Draws one pressable cell for each shown route of the tab navigator and turns presses into
 * navigation or, on the focused tab, a scroll to the top. Layout feeds two other places: the bar's
 * height becomes the bottom inset, and each cell's frame goes to the shared line handler.
 * NavigationLine, drawn last, reads that handler to place the underline. Indices are positions in
 * the navigator's full route list throughout, so frames, focus and presses agree even when a tab
 * is hidden.
 */
import type { BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { TabName } from '#/base/routeNames';
import { FeatureId, useIsFeatureEnabled } from '#/device/featureToggles';
import { useTolva, useTolvaGet, type TolvaComputed } from '#/state';
import { Pressable } from '../controls/Pressable';
import { Divider } from '../primitives/Divider';
import { DimensionSpace } from '../theme/scales';
import { useTheme } from '../theme/useTheme';
import { useSetNavigationBarInset } from './bottomInsets';
import { NavigationLine } from './NavigationLine';
import { useNavigationLineHandler } from './NavigationLineHandler';
import { currentScrollToTopState } from './scrollToTop';
import { leastTabWidth, Tab, tabLabel } from './Tab';

type TabBarProps = Pick<BottomTabBarProps, 'state' | 'descriptors' | 'navigation'>;

interface NavigationBarProps extends TabBarProps {
  /** What the badge of a tab counts. */
  counts: Partial<Record<TabName, TolvaComputed<number>>>;
}

/** The five tabs along the bottom of the main screen. */
export function NavigationBar({ state, descriptors, navigation, counts }: NavigationBarProps) {
  const tolva = useTolva();
  const { theme } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const line = useNavigationLineHandler();
  const measureHeight = useSetNavigationBarInset();
  const isRudoEnabled = useIsFeatureEnabled(FeatureId.Rudo);
  // Only Rudo depends on a feature toggle. With five routes shown, each gets a share of 100 / 5 =
  // 20%; with Rudo hidden it is 100 / 4 = 25%.
  const isShown = (name: string) => (name as TabName) !== TabName.Rudo || isRudoEnabled;
  // Phones would share out only what the least widths leave, if each started from nothing.
  const equalShare = `${100 / state.routes.filter(({ name }) => isShown(name)).length}%` as const;

  // Runs after render, because setIndex changes observable state that NavigationLine reads, and
  // such a write doesn't belong in rendering.
  useEffect(() => line.setIndex(state.index), [line, state.index]);

  // An index without a route does nothing. On the focused tab the scroll handler is looked up at
  // press time, so the one registered then is called, and nothing happens if there is none.
  const press = (index: number) => {
    const route = state.routes[index];
    if (index === state.index) tolva.getUntracked(currentScrollToTopState)?.scrollToTop();
    else if (route) navigation.navigate(route.name, route.params);
  };

  return (
    <View
      onLayout={measureHeight}
      accessibilityRole="tablist"
      style={[
        styles.bar,
        {
          paddingBottom: Math.max(bottom, DimensionSpace.Smaller),
          backgroundColor: theme.coreColors[theme.tabBackground],
        },
      ]}
    >
      <Divider style={styles.topRule} />
      {state.routes.map((route, index) => {
        const name = route.name as TabName;
        // A hidden tab keeps its position, which the underline counts by.
        if (!isShown(name)) return null;
        const isFocused = index === state.index;
        const options = descriptors[route.key]?.options;
        // A tab without an entry here is drawn with a count of 0.
        const count = counts[name];
        return (
          <Pressable
            key={route.key}
            accessibilityRole="tab"
            accessibilityState={{ selected: isFocused }}
            aria-selected={isFocused}
            accessibilityLabel={options?.tabBarAccessibilityLabel ?? tabLabel(name)}
            testID={options?.tabBarButtonTestID}
            onLayout={({ nativeEvent }) => line.updateTab(index, nativeEvent.layout)}
            onPress={() => press(index)}
            onLongPress={() => {
              // Listeners hear of the long press before the tab changes. On the focused tab, the
              // press that follows scrolls to the top.
              navigation.emit({ type: 'tabLongPress', target: route.key });
              // A busy phone takes a tap for a long press, and the tab would stay shut.
              press(index);
            }}
            style={[styles.cell, { flexBasis: equalShare, minWidth: leastTabWidth(name) }]}
          >
            {count ? (
              <CountedTab name={name} isFocused={isFocused} count={count} />
            ) : (
              <Tab name={name} isFocused={isFocused} count={0} />
            )}
          </Pressable>
        );
      })}
      <NavigationLine />
    </View>
  );
}

/**
 * A component of its own, so that the hook runs only where a count exists, and a new count redraws
 * this tab rather than the whole bar.
 */
const CountedTab = observer(function CountedTab({
  count,
  ...tab
}: {
  name: TabName;
  isFocused: boolean;
  count: TolvaComputed<number>;
}) {
  return <Tab {...tab} count={useTolvaGet(count)} />;
});

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', paddingTop: DimensionSpace.Smaller },
  topRule: { position: 'absolute', top: 0, start: 0, end: 0 },
  cell: {
    flexGrow: 1,
    flexShrink: 1,
    alignItems: 'center',
    paddingHorizontal: DimensionSpace.Micro,
    paddingTop: DimensionSpace.Smallest,
  },
});
