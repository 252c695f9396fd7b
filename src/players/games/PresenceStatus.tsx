/*
 * Puts a player's presence into words for a card or list. The status line picks its text by a
 * fixed order of checks and its colour by a separate one, while the tooltip looks at reachability
 * alone. Both draw nothing when they have nothing to say.
 */
import { observer } from 'mobx-react-lite';
import type { StyleProp, ViewStyle } from 'react-native';
import { Icons } from '#/base/icons';
import { useProductInfo } from '#/data/products/productInfo';
import { lantheProductId } from '#/device/productIds';
import { __ } from '#/i18n/translate';
import type { TovakPresence } from '#/presence/TovakPresence';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import type { TextSize } from '#/ui/theme/scales';
import { DimensionSpace } from '#/ui/theme/scales';
import { CleanToolTip } from '#/ui/tooltips/ToolTip';

/**
 * The first match wins, so a presence that is both reachable and mobile reads as reachable. After
 * those two, just the Lanthe product gets a text; other products give undefined.
 */
function getStatusText(presence: TovakPresence | undefined, productTitle: string | undefined) {
  if (!presence) return undefined;
  if (presence.isReachable) return __('TOVAK-SOCIAL_PRESENCE_REACHABLE');
  if (presence.isMobile) return __('TOVAK-MOBILE_FRIENDS_PRESENCE_ONLINE_MOBILE');
  if (presence.productId !== lantheProductId || !productTitle) return undefined;
  // With a product titled "Home", this gives "Home" while the player is active, and "Home • "
  // followed by the reachable text while away.
  return presence.isLantheAway ? `${productTitle} • ${__('TOVAK-SOCIAL_PRESENCE_REACHABLE')}` : productTitle;
}

interface PresenceStatusBoxProps {
  presence?: TovakPresence;
  textSize?: TextSize;
  center?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Where a player is around, in one line. Nothing for who plays: the game has a box of its own. */
export const PresenceStatusBox = observer(function PresenceStatusBox({
  presence,
  textSize,
  center,
  style,
}: PresenceStatusBoxProps) {
  // Asked for any product, though getStatusText uses the title for Lanthe alone. Until the title
  // is known, that case has no text and the line is missing.
  const { data: product } = useProductInfo(presence?.productId);
  const text = getStatusText(presence, product?.title);
  if (!presence || !text) return null;
  // Being online isn't enough for the online colour: somebody away in Lanthe gets the grey shade.
  const isHere = presence.isOnline && !presence.isLantheAway;
  return (
    <VStack center={center} style={style}>
      <Text center size={textSize} color={isHere ? CoreColor.StatusOnline : CoreColor.TextIconShade}>
        {text}
      </Text>
    </VStack>
  );
});

/** Tells that a player who is away still gets notifications. */
export const ReachableTooltip = ({ presence }: { presence?: TovakPresence }) =>
  presence?.isReachable ? (
    <CleanToolTip
      icon={Icons.Notification}
      title={__('TOVAK-MOBILE_PLAYER-ACTION-SHEET_REACHABLE_TITLE')}
      description={__('TOVAK-MOBILE_PLAYER-ACTION-SHEET_REACHABLE_DESC')}
      style={{ marginTop: DimensionSpace.Small }}
    />
  ) : null;
