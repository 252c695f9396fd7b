/*
 * Draws grey placeholders for a section title and a handful of friend rows while the friends load.
 * The heights come from the same modules as the list and row used on the friends screen, so the
 * placeholders follow when those sizes change. A single row is exported as well, for use in other
 * loaders.
 */
import { StyleSheet, View } from 'react-native';
import { getSectionTitleHeight } from '#/players/lists/FriendsSectionList';
import { getFriendRowPitch } from '#/players/rows/FriendRow';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { SkeletonLoader, SkeletonLoaderItem } from '#/ui/states/SkeletonLoader';
import { DimensionSpace } from '#/ui/theme/scales';

/**
 * The indexes 0 to 3 get a game tile, 4 and 5 don't, which gives the ids item1 to item6.
 */
const ROWS = 6;
const ROWS_WITH_GAME = 4;

/** Friends on their way, where their rows will stand. */
export const FriendsScreenSkeletonLoader = () => (
  <SkeletonLoader>
    <View style={[styles.title, { height: getSectionTitleHeight() }]}>
      <SkeletonLoaderItem id="title" style={styles.line1} />
    </View>
    <VStack gap={DimensionSpace.None}>
      {Array.from({ length: ROWS }, (_, index) => (
        <FriendRowSkeletonLoader key={index} id={`item${index + 1}`} withGame={index < ROWS_WITH_GAME} />
      ))}
    </VStack>
  </SkeletonLoader>
);

/**
 * The id is a prefix: item1 becomes item1-avatar, item1-line1 and so on, which keeps the pieces of
 * different rows apart.
 */
interface FriendRowSkeletonLoaderProps {
  /** Unique within its loader. */
  id: string;
  withGame?: boolean;
}

/**
 * Height includes padding in React Native, so the bottom padding is the gap to the next row and
 * already part of the pitch. That is why the rows are stacked with no gap of their own. The three
 * lines take 14 + 7 + 12 + 7 + 12 = 52.
 */
export const FriendRowSkeletonLoader = ({ id, withGame }: FriendRowSkeletonLoaderProps) => (
  <HStack gap={DimensionSpace.Small} style={[styles.row, { height: getFriendRowPitch() }]}>
    <SkeletonLoaderItem id={`${id}-avatar`} style={styles.avatar} />
    <VStack gap={7}>
      <SkeletonLoaderItem id={`${id}-line1`} style={styles.line1} />
      <SkeletonLoaderItem id={`${id}-line2`} style={styles.line2} />
      <SkeletonLoaderItem id={`${id}-line3`} style={styles.line3} />
    </VStack>
    {withGame && <SkeletonLoaderItem id={`${id}-game`} style={styles.game} />}
  </HStack>
);

/**
 * Each line's radius is half its height, which rounds its ends fully. The automatic start margin
 * pushes the game tile to the far end of the row.
 */
const styles = StyleSheet.create({
  title: { paddingHorizontal: DimensionSpace.Medium, paddingTop: DimensionSpace.Smallest },
  row: { paddingHorizontal: DimensionSpace.Medium, paddingBottom: DimensionSpace.Medium },
  avatar: { width: DimensionSpace.Max, height: DimensionSpace.Max, borderRadius: DimensionSpace.Max },
  line1: { width: 98, height: 14, borderRadius: 7 },
  line2: { width: 120, height: 12, borderRadius: 6 },
  line3: { width: 104, height: 12, borderRadius: 6 },
  game: { width: 60, height: 60, borderRadius: DimensionSpace.Smallest, marginStart: 'auto' },
});
