/*
 * Shows the game of the last known meeting with a player. The meeting gives the product id, which
 * gives title and logo; without a meeting or a logo there is no box.
 */
import { observer } from 'mobx-react-lite';
import { getAssetForPlayerDetails, useProductInfo } from '#/data/products/productInfo';
import { useTovakFromNow } from '#/i18n/fromNow';
import { __ } from '#/i18n/translate';
import { useRecentlyMetPlayer } from '#/social/metPlayers/recentlyMet';
import { Text } from '#/ui/primitives/Text';
import { TextSize } from '#/ui/theme/scales';
import { GameBoxTitleRow, GameBoxWithImage } from './GameBox';

/** The game in which the user met a player, and how long ago. */
export const RecentlyMetInBox = observer(function RecentlyMetInBox({
  tovakPlayerId,
}: {
  tovakPlayerId: string;
}) {
  const meeting = useRecentlyMetPlayer(tovakPlayerId);
  const { data: product } = useProductInfo(meeting?.productId);
  const uri = getAssetForPlayerDetails(product?.gameTitleLogo)?.url;
  if (!meeting || !uri) return null;
  return (
    <GameBoxWithImage
      testId="recently-played-box"
      label={__('TOVAK-MOBILE_RECENTLY-MET_MET-IN-GAME_SECTION-LABEL')}
      imageUri={{ uri }}
    >
      <GameBoxTitleRow title={product?.title} />
      <TimeSince time={meeting.timestampMs} />
    </GameBoxWithImage>
  );
});

/**
 * A component of its own because the time comes from a hook, which couldn't be called after the
 * early return above. This way it runs just when there is a meeting to date.
 */
const TimeSince = ({ time }: { time: number }) => <Text size={TextSize.Size2}>{useTovakFromNow(time)}</Text>;
