import type { ComponentType, ReactElement } from 'react';
import {
  FlatList,
  type FlatListProps,
  type ListRenderItem,
  type StyleProp,
  StyleSheet,
  type ViewStyle,
} from 'react-native';
import type { TovakPlayer } from '#/social/friendsList/sections';
import { DimensionSpace } from '#/ui/theme/scales';
import { getFriendRowPitch } from '../rows/FriendRow';

/** How many screens of rows are drawn, the visible one in the middle. */
const WINDOW_SCREENS = 5;

const keyOf = ({ rowId }: TovakPlayer) => rowId;

/** Told instead of measured: rows that change places would leave the list with measures of the past. */
function getRowLayout(_: unknown, index: number) {
  const length = getFriendRowPitch();
  return { length, offset: index * length, index };
}

interface FriendsFlatListProps {
  friendListData: readonly TovakPlayer[];
  /** Keep it the same between renders: a new one redraws every row. */
  renderItem: (row: { item: TovakPlayer }) => ReactElement;
  listHeaderComponent?: ReactElement;
  style?: StyleProp<ViewStyle>;
  /** Of a list that reaches under the phone's navigation bar. */
  bottomInset?: number;
  /** For lists in a sheet, which needs one of its own. */
  ListComponent?: ComponentType<FlatListProps<TovakPlayer>>;
}

/** Friends without sections. */
export const FriendsFlatList = ({
  friendListData,
  renderItem,
  listHeaderComponent,
  style,
  bottomInset = 0,
  ListComponent = FlatList,
}: FriendsFlatListProps) => (
  <ListComponent
    data={friendListData}
    keyExtractor={keyOf}
    getItemLayout={getRowLayout}
    renderItem={renderItem satisfies ListRenderItem<TovakPlayer>}
    ListHeaderComponent={listHeaderComponent}
    windowSize={WINDOW_SCREENS}
    keyboardShouldPersistTaps="handled"
    style={StyleSheet.compose(styles.list, style)}
    contentContainerStyle={[styles.content, { paddingBottom: DimensionSpace.Smaller + bottomInset }]}
  />
);

const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { paddingHorizontal: DimensionSpace.Medium },
});
