/*
 * Draws the pressable heading of a chat: the player's name, an icon for their presence, a star for
 * a favorite and a line of status text below. One player id feeds the lookups for player, favorite
 * and presence, and the presence in turn leads to the product. Two flags then decide what is
 * drawn: whether presence is known yet, and whether there is a status to show at all. Until
 * presence is known, icon and text keep their room but show nothing.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { useOrvelPlayerInfo } from '#/data/players/playerInfoAccessors';
import { useProductInfo } from '#/data/products/productInfo';
import { useIsFavoriteFriend } from '#/friends/favoriteFriends';
import { useShowPlayerInfoSheet } from '#/players/card/showPlayerInfoSheet';
import { useFirstOnlinePresence } from '#/players/identity/playerPresence';
import { getPresenceIconAndColor } from '#/players/identity/presenceIcon';
import { isPresenceKnownState } from '#/presence/PresenceFragmentStore';
import { isSubscribedToPlayerIdPresence } from '#/presence/presenceLookups';
import { getPresenceInformationText } from '#/presence/presenceText';
import { useTolva, useTolvaGet } from '#/state';
import { screenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';
import { Pressable } from '#/ui/controls/Pressable';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { Headline } from '#/ui/primitives/Headline';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { TestIdContainers } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';

/**
 * Kept outside the component, so each render passes on the same object.
 */
const telemetryInfo = {
  pg_id: screenNameTelemetry[ScreenName.Chat],
  destination_name: TelemetryDestination.ChatFriend,
};

/** Who the chat is with and where they are. A press opens their card. */
export const ChatScreenTitle = observer(function ChatScreenTitle({
  tovakPlayerId,
}: {
  tovakPlayerId: string;
}) {
  const { data: player } = useOrvelPlayerInfo(tovakPlayerId);
  const isFavorite = useIsFavoriteFriend(tovakPlayerId);
  const presence = useFirstOnlinePresence(tovakPlayerId);
  const isOnPhone = presence?.isMobile && !presence.isLanthe;
  // For a mobile presence without isLanthe no product id is passed on. The hook itself must run on
  // every render, so the condition sits in its argument and not around the call.
  const { data: product } = useProductInfo(isOnPhone ? undefined : presence?.productId);
  const showCard = useShowPlayerInfoSheet(tovakPlayerId, undefined, telemetryInfo);
  const { icon, color } = getPresenceIconAndColor(presence);
  const isPresenceKnown = useTolvaGet(isPresenceKnownState);
  // The subscription goes by the player's other id, which is undefined as long as there is no
  // player data.
  const isFollowed = isSubscribedToPlayerIdPresence(useTolva(), player?.orvelPlayerId);
  // False in just one case: presence is known, the player isn't followed and there is no presence
  // for them. Icon and text are then both left out. A followed player without a presence keeps
  // them.
  const hasStatus = !isPresenceKnown || isFollowed || presence !== undefined;
  // A blank keeps the line's place.
  const status = isPresenceKnown ? getPresenceInformationText(presence, product) : ' ';
  return (
    <Pressable
      accessibilityRole="button"
      testID={TestIdContainers.chatTitle}
      onPress={showCard}
      style={styles.title}
    >
      <HStack gap={DimensionSpace.Smallest} style={styles.centered}>
        {hasStatus && (
          <Icon name={icon} size={IconSize.Medium} color={color} style={!isPresenceKnown && styles.unknown} />
        )}
        <Headline size={TextSize.Size4} numberOfLines={1}>
          {player?.displayName}
        </Headline>
        {isFavorite && (
          <Icon filled name={Icons.Star} size={IconSize.Medium} color={CoreColor.YellowPrimary} />
        )}
      </HStack>
      {hasStatus && status ? (
        <Text center size={TextSize.Size2} color={CoreColor.TextIconShade} numberOfLines={1}>
          {status}
        </Text>
      ) : null}
    </Pressable>
  );
});

const styles = StyleSheet.create({
  title: { flex: 1, justifyContent: 'center', minHeight: 50 },
  centered: { justifyContent: 'center' },
  unknown: { opacity: 0 },
});
