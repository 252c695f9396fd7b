/*
 * Renders the name of a player in one of two ways, both from the same kind of player id: the
 * account row with a star and a badge, or an identity line with the network's icon. Each row is an
 * observer that reads its player's info through a hook and renders nothing until there is some.
 * The badge looks up the friendship by itself, so the account row only decides whether it is
 * wanted.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet, View } from 'react-native';
import { Icons } from '#/base/icons';
import { PlayerNetworkId } from '#/data/playerIdentity';
import { useOrvelPlayerInfo, usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { useIsFavoriteFriend } from '#/friends/favoriteFriends';
import { useOrvelFriendsStore } from '#/friends/orvelFriends';
import { __ } from '#/i18n/translate';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import { iconPlayerNetworkIdLookup, IdentityLine } from '../identity/PlayerIdentity';

interface OrvelPersonaDetailsRowProps {
  tovakPlayerId: string;
  enableNewFriendBadge?: boolean;
  /** How many a long name may take. */
  nameLines?: number;
}

/** The account's name with what it is to the user. */
export const OrvelPersonaDetailsRow = observer(function OrvelPersonaDetailsRow({
  tovakPlayerId,
  enableNewFriendBadge,
  nameLines = 1,
}: OrvelPersonaDetailsRowProps) {
  const { data: account } = useOrvelPlayerInfo(tovakPlayerId);
  const isFavorite = useIsFavoriteFriend(tovakPlayerId);
  // The favorite hook runs before this exit, since React needs the same hooks in the same order on
  // every render, with or without an account.
  if (!account) return null;
  return (
    <HStack gap={DimensionSpace.Micro}>
      <Text numberOfLines={nameLines}>{account.displayName}</Text>
      {isFavorite && <Icon filled name={Icons.Star} size={IconSize.Medium} color={CoreColor.YellowPrimary} />}
      {enableNewFriendBadge && <NewFriendBadge tovakPlayerId={tovakPlayerId} />}
    </HStack>
  );
});

interface PersonaDetailsRowProps {
  tovakPlayerId: string;
  textSize?: TextSize;
}

/** A persona on another network than the publisher's. */
export const PersonaDetailsRow = observer(function PersonaDetailsRow({
  tovakPlayerId,
  textSize,
}: PersonaDetailsRowProps) {
  const { data: persona } = usePlayerInfo(tovakPlayerId);
  // An account of the publisher's own network gives nothing here, so for such an id this row stays
  // empty even when its data is there.
  if (!persona || persona.playerNetworkId === PlayerNetworkId.Orvel) return null;
  const icon = iconPlayerNetworkIdLookup[persona.playerNetworkId];
  return <IdentityLine icon={icon} name={persona.displayName} textSize={textSize} />;
});

/**
 * One day in milliseconds: 24 * 60 * 60 * 1000 = 86,400,000.
 */
const NEW_FRIENDSHIP_MS = 24 * 60 * 60 * 1000;

const NewFriendBadge = observer(function NewFriendBadge({ tovakPlayerId }: { tovakPlayerId: string }) {
  const { coreColors } = useTheme().theme;
  // The friends may not be loaded yet, and the player may not be among them; both give undefined
  // and so no badge.
  const friendship = useOrvelFriendsStore().get().data?.get(tovakPlayerId);
  // At exactly one day old the badge is gone, because the comparison includes equality. The clock
  // isn't observable, so a badge on screen stays until something else renders it again.
  if (!friendship || friendship.createTime <= Date.now() - NEW_FRIENDSHIP_MS) return null;
  return (
    <View style={[styles.badge, { backgroundColor: coreColors[CoreColor.Primary] }]}>
      <Text bold size={TextSize.Size4} color={CoreColor.TextIconOnPrimary}>
        {__('TOVAK-MOBILE_FRIENDS_SECTION_BADGE-NEW')}
      </Text>
    </View>
  );
});

const styles = StyleSheet.create({
  badge: {
    marginStart: DimensionSpace.Micro,
    borderRadius: CoreBorderRadius.EvenLarger,
    paddingHorizontal: DimensionSpace.Smaller,
    paddingVertical: DimensionSpace.Micro,
  },
});
