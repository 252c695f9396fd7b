/*
 * Looks up the account behind the player id and draws its medium avatar as a blurred strip, pinned
 * to the top and both sides of its host, over the modal background colour.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import { useOrvelPlayerInfo } from '#/data/players/playerInfoAccessors';
import { ImageBackgroundBlur } from '#/ui/rows/ImageBackgroundBlur';
import { CoreColor } from '#/ui/theme/colors';
import { AvatarSize } from '../identity/Avatar';
import { getBackgroundBlurUri } from '../identity/defaultAvatar';

/** The player's picture, softened, behind the top of their card. */
export const PlayerInfoSheetBackground = observer(function PlayerInfoSheetBackground({
  tovakPlayerId,
}: {
  tovakPlayerId: string;
}) {
  const { data: account } = useOrvelPlayerInfo(tovakPlayerId);
  // Without an account not even the background colour is drawn. An account without a picture still
  // goes on, with undefined handed to getBackgroundBlurUri.
  if (!account) return null;
  return (
    <ImageBackgroundBlur
      asset={getBackgroundBlurUri(account.avatarUrls?.medium)}
      height={2 * AvatarSize.Large}
      blurRadius={5}
      positionStyle={styles.top}
      styleOptions={{ backgroundColor: CoreColor.ModalBackground }}
    />
  );
});

const styles = StyleSheet.create({ top: { top: 0, start: 0, end: 0 } });
