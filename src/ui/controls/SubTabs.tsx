import { useDeferredValue, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ScreenName } from '#/base/routeNames';
import { HStack } from '../primitives/Stack';
import { CoreColor } from '../theme/colors';
import { DimensionSpace } from '../theme/scales';
import type { Theme } from '../theme/themes';
import { useThemeStyles } from '../theme/useTheme';
import { Chip } from './Chip';

/** One of the pages that a tab screen holds. */
export interface SubTab<Type extends string = string> {
  type: Type;
  /** The page as telemetry knows it. */
  screenName: ScreenName;
}

interface SubTabChipProps<Tab extends SubTab> {
  tab: Tab;
  currentTabType: string;
  onSetTab: (tab: Tab) => void;
  label: string;
  showDot?: boolean;
  testID?: string;
}

export function SubTabChip<Tab extends SubTab>({
  tab,
  currentTabType,
  onSetTab,
  ...chip
}: SubTabChipProps<Tab>) {
  const { styles } = useThemeStyles(themedStyles);
  const isSelected = currentTabType === tab.type;
  return (
    <Chip
      {...chip}
      isSelected={isSelected}
      textColor={CoreColor.TextIconLight}
      onPress={() => onSetTab(tab)}
      layoutStyle={fixed.shrink}
      style={isSelected ? styles.selected : styles.other}
    />
  );
}

/** The row of sub-tab chips under a screen's header. */
export const SubTabNavigationBar = ({ children }: { children: ReactNode }) => (
  <HStack wrap style={fixed.bar}>
    {children}
  </HStack>
);

interface SubTabContentProps {
  tab: string;
  currentTab: string;
  children: ReactNode;
}

/**
 * A page that exists only while its sub-tab is current. It comes one render after the switch,
 * so that a tap on the chip shows at once.
 */
export function SubTabContent({ tab, currentTab, children }: SubTabContentProps) {
  const isCurrent = currentTab === tab;
  const shown = useDeferredValue(isCurrent);
  return shown && <View style={isCurrent ? fixed.page : fixed.leavingPage}>{children}</View>;
}

const fixed = StyleSheet.create({
  shrink: { flexShrink: 1 },
  bar: { paddingHorizontal: DimensionSpace.Medium, paddingBottom: DimensionSpace.Small },
  page: { flex: 1 },
  leavingPage: { opacity: 0 },
});

const themedStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    selected: {
      borderColor: coreColors[CoreColor.Transparent],
      backgroundColor: coreColors[CoreColor.TransparentLight200],
    },
    other: { borderColor: coreColors[CoreColor.TransparentLight200] },
  });
