/*
 * Shows the game a player is in right now, with logo, persona and up to two lines of activity. The
 * presence decides first whether there is a game, its product id then leads to title and logo, and
 * the player's info gives the persona. The box stays away until all of these are there, so it
 * never shows half filled.
 */
import { observer } from 'mobx-react-lite';
import type { StyleProp, ViewStyle } from 'react-native';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { getAssetForPlayerDetails, useProductInfo } from '#/data/products/productInfo';
import { __ } from '#/i18n/translate';
import type { TovakPresence } from '#/presence/TovakPresence';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace } from '#/ui/theme/scales';
import { PlayerIdentity } from '../identity/PlayerIdentity';
import { GameBoxGroupedRows, GameBoxSubtitleRow, GameBoxTitleRow, GameBoxWithImage } from './GameBox';

interface PlayingNowBoxProps {
  tovakPlayerId: string;
  presence?: TovakPresence;
  containerStyle?: StyleProp<ViewStyle>;
}

/** The game that a player is in, and what happens there. */
export const PlayingNowBox = observer(function PlayingNowBox({
  tovakPlayerId,
  presence,
  containerStyle,
}: PlayingNowBoxProps) {
  // A presence on mobile or in Lanthe isn't a game. The product hook still runs then, but with
  // undefined.
  const isInGame = presence && !presence.isMobile && !presence.isLanthe;
  const { data: product } = useProductInfo(isInGame ? presence.productId : undefined);
  const { data: playerInfo } = usePlayerInfo(tovakPlayerId);
  const uri = getAssetForPlayerDetails(product?.gameTitleLogo)?.url;
  if (!isInGame || !uri || !playerInfo) return null;

  // The two texts share two lines: with both present each gets one, and a single one may wrap onto
  // the second.
  const { activityDescription, activityDetails } = presence;
  return (
    <GameBoxWithImage
      testId="playing-now"
      label={__('TOVAK-MOBILE_PLAYER_ACTION_SHEET_PLAY_INFO_LABEL')}
      imageUri={{ uri }}
      containerStyle={containerStyle}
    >
      <PlayerIdentity
        playerInfo={playerInfo}
        color={CoreColor.TextIconLight}
        style={{ marginVertical: DimensionSpace.Smallest }}
      />
      <GameBoxGroupedRows>
        <GameBoxTitleRow title={product?.title} />
        <GameBoxSubtitleRow subtitle={activityDescription} numberOfLines={activityDetails ? 1 : 2} />
        <GameBoxSubtitleRow subtitle={activityDetails} numberOfLines={activityDescription ? 1 : 2} />
      </GameBoxGroupedRows>
    </GameBoxWithImage>
  );
});
