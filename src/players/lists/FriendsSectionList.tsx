import { useFocusEffect } from '@react-navigation/native';
import { memo, type ReactElement, useCallback, useRef, useState } from 'react';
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
import { useCalmList } from './useCalmList';
import { type Span, useDrawnSpan } from './useDrawnSpan';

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
const getGapHeight = ({ data }: FriendsSectionListSection): number =>
  data.length === 0 ? DimensionSpace.Larger : DimensionSpace.Larger - DimensionSpace.Medium;

/** About; a title or a hint can take more lines. */
const getHeight = (section: FriendsSectionListSection): number =>
  getSectionTitleHeight() + section.data.length * getFriendRowPitch() + getGapHeight(section);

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
  const { drawn, onScroll } = useDrawnSpan(isBusy);
  const [headerHeight, setHeaderHeight] = useState(0);
  const list = useRef<ScrollView>(null);
  useFocusEffect(
    useCallback(() => {
      const scrollToTop = () => list.current?.scrollTo({ y: 0, animated: true });
      tolva.set(currentScrollToTopState, { scrollToTop });
    }, [tolva]),
  );

  return (
    <ScrollView
      ref={list}
      {...listeners}
      onScroll={(event) => {
        listeners.onScroll();
        onScroll(event);
      }}
      scrollEventThrottle={16}
      keyboardShouldPersistTaps="handled"
      style={StyleSheet.compose(styles.list, style)}
      contentContainerStyle={styles.content}
    >
      <View onLayout={({ nativeEvent }) => setHeaderHeight(nativeEvent.layout.height)}>
        {listHeaderComponent}
      </View>
      {sections.map((section, index) => {
        const top = sections.slice(0, index).reduce((sum, above) => sum + getHeight(above), headerHeight);
        return (
          <View key={index} style={{ paddingBottom: getGapHeight(section) }}>
            <SectionHeader {...section} />
            <Rows rows={section.data} from={drawn.from - top} to={drawn.to - top} renderItem={renderItem} />
          </View>
        );
      })}
    </ScrollView>
  );
}

/** Draws the rows that lie between the two heights. */
function Rows({
  rows,
  from,
  to,
  renderItem,
}: Span & { rows: readonly TovakPlayer[]; renderItem: RenderItem }) {
  const pitch = getFriendRowPitch();
  const first = Math.max(0, Math.floor(from / pitch));
  const drawn = rows.slice(first, Math.max(0, Math.ceil(to / pitch)));
  return (
    <View style={{ height: rows.length * pitch }}>
      {drawn.map((item, index) => (
        <Place key={item.rowId} top={(first + index) * pitch} item={item} renderItem={renderItem} />
      ))}
    </View>
  );
}

/** A row that changes places is moved, not drawn anew. */
const Place = memo(function Place({
  top,
  item,
  renderItem,
}: {
  top: number;
  item: TovakPlayer;
  renderItem: RenderItem;
}) {
  return <View style={[styles.place, { top }]}>{renderItem({ item })}</View>;
});

function SectionHeader({ title, emptyTitle, data, customRender }: FriendsSectionListSection) {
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
      {data.length === 0 && emptyTitle ? (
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
  place: { position: 'absolute', start: 0, end: 0 },
  header: { marginBottom: DimensionSpace.Small },
});
