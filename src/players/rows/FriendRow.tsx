/*
 * Draws a friend as a pressable row of a height known beforehand, which lets a list work out
 * places without measuring. The outer component handles the press and the size; the observer
 * inside turns presence, product and the last used persona into the lines of text and the
 * pictures. The outer one takes the item apart and passes on only the fields that are drawn, so
 * that a new item with the same presence object doesn't redraw the content.
 */
import { observer } from 'mobx-react-lite';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icons } from '#/base/icons';
import { useOrvelPlayerCommonInfo } from '#/data/players/playerInfoAccessors';
import { type ProductInfo, useProductInfo } from '#/data/products/productInfo';
import { __, __skip } from '#/i18n/translate';
import { getFontScale, scaleText } from '#/platform/fontScale';
import { isPresenceKnownState } from '#/presence/PresenceFragmentStore';
import { getPresenceInformationText } from '#/presence/presenceText';
import type { TovakPresence } from '#/presence/TovakPresence';
import type { TovakPlayer } from '#/social/friendsList/sections';
import { useTolvaGet } from '#/state';
import { Pressable } from '#/ui/controls/Pressable';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text, textLineHeights } from '#/ui/primitives/Text';
import { TEST_ID_PREFIX } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { ProductImage } from '../games/ProductImage';
import { Avatar, AvatarSize } from '../identity/Avatar';
import { IdentityLine } from '../identity/PlayerIdentity';
import { OrvelPersonaDetailsRow, PersonaDetailsRow } from './personaRows';

interface FriendRowLook {
  /** Leaves out what the friend is doing. */
  isMinified?: boolean;
  /**
   * The height of the row is reckoned from AvatarSize.Regular whatever is given here, so a bigger
   * avatar doesn't make the row higher.
   */
  avatarSize?: AvatarSize;
  /** Absent where rows aren't picked. */
  isSelected?: boolean;
}

/**
 * The look goes on to the content untouched through the rest props, so a new field there needs no
 * change in FriendRow.
 */
interface FriendRowProps extends FriendRowLook {
  item: TovakPlayer;
  onSelect: (item: TovakPlayer) => void;
}

/** It holds what a second line of the status needs. */
const getRowGap = () => DimensionSpace.Medium * Math.max(1, getFontScale());

/**
 * The higher of the avatar and three lines of text, one of Size1 and two of Size3, at the current
 * font scale. The second line that a status may have isn't counted: it goes into the gap. If the
 * row gets another line, it has to be added here, or the pitch no longer fits what is drawn.
 */
const getRowHeight = () =>
  Math.max(AvatarSize.Regular, (textLineHeights.Size1 + 2 * textLineHeights.Size3) * getFontScale());

/** From one row to the next. Every row is as high as one with all its lines, so that no list measures them. */
export const getFriendRowPitch = (): number => getRowHeight() + getRowGap();

/** One friend, or one of the places where a friend plays. */
export const FriendRow = memo(function FriendRow({ item, onSelect, ...look }: FriendRowProps) {
  const { tovakPlayerId, presence } = item;
  return (
    <Pressable
      actsOnce
      activeOpacity={0.6}
      accessibilityRole="button"
      testID={`${TEST_ID_PREFIX}${presence?.isOnline ? 'online' : 'offline'}_${tovakPlayerId}`}
      onPress={() => onSelect(item)}
      style={[styles.row, { height: getRowHeight(), marginBottom: getRowGap() }]}
    >
      <FriendRowContent tovakPlayerId={tovakPlayerId} presence={presence} {...look} />
    </Pressable>
  );
});

/** Lists are made anew at each change in them; this redraws only when something about its own friend changes. */
const FriendRowContent = observer(function FriendRowContent({
  tovakPlayerId,
  presence,
  isMinified,
  avatarSize = AvatarSize.Regular,
  isSelected,
}: FriendRowLook & { tovakPlayerId: string; presence?: TovakPresence }) {
  const { data: product } = useProductInfo(presence?.productId);
  const lastPersonaId = useOrvelPlayerCommonInfo(tovakPlayerId)?.mostRecentlyLoggedInTovakPlayerId;
  // At most one of these two holds, and neither does for a friend who is offline or on a phone.
  // Someone online counts as in a game when both isLanthe and isMobile are unset, even without a
  // productId.
  const isOnPcApp = presence?.isOnline && presence.isLanthe;
  const isInGame = presence?.isOnline && !presence.isLanthe && !presence.isMobile;
  // In a game the row stands for the very place played, so its own id is shown. Otherwise it is
  // the persona used last, and while that is unknown the line is left out.
  const personaId = isInGame ? tovakPlayerId : lastPersonaId;
  const isPresenceKnown = useTolvaGet(isPresenceKnownState);
  // A presence at hand is shown even before presence as a whole is known. Without one, the friend
  // is called offline only once it is known; until then there is no status at all.
  const status = isMinified || !(presence || isPresenceKnown) ? undefined : getStatusText(presence, product);
  return (
    <HStack gap={DimensionSpace.None}>
      <Avatar tovakPlayerId={tovakPlayerId} size={avatarSize} containerStyle={styles.avatar} />
      <VStack gap={DimensionSpace.None} style={styles.lines}>
        <OrvelPersonaDetailsRow enableNewFriendBadge tovakPlayerId={tovakPlayerId} />
        {isOnPcApp && <IdentityLine icon={Icons.Pc} name={__skip('Lanthe')} />}
        {!isOnPcApp && personaId && <PersonaDetailsRow tovakPlayerId={personaId} />}
        {status ? (
          <Text size={TextSize.Size3} color={CoreColor.TextIconShade} numberOfLines={2} style={styles.status}>
            {status}
          </Text>
        ) : null}
      </VStack>
      {isInGame && <ProductImage productId={presence.productId} style={styles.game} />}
      {isSelected !== undefined && (
        // A drawing knows no reading direction.
        <View style={styles.check}>
          <Icon
            name={isSelected ? Icons.CheckCircle : Icons.RadioUnchecked}
            size={IconSize.Large}
            color={isSelected ? CoreColor.TextIconLight : CoreColor.TextIconShade}
          />
        </View>
      )}
    </HStack>
  );
});

/**
 * Being online is decided first, so isLantheAway counts only for someone online with isLanthe set.
 * The result can be undefined when there is no activityDescription, and the row then draws no
 * status line.
 */
function getStatusText(presence: TovakPresence | undefined, product: ProductInfo | undefined) {
  if (!presence?.isOnline) {
    return presence?.isReachable
      ? __('TOVAK-SOCIAL_PRESENCE_REACHABLE')
      : __('TOVAK-MOBILE_FRIENDS_SECTION_OFFLINE');
  }
  if (!presence.isLanthe) return getPresenceInformationText(presence, product);
  // Away goes before the activity: with isLantheAway set and 'Browsing' as the description, the
  // row says away.
  return presence.isLantheAway ? __('TOVAK-SOCIAL_PRESENCE_REACHABLE') : presence.activityDescription;
}

/**
 * The height of a row is fixed, so one with fewer lines is centred in it. The lines take the width
 * that the avatar, the game and the check leave.
 */
const styles = StyleSheet.create({
  row: { justifyContent: 'center' },
  avatar: { marginEnd: DimensionSpace.Small },
  lines: { flex: 1 },
  // Tight, so that a second line finds room between the rows.
  status: { lineHeight: scaleText(16) },
  check: { marginStart: DimensionSpace.Smaller },
  game: { width: 60, height: 60, marginStart: DimensionSpace.Smaller },
});
