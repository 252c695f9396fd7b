import { useFocusEffect } from '@react-navigation/native';
import { type ComponentProps, type ComponentType, type ReactElement, useCallback, useRef } from 'react';
import {
  FlatList,
  type FlatListProps,
  type Insets,
  type ListRenderItem,
  SectionList,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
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

export interface FriendsSectionListSection {
  title: string;
  /** Shown while nobody is in the section. */
  emptyTitle: string;
  data: readonly TovakPlayer[];
  /** Drawn in place of title and count; it has the height of a button with two lines. */
  customRender?: ReactElement;
}

interface FriendsListProps {
  /** Keep it the same between renders: a new one redraws every row. */
  renderItem: (row: { item: TovakPlayer }) => ReactElement;
  listHeaderComponent?: ReactElement;
  style?: StyleProp<ViewStyle>;
}

/** How many screens of rows are drawn, the visible one in the middle. Each row costs when friends come and go. */
const WINDOW_SCREENS = 5;
/** As many as a phone shows at first, titles included. */
const FIRST_CELLS = 8;
/** Between two additions of rows while the list scrolls; those about to be seen don't wait. */
const CELL_BATCH_MS = 150;

type CellLayout = ReturnType<NonNullable<ComponentProps<typeof FlatList>['getItemLayout']>>;

/*
 * Lists are told where each cell stands instead of measuring them: rows that change places every second would leave
 * them with measures of the past, from which they draw far too many.
 */

const getRowLayout = (_: unknown, index: number): CellLayout => {
  const length = getFriendRowPitch();
  return { length, offset: index * length, index };
};

/** Of a section that has friends. */
export const getSectionTitleHeight = (): number =>
  textLineHeights.Size3 * getFontScale() + 2 * DimensionSpace.Smallest + DimensionSpace.Small;

const getCustomHeaderHeight = () =>
  2 * textLineHeights.Size3 * getFontScale() + 2 * DimensionSpace.Smaller + 2;

function getHeaderHeight({ data, emptyTitle, customRender }: FriendsSectionListSection): number {
  if (customRender) return getCustomHeaderHeight();
  const title = getSectionTitleHeight();
  const empty = textLineHeights.Size2 * getFontScale() + DimensionSpace.Small;
  return data.length === 0 && emptyTitle ? title + empty : title;
}

/** After a section. A last row brings a part of it. */
const getGapHeight = ({ data }: FriendsSectionListSection): number =>
  data.length === 0 ? DimensionSpace.Larger : DimensionSpace.Larger - DimensionSpace.Medium;

/** The cells of a section are its header, its rows and the gap after it. */
function getSectionCellLayout(
  sections: readonly FriendsSectionListSection[] | null,
  index: number,
): CellLayout {
  let offset = 0;
  let cell = index;
  for (const section of sections ?? []) {
    const header = getHeaderHeight(section);
    const rows = section.data.length;
    const gap = getGapHeight(section);
    if (cell === 0) return { length: header, offset, index };
    offset += header;
    const row = getRowLayout(section, cell - 1);
    if (cell <= rows) return { length: row.length, offset: offset + row.offset, index };
    offset += rows * row.length;
    if (cell === rows + 1) return { length: gap, offset, index };
    offset += gap;
    cell -= rows + 2;
  }
  return { length: 0, offset, index };
}

const keyOf = ({ rowId }: TovakPlayer) => rowId;

/** Friends under titles that count them. A second press on the focused tab scrolls it back up. */
export function FriendsSectionList({
  sectionListData,
  renderItem,
  listHeaderComponent,
  style,
}: FriendsListProps & { sectionListData: readonly FriendsSectionListSection[] }) {
  const tolva = useTolva();
  const { list: sections, listeners } = useCalmList(sectionListData);
  const list = useRef<SectionList<TovakPlayer, FriendsSectionListSection>>(null);
  useFocusEffect(
    useCallback(() => {
      const scrollToTop = () =>
        list.current?.scrollToLocation({ sectionIndex: 0, itemIndex: 0, viewPosition: 1, animated: true });
      tolva.set(currentScrollToTopState, { scrollToTop });
    }, [tolva]),
  );
  return (
    <SectionList
      ref={list}
      sections={sections}
      {...listeners}
      keyExtractor={keyOf}
      renderItem={renderItem}
      renderSectionHeader={renderSectionHeader}
      renderSectionFooter={renderSectionGap}
      getItemLayout={getSectionCellLayout}
      ListHeaderComponent={listHeaderComponent}
      initialNumToRender={FIRST_CELLS}
      windowSize={WINDOW_SCREENS}
      updateCellsBatchingPeriod={CELL_BATCH_MS}
      stickySectionHeadersEnabled={false}
      keyboardShouldPersistTaps="handled"
      style={StyleSheet.compose(styles.list, style)}
      contentContainerStyle={styles.content}
    />
  );
}

const renderSectionHeader = ({ section }: { section: FriendsSectionListSection }) => (
  <SectionHeader {...section} />
);

const renderSectionGap = ({ section }: { section: FriendsSectionListSection }) => (
  <View style={{ height: getGapHeight(section) }} />
);

function SectionHeader({ title, emptyTitle, data, customRender }: FriendsSectionListSection) {
  if (customRender) {
    return <View style={[styles.custom, { height: getCustomHeaderHeight() }]}>{customRender}</View>;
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

/** Friends without sections. */
export const FriendsFlatList = ({
  friendListData,
  renderItem,
  listHeaderComponent,
  style,
  contentInset,
  ListComponent = FlatList,
}: FriendsListProps & {
  friendListData: readonly TovakPlayer[];
  contentInset?: Insets;
  /** For lists in a sheet, which needs one of its own. */
  ListComponent?: ComponentType<FlatListProps<TovakPlayer>>;
}) => (
  <ListComponent
    data={friendListData}
    keyExtractor={keyOf}
    getItemLayout={getRowLayout}
    renderItem={renderItem satisfies ListRenderItem<TovakPlayer>}
    ListHeaderComponent={listHeaderComponent}
    windowSize={WINDOW_SCREENS}
    keyboardShouldPersistTaps="handled"
    contentInset={contentInset}
    style={StyleSheet.compose(styles.list, style)}
    contentContainerStyle={styles.content}
  />
);

const styles = StyleSheet.create({
  custom: { justifyContent: 'center' },
  list: { flex: 1 },
  content: { paddingHorizontal: DimensionSpace.Medium, paddingBottom: DimensionSpace.Smaller },
  header: { marginBottom: DimensionSpace.Small },
});
