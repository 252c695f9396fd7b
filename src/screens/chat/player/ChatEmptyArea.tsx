/*
 * Fills an empty chat with the other player's picture, name and further identities, followed by
 * what the user has in common with them. Nothing renders until the player's info has arrived. The
 * details below the name gather friendship, a recent meeting and mutual friends from separate
 * sources, each of which may still be missing, and vanish together when none has anything to tell.
 * Mutual friends are worded by their number, with a link to the full list when there are more than
 * can be named.
 */
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Circle, Defs, LinearGradient, Stop, Svg } from 'react-native-svg';
import glow from '#assets/empty/glow_effect_small.png';
import { ScreenName } from '#/base/routeNames';
import { useOrvelPlayerInfo, usePlayerInfos } from '#/data/players/playerInfoAccessors';
import { useProductInfo } from '#/data/products/productInfo';
import { useOrvelFriendsStore } from '#/friends/orvelFriends';
import { dateLibrary, formatMonthAndYear } from '#/i18n/dateLibrary';
import { __, isRTL } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { Avatar, AvatarSize } from '#/players/identity/Avatar';
import { PlayerInfoOtherIdentities } from '#/players/identity/PlayerIdentity';
import { useRecentlyMetPlayer } from '#/social/metPlayers/recentlyMet';
import { type MutualFriend, useMutualFriends } from '#/social/mutualFriends';
import { useSvgId } from '#/platform/useSvgId';
import { Center } from '#/ui/primitives/Center';
import { Divider } from '#/ui/primitives/Divider';
import { Headline } from '#/ui/primitives/Headline';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { useEmptyAreaExitingAnimation } from '#/ui/states/AnimatedContent';
import { TestIdContainers } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';

interface PlayerProps {
  tovakPlayerId: string;
}

/** Introduces the player while nothing has been said. */
export const ChatEmptyArea = observer(function ChatEmptyArea({ tovakPlayerId }: PlayerProps) {
  // Has to stay above the early return, since hooks must run in the same order on each render.
  const exiting = useEmptyAreaExitingAnimation();
  const { data: player } = useOrvelPlayerInfo(tovakPlayerId);
  if (!player) return null;
  return (
    <Animated.View exiting={exiting}>
      <VStack testID={TestIdContainers.chatEmpty} gap={DimensionSpace.Medium} style={styles.area}>
        <View style={styles.picture}>
          <Image source={glow} resizeMode="stretch" style={styles.glow} />
          <Ring />
          <Avatar hideStatusIndicator tovakPlayerId={tovakPlayerId} size={AvatarSize.Large} />
        </View>
        <VStack center gap={DimensionSpace.None}>
          <Headline center size={TextSize.Size3}>
            {player.displayName}
          </Headline>
          <PlayerInfoOtherIdentities tovakPlayerId={player.tovakPlayerId} />
          <ChatEmptyAreaDetails tovakPlayerId={player.tovakPlayerId} />
        </VStack>
      </VStack>
    </Animated.View>
  );
});

/**
 * Two units wider than the avatar, which leaves a rim of one unit visible around it.
 */
const RING_SIZE = AvatarSize.Large + 2;

/**
 * Draws a full disc, not an outline; the avatar is rendered after it and covers the middle. The
 * gradient runs from the lower left, at half opacity, to a fainter upper right.
 */
function Ring() {
  // Links the circle's fill to the gradient defined in the same drawing.
  const id = useSvgId();
  return (
    <Svg width={RING_SIZE} height={RING_SIZE} style={styles.ring}>
      <Defs>
        <LinearGradient id={id} x1="0" y1="1" x2="1" y2="0">
          <Stop offset="0" stopColor="white" stopOpacity={0.5} />
          <Stop offset="1" stopColor="white" stopOpacity={0.2} />
        </LinearGradient>
      </Defs>
      <Circle cx={RING_SIZE / 2} cy={RING_SIZE / 2} r={RING_SIZE / 2} fill={`url(#${id})`} />
    </Svg>
  );
}

/** What links the user to the player. */
const ChatEmptyAreaDetails = observer(function ChatEmptyAreaDetails({ tovakPlayerId }: PlayerProps) {
  // Undefined for a player who is not a friend, and also while the friends are still loading.
  const friendship = useOrvelFriendsStore().get().data?.get(tovakPlayerId);
  const friendsSince = friendship?.createTime;
  const meeting = useRecentlyMetPlayer(tovakPlayerId);
  // For a friend no product is asked for, so the line about a recent meeting appears only for
  // players who aren't known as friends. The hook itself still runs on each render.
  const gameTitle = useProductInfo(friendship ? undefined : meeting?.productId).data?.title;
  const { data: mutualFriends = [] } = useMutualFriends(tovakPlayerId);
  // Without this the divider would stand alone below the name.
  if (!friendsSince && !gameTitle && mutualFriends.length === 0) return null;
  // The date is chosen with a ternary because a createTime of 0 joined by `&&` would put a bare 0
  // outside a Text, which React Native doesn't allow. As it is, 0 shows no date.
  return (
    <Center gap={DimensionSpace.None}>
      <Divider style={styles.divider} />
      {friendsSince ? (
        <Detail>
          {__('TOVAK-MOBILE_CHAT_EMPTY_FRIENDSHIP-DATE', {
            '%time%': formatMonthAndYear(dateLibrary(friendsSince)),
          })}
        </Detail>
      ) : null}
      {gameTitle && (
        <Detail>{__('TOVAK-MOBILE_CHAT_EMPTY_RECENTLY-MET-IN', { '%gameTitle%': gameTitle })}</Detail>
      )}
      {mutualFriends.length > 0 && (
        <ChatEmptyAreaMutualFriends tovakPlayerId={tovakPlayerId} mutualFriends={mutualFriends} />
      )}
    </Center>
  );
});

/**
 * How many mutual friends are mentioned by name, and the largest number for which the sentence
 * needs no link.
 */
const NAMED_FRIENDS = 3;

const ChatEmptyAreaMutualFriends = observer(function ChatEmptyAreaMutualFriends({
  tovakPlayerId,
  mutualFriends,
}: PlayerProps & { mutualFriends: readonly MutualFriend[] }) {
  // Only the first few players are looked up, however long the list is.
  const { data } = usePlayerInfos(
    mutualFriends.slice(0, NAMED_FRIENDS).map((friend) => friend.tovakPlayerId),
  );
  const names = data.map((player) => player.displayName);
  // Taken from the whole list, not from the names that have loaded.
  const count = mutualFriends.length;
  if (names.length === 0) return null;
  if (count <= NAMED_FRIENDS) return <Detail>{getMutualFriendsText(names)}</Detail>;
  // With five mutual friends the link says 5 and opens the list, up to three names follow, and the
  // last part says 2 for the others.
  return (
    <Detail>
      <Text
        size={TextSize.Size2}
        color={CoreColor.TextColorAccent}
        onPress={() => globalNavigate(ScreenName.MutualFriends, { tovakPlayerId })}
      >
        {__('TOVAK-MOBILE_CHAT_EMPTY_FRIENDS-MUTUALS_3PLUS', { '%numberOfMutualFriends%': String(count) })}
      </Text>{' '}
      {__('TOVAK-MOBILE_CHAT_EMPTY_FRIENDS-MUTUALS_3PLUS-PLAYERIDS', {
        '%playerNameList%': names.join(', '),
      })}{' '}
      {__('TOVAK-MOBILE_CHAT_EMPTY_FRIENDS-MUTUALS_3PLUS-OTHERS', {
        '%count%': String(count - NAMED_FRIENDS),
      })}
    </Detail>
  );
});

/**
 * The number of names picks the sentence: two names leave `third` undefined and use the text for
 * two, while a single name leaves `second` empty and uses the text for one.
 */
function getMutualFriendsText([first = '', second = '', third]: string[]): string {
  if (third) {
    return __('TOVAK-MOBILE_CHAT_EMPTY_FRIENDS-MUTUALS_3', {
      '%playerID1%': first,
      '%playerID2%': second,
      '%playerID3%': third,
    });
  }
  return second
    ? __('TOVAK-MOBILE_CHAT_EMPTY_FRIENDS-MUTUALS_2', { '%playerID1%': first, '%playerID2%': second })
    : __('TOVAK-MOBILE_CHAT_EMPTY_FRIENDS-MUTUAL_SINGLE', { '%playerID%': first });
}

/**
 * An invisible character with a strong right-to-left direction. Placed first, it sets the
 * direction of the whole paragraph, which otherwise follows the first letter that has one.
 */
const RIGHT_TO_LEFT_MARK = '\u200f';

const Detail = ({ children }: { children: ReactNode }) => (
  <Text center size={TextSize.Size2} color={CoreColor.TextIconShade}>
    {/* A Latin name at its start would turn an Arabic sentence around. */}
    {isRTL() && RIGHT_TO_LEFT_MARK}
    {children}
  </Text>
);

/**
 * Glow and ring are positioned absolutely, so the avatar alone gives the picture its size, and
 * both are centred behind it by the alignment of `picture`.
 */
const styles = StyleSheet.create({
  area: { marginTop: DimensionSpace.Largest, marginBottom: DimensionSpace.Smaller },
  picture: { alignItems: 'center', justifyContent: 'center' },
  glow: { position: 'absolute', width: 140, height: 140, borderRadius: AvatarSize.Large },
  ring: { position: 'absolute' },
  divider: { width: 80, marginVertical: DimensionSpace.Small },
});
