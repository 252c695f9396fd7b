/*
 * Draws friends in a scrolling list, either grouped under counted titles or as one plain run, and
 * leaves the look of a row to the caller's renderItem. Both lists share the key function, the row
 * gap, the window size and the styles, so a change to one of those reaches both. The sectioned
 * list also publishes a scrollToTop function in currentScrollToTopState whenever its screen gains
 * focus, and that function works through a ref to the mounted list.
 */
import { useFocusEffect } from '@react-navigation/native';
import { type ReactElement, useCallback, useRef } from 'react';
import {
  FlatList,
  type Insets,
  type ListRenderItem,
  SectionList,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import type { TovakPlayer } from '#/social/friendsList/sections';
import { useTolva } from '#/state';
import { Badge } from '#/ui/badges/Badge';
import { currentScrollToTopState } from '#/ui/navigation/scrollToTop';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { MobileDynamicTestId } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';

export interface FriendsSectionListSection {
  /**
   * Shown as the heading and also built into the test ids of the heading and its badge, so two
   * sections with the same title would share them.
   */
  title: string;
  /** Shown while nobody is in the section. */
  emptyTitle: string;
  data: readonly TovakPlayer[];
}

interface FriendsListProps {
  /** Keep it the same between renders: a new one redraws every row. */
  renderItem: (row: { item: TovakPlayer }) => ReactElement;
  listHeaderComponent?: ReactElement;
  style?: StyleProp<ViewStyle>;
}

/** How many screens of rows are drawn, the visible one in the middle. Each row costs when friends come and go. */
const WINDOW_SCREENS = 5;

/**
 * Rows are keyed by player, which expects a player no more than once within a section or a flat
 * list.
 */
const keyOf = ({ tovakPlayerId }: TovakPlayer) => tovakPlayerId;
/**
 * The gaps are components at module level, so their identity holds between renders and the
 * separators aren't mounted anew. They read styles only when drawn, which is why that constant may
 * stand at the end.
 */
const RowGap = () => <View style={styles.rowGap} />;
const SectionGap = () => <View style={styles.sectionGap} />;

/** Friends under titles that count them. A second press on the focused tab scrolls it back up. */
export function FriendsSectionList({
  sectionListData,
  renderItem,
  listHeaderComponent,
  style,
}: FriendsListProps & { sectionListData: readonly FriendsSectionListSection[] }) {
  const tolva = useTolva();
  const list = useRef<SectionList<TovakPlayer, FriendsSectionListSection>>(null);
  // useFocusEffect runs its callback again whenever it changes while the screen is focused, so
  // useCallback keeps it to one registration per focus.
  useFocusEffect(
    useCallback(() => {
      // viewPosition 1 asks for the start of the first section at the bottom edge of the screen.
      // The list can't scroll above its beginning, so it stops at offset 0 with the list header in
      // view; viewPosition 0 would leave that header scrolled out above.
      const scrollToTop = () =>
        list.current?.scrollToLocation({ sectionIndex: 0, itemIndex: 0, viewPosition: 1, animated: true });
      tolva.set(currentScrollToTopState, { scrollToTop });
    }, [tolva]),
  );
  return (
    <SectionList
      ref={list}
      sections={sectionListData}
      keyExtractor={keyOf}
      renderItem={renderItem}
      renderSectionHeader={renderSectionHeader}
      renderSectionFooter={SectionGap}
      ItemSeparatorComponent={RowGap}
      ListHeaderComponent={listHeaderComponent}
      windowSize={WINDOW_SCREENS}
      stickySectionHeadersEnabled={false}
      keyboardShouldPersistTaps="handled"
      style={[styles.list, style]}
      contentContainerStyle={styles.content}
    />
  );
}

const renderSectionHeader = ({ section }: { section: FriendsSectionListSection }) => (
  <SectionHeader {...section} />
);

function SectionHeader({ title, emptyTitle, data }: FriendsSectionListSection) {
  // An empty section keeps its title and a badge of 0, with emptyTitle below. An empty emptyTitle
  // adds no line at all, not even its margin.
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
}: FriendsListProps & { friendListData: readonly TovakPlayer[]; contentInset?: Insets }) => (
  <FlatList
    data={friendListData}
    keyExtractor={keyOf}
    renderItem={renderItem satisfies ListRenderItem<TovakPlayer>}
    ItemSeparatorComponent={RowGap}
    ListHeaderComponent={listHeaderComponent}
    windowSize={WINDOW_SCREENS}
    keyboardShouldPersistTaps="handled"
    contentInset={contentInset}
    style={[styles.list, style]}
    contentContainerStyle={styles.content}
  />
);

const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { paddingHorizontal: DimensionSpace.Medium, paddingBottom: DimensionSpace.Smaller },
  rowGap: { height: DimensionSpace.Medium },
  sectionGap: { height: DimensionSpace.Larger },
  header: { marginBottom: DimensionSpace.Small },
});
