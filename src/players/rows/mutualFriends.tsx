/*
 * Shows which friends the user and a player have in common, as words, as a strip of small
 * pictures, or as both in a link or a menu row. The row, the link and the menu option each ask for
 * the list by the player's id and draw nothing while it is absent or empty. The link and the menu
 * option share one hook for the press, which closes the open sheets and goes to the screen with
 * the full list.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet, View } from 'react-native';
import { ScreenName } from '#/base/routeNames';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { __ } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { useSheet } from '#/overlays/sheetQueue';
import { type MutualFriend, useMutualFriends } from '#/social/mutualFriends';
import { Pressable } from '#/ui/controls/Pressable';
import { RetriedImage } from '#/ui/primitives/RetriedImage';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { MenuOption } from '#/ui/rows/MenuOption';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '#/ui/theme/scales';
import type { Theme } from '#/ui/theme/themes';
import { useThemeStyles } from '#/ui/theme/useTheme';

/** Width of one picture in the strip, in points. */
export const MUTUAL_FRIENDS_AVATAR_SIZE = 26;

/**
 * The most that the last circle counts exactly. The plus changes sides beyond it: 99 more gives
 * "+99", 100 more gives "99+".
 */
const HIGHEST_REST = 99;

/** In words. */
export const getMutualFriendsText = (count: number): string =>
  count === 1
    ? __('TOVAK-MOBILE_PLAYER_SEARCH_MUTUALFRIENDS_SINGLE')
    : __('TOVAK-MOBILE_PLAYER_SEARCH_MUTUALFRIENDS_PLURAL', { '%numberOfMutualFriends%': String(count) });

/** Overlapping pictures of the first friends, and how many more there are. */
export function MutualFriendsAvatars({ mutualFriendsList }: { mutualFriendsList: readonly MutualFriend[] }) {
  const { styles } = useThemeStyles(themedStyles);
  // The strip has at most four circles. Four friends fill them with pictures, since a "+1" would
  // take as much room as the fourth picture. Five friends give three pictures and "+2".
  const shown = mutualFriendsList.length === 4 ? 4 : 3;
  // Below zero for fewer than three friends, for instance 1 - 3 = -2, hence the check for more
  // than zero before the number is drawn.
  const rest = mutualFriendsList.length - shown;
  return (
    <HStack gap={DimensionSpace.None}>
      {mutualFriendsList.slice(0, shown).map(({ tovakPlayerId }) => (
        <MutualFriendAvatar key={tovakPlayerId} tovakPlayerId={tovakPlayerId} />
      ))}
      {rest > 0 && (
        <View style={styles.circle}>
          <Text center allowFontScaling={false} numberOfLines={1} style={styles.rest}>
            {rest > HIGHEST_REST ? `${HIGHEST_REST}+` : `+${rest}`}
          </Text>
        </View>
      )}
    </HStack>
  );
}

/**
 * An observer of its own for each picture, so that info arriving for one friend redraws one circle
 * and not the strip.
 */
const MutualFriendAvatar = observer(function MutualFriendAvatar({
  tovakPlayerId,
}: {
  tovakPlayerId: string;
}) {
  const { styles } = useThemeStyles(themedStyles);
  // Undefined until the friend's info has come, or if there is no picture. The circle is drawn all
  // the same, so the strip keeps its width when the picture arrives.
  const uri = usePlayerInfo(tovakPlayerId).data?.avatarUrls?.small;
  return (
    <View style={styles.circle}>{uri ? <RetriedImage source={{ uri }} style={styles.picture} /> : null}</View>
  );
});

/**
 * The player whose friends are compared with the user's, not one of the shared friends.
 */
interface MutualFriendsProps {
  tovakPlayerId: string;
}

/** How many friends the user shares with a player; nothing for none. */
export const MutualFriendsRow = observer(function MutualFriendsRow({ tovakPlayerId }: MutualFriendsProps) {
  const { data } = useMutualFriends(tovakPlayerId);
  // Covers both a list that hasn't come and an empty one, so the count below is at least 1.
  if (!data?.length) return null;
  return (
    <Text size={TextSize.Size3} color={CoreColor.TextIconShade}>
      {getMutualFriendsText(data.length)}
    </Text>
  );
});

/**
 * Returns the handler instead of acting at once. The sheets are closed before the navigation, so
 * that they don't stay over the screen it opens.
 */
function useShowMutualFriends(tovakPlayerId: string): () => void {
  const sheet = useSheet();
  return () => {
    sheet.closeAllSheets();
    globalNavigate(ScreenName.MutualFriends, { tovakPlayerId });
  };
}

/** The same with the friends' pictures. It leads to them. */
export const MutualFriendsRowLink = observer(function MutualFriendsRowLink({
  tovakPlayerId,
}: MutualFriendsProps) {
  const { data } = useMutualFriends(tovakPlayerId);
  // Has to stand above the return below: it calls a hook, and the number of hooks may not change
  // when the list arrives.
  const showFriends = useShowMutualFriends(tovakPlayerId);
  if (!data?.length) return null;
  return (
    <Pressable
      activeOpacity={0.6}
      accessibilityRole="link"
      hitSlop={DimensionSpace.Smaller}
      onPress={showFriends}
      style={fixed.link}
    >
      <MutualFriendsAvatars mutualFriendsList={data} />
      <Text color={CoreColor.TextColorAccent} numberOfLines={2}>
        {getMutualFriendsText(data.length)}
      </Text>
    </Pressable>
  );
});

/** The same as a row of a menu. */
export const MutualFriendsMenuOption = observer(function MutualFriendsMenuOption({
  tovakPlayerId,
}: MutualFriendsProps) {
  const { data } = useMutualFriends(tovakPlayerId);
  // Called before the early return for the same reason as in the link.
  const showFriends = useShowMutualFriends(tovakPlayerId);
  if (!data?.length) return null;
  return (
    <MenuOption
      divider
      title={__('TOVAK-MOBILE_FRIEND-REQUESTS_HEADER_MUTUAL-FRIENDS')}
      extraElement={<MutualFriendsAvatars mutualFriendsList={data} />}
      onPress={showFriends}
    />
  );
});

/**
 * Nothing here depends on the theme, so it is made once, unlike the styles below, which take their
 * colours from the current theme.
 */
const fixed = StyleSheet.create({
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    maxWidth: '100%',
    gap: DimensionSpace.Smaller,
    marginTop: DimensionSpace.Smaller,
  },
});

/**
 * Each circle is 26 wide and pulled back by 6, so the strip grows by 20 points per circle: 80 for
 * a full four. The border lies inside the 26, which leaves 22 for the picture, and its colour sets
 * a circle off from the one it overlaps. The number has a fixed font size and doesn't scale, since
 * the circle doesn't grow with the text.
 */
const themedStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    circle: {
      width: MUTUAL_FRIENDS_AVATAR_SIZE,
      height: MUTUAL_FRIENDS_AVATAR_SIZE,
      marginStart: -6,
      justifyContent: 'center',
      overflow: 'hidden',
      borderWidth: 2,
      borderColor: coreColors[CoreColor.NeutralDark900],
      borderRadius: CoreBorderRadius.Gigantic,
      backgroundColor: coreColors[CoreColor.NeutralDark400],
    },
    picture: { width: '100%', height: '100%' },
    rest: { fontSize: 10, lineHeight: 13 },
  });
