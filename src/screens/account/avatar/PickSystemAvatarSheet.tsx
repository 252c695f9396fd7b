/*
 * Shows the pictures on offer in a grid and makes the tapped one the avatar. The hook at the
 * bottom fetches the list and asks again after a failure, and until it has an answer the sheet
 * shows a loading area. A choice closes the sheets first and is then sent by the avatar service,
 * which reports the outcome itself.
 */
import { BottomSheetScrollView } from '@gorhom/bottom-sheet';
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { keepTrying } from '#/data/askAgain';
import { __skip } from '#/i18n/translate';
import { useSheet } from '#/overlays/sheetQueue';
import { useTolva } from '#/state';
import { Pressable } from '#/ui/controls/Pressable';
import { RetriedImage } from '#/ui/primitives/RetriedImage';
import { HStack } from '#/ui/primitives/Stack';
import { MenuHeader } from '#/ui/rows/MenuHeader';
import { LoadingArea } from '#/ui/states/LoadingArea';
import { DimensionSpace } from '#/ui/theme/scales';
import { type SystemAvatar, usePlayerAvatars } from './playerAvatars';

/**
 * Width and height of a tile; half of it as the corner radius makes the tile a circle.
 */
const PICTURE_SIZE = 112;

/** The publisher's pictures, one of which becomes the user's avatar. */
export function PickSystemAvatarSheet() {
  const sheet = useSheet();
  const playerAvatars = usePlayerAvatars();
  const avatars = useFetchAvatars();
  // Closes the menu underneath along with this sheet. The request goes on without them, as it
  // belongs to playerAvatars and not to this component.
  const choose = (avatarId: string) => {
    sheet.closeAllSheets();
    void playerAvatars.chooseSystemAvatar(avatarId);
  };
  return (
    <BottomSheetScrollView>
      <MenuHeader title={__skip('Choose from gallery')} />
      {avatars ? (
        <HStack wrap gap={DimensionSpace.Smaller} style={styles.pictures}>
          {avatars.map(({ avatarId, links }, index) => (
            <Pressable
              key={avatarId}
              activeOpacity={0.6}
              accessibilityRole="button"
              accessibilityLabel={__skip(`Avatar ${index + 1}`)}
              onPress={() => choose(avatarId)}
            >
              <RetriedImage source={{ uri: links[0] }} style={styles.picture} />
            </Pressable>
          ))}
        </HStack>
      ) : (
        <LoadingArea style={styles.waiting} />
      )}
    </BottomSheetScrollView>
  );
}

/** Nothing until the pictures are known; they are asked for as long as the sheet is open. */
function useFetchAvatars(): readonly SystemAvatar[] | undefined {
  const tolva = useTolva();
  const playerAvatars = usePlayerAvatars();
  // Undefined means not known yet. An empty list is an answer as well: it ends the loading area
  // and shows an empty grid.
  const [avatars, setAvatars] = useState<readonly SystemAvatar[]>();
  useEffect(() => {
    // Belongs to one run of the effect. The cleanup sets it to false, which tells keepTrying to
    // stop and makes an answer that is still on its way go unused.
    let isOpen = true;
    const attempt = () =>
      playerAvatars.fetchSystemAvatars().then(
        (fetched) => {
          if (isOpen) setAvatars(fetched);
          // True ends the asking, even if the sheet has closed in the meantime. A rejection,
          // whether from the network or from an answer of the wrong shape, becomes false and so
          // leads to another attempt.
          return true;
        },
        () => false,
      );
    void keepTrying(tolva, () => isOpen, attempt);
    return () => {
      isOpen = false;
    };
  }, [tolva, playerAvatars]);
  return avatars;
}

const styles = StyleSheet.create({
  pictures: { justifyContent: 'space-evenly', margin: DimensionSpace.Medium },
  picture: { width: PICTURE_SIZE, height: PICTURE_SIZE, borderRadius: PICTURE_SIZE / 2 },
  waiting: { paddingVertical: DimensionSpace.Max },
});
