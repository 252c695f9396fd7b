import { useFocusEffect } from '@react-navigation/native';
import { Fragment, type ReactElement, useCallback, useMemo, useRef, useState } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { getFontScale } from '#/platform/fontScale';
import type { TovakPlayer } from '#/social/friendsList/sections';
import { useTolva } from '#/state';
import { Badge } from '#/ui/badges/Badge';
import { currentScrollToTopState } from '#/ui/navigation/scrollToTop';
import { HStack } from '#/ui/primitives/Stack';
import { Text, textLineHeights } from '#/ui/primitives/Text';
import { MobileDynamicTestId } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { getFriendRowPitch } from '../rows/FriendRow';
import { getRowsWithin, type PlacedRows, type Span } from './rowPlaces';
import { useCalmList } from './useCalmList';
import { useDrawnSpan } from './useDrawnSpan';

export interface FriendsSectionListSection {
  title: string;
  /** Shown while nobody is in the section. */
  emptyTitle: string;
  data: readonly TovakPlayer[];
  /** Drawn in place of title and count. */
  customRender?: ReactElement;
}

type RenderItem = (row: { item: TovakPlayer }) => ReactElement;

interface FriendsSectionListProps {
  sectionListData: readonly FriendsSectionListSection[];
  /** Keep it the same between renders: a new one redraws every row. */
  renderItem: RenderItem;
  listHeaderComponent?: ReactElement;
  style?: StyleProp<ViewStyle>;
}

/** Of a section that has friends. */
export const getSectionTitleHeight = (): number =>
  textLineHeights.Size3 * getFontScale() + 2 * DimensionSpace.Smallest + DimensionSpace.Small;

/** Of a button with two lines, so that nothing moves when its text gets longer. */
const getButtonHeight = () => 2 * textLineHeights.Size3 * getFontScale() + 2 * DimensionSpace.Smaller + 2;

/** After a section. A last row brings a part of it. */
const getGapHeight = ({ title, data }: FriendsSectionListSection): number =>
  (title ? DimensionSpace.Larger : DimensionSpace.Medium) - (data.length > 0 ? DimensionSpace.Medium : 0);

const hasHint = ({ data, emptyTitle }: FriendsSectionListSection) => data.length === 0 && emptyTitle !== '';

/** About; a title or a hint can take more lines. */
function getHeaderHeight(section: FriendsSectionListSection): number {
  if (section.customRender) return getButtonHeight();
  const hint = textLineHeights.Size2 * getFontScale() + DimensionSpace.Small;
  return getSectionTitleHeight() + (hasHint(section) ? hint : 0);
}

interface PlacedSection extends PlacedRows {
  section: FriendsSectionListSection;
}

/** Where each section's rows are, and where the list ends. */
function getPlaces(sections: readonly FriendsSectionListSection[], top: number) {
  let end = top;
  const places = sections.map((section): PlacedSection => {
    const placed = { section, top: end + getHeaderHeight(section), rows: section.data };
    end = placed.top + section.data.length * getFriendRowPitch() + getGapHeight(section);
    return placed;
  });
  return { places, length: end + styles.content.paddingBottom };
}

/**
 * Friends under titles that count them. A second press on the focused tab scrolls it back up. Only rows near the screen
 * are drawn; all are equally high, so that each has its place without being measured.
 */
export function FriendsSectionList({
  sectionListData,
  renderItem,
  listHeaderComponent,
  style,
}: FriendsSectionListProps) {
  const tolva = useTolva();
  const { list: sections, isBusy, listeners } = useCalmList(sectionListData);
  const { onScroll } = listeners;
  const [headerHeight, setHeaderHeight] = useState(0);
  const { places, length } = useMemo(() => getPlaces(sections, headerHeight), [sections, headerHeight]);
  const list = useRef<ScrollView>(null);
  const scrollTo = (y: number) => list.current?.scrollTo({ y, animated: false });
  const { span, follow } = useDrawnSpan(places, length, isBusy, scrollTo);
  useFocusEffect(
    useCallback(() => {
      const scrollToTop = () => {
        onScroll();
        list.current?.scrollTo({ y: 0, animated: true });
      };
      tolva.set(currentScrollToTopState, { scrollToTop });
    }, [tolva, onScroll]),
  );

  return (
    <ScrollView
      ref={list}
      {...listeners}
      onScroll={({ nativeEvent }) => {
        if (follow(nativeEvent)) onScroll();
      }}
      scrollEventThrottle={16}
      keyboardShouldPersistTaps="handled"
      style={StyleSheet.compose(styles.list, style)}
      contentContainerStyle={styles.content}
    >
      <View onLayout={({ nativeEvent }) => setHeaderHeight(nativeEvent.layout.height)}>
        {listHeaderComponent}
      </View>
      {places.map(({ section, ...placed }, index) => (
        <View key={index} style={{ paddingBottom: getGapHeight(section) }}>
          <SectionHeader {...section} />
          <Rows {...placed} span={span} renderItem={renderItem} />
        </View>
      ))}
    </ScrollView>
  );
}

/** Draws the rows that lie within the span. */
function Rows({ span, renderItem, ...section }: PlacedRows & { span: Span; renderItem: RenderItem }) {
  const pitch = getFriendRowPitch();
  const { first, rows } = getRowsWithin(section, span);
  return (
    <View style={{ height: section.rows.length * pitch }}>
      <View style={[styles.rows, { top: first * pitch }]}>
        {rows.map((item) => (
          <Fragment key={item.rowId}>{renderItem({ item })}</Fragment>
        ))}
      </View>
    </View>
  );
}

function SectionHeader(section: FriendsSectionListSection) {
  const { title, emptyTitle, data, customRender } = section;
  if (customRender) {
    return <View style={[styles.custom, { minHeight: getButtonHeight() }]}>{customRender}</View>;
  }
  return (
    <>
      <HStack gap={DimensionSpace.Smaller} style={styles.header}>
        <Text bold testID={MobileDynamicTestId.friendSection(title)}>
          {title}
        </Text>
        <Badge count={data.length} testID={MobileDynamicTestId.friendsSectionCount(title)} />
      </HStack>
      {hasHint(section) ? (
        <Text size={TextSize.Size2} color={CoreColor.TextIconShade} style={styles.header}>
          {emptyTitle}
        </Text>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { paddingHorizontal: DimensionSpace.Medium, paddingBottom: DimensionSpace.Smaller },
  custom: { justifyContent: 'center' },
  rows: { position: 'absolute', start: 0, end: 0 },
  header: { marginBottom: DimensionSpace.Small },
});
