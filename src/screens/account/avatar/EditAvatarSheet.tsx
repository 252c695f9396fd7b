/*
 * Offers the ways to change the avatar: a photo of the user's own or a picture from the gallery.
 * An own photo goes from the picker to the cropper and from there to the avatar service, while the
 * gallery opens as a further sheet. The photo's path runs outside the component with the tolva it
 * was given, so it doesn't depend on this sheet staying open.
 */
import { useRef } from 'react';
import { Icons } from '#/base/icons';
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import { SheetId } from '#/base/routeNames';
import { __skip } from '#/i18n/translate';
import { modalState } from '#/overlays/modalQueue';
import { useSheet } from '#/overlays/sheetQueue';
import { choosePhoto } from '#/platform/photos';
import { signInState, type Tolva, useTolva } from '#/state';
import { MenuHeader } from '#/ui/rows/MenuHeader';
import { MenuOption } from '#/ui/rows/MenuOption';
import { BaseBottomSheetView } from '#/ui/sheets/BaseBottomSheetView';
import { AvatarCropper } from './AvatarCropper';
import { PickSystemAvatarSheet } from './PickSystemAvatarSheet';
import { playerAvatarsState } from './playerAvatars';

export function EditAvatarSheet() {
  const tolva = useTolva();
  const sheet = useSheet();
  // Keeps a second tap from opening another picker. A ref changes at once, whereas state would let
  // a quick second tap through before the next render.
  const isChoosing = useRef(false);
  const upload = async () => {
    if (isChoosing.current) return;
    isChoosing.current = true;
    await uploadPhoto(tolva);
    // Reached after a failure too, because uploadPhoto catches its own errors. It is released once
    // the cropper has been requested, not when the upload is over.
    isChoosing.current = false;
  };
  // The height is fixed at 90% instead of following the content, which grows from a loading area
  // to a whole gallery.
  const showGallery = () =>
    // There is no identity of its own for the gallery.
    void sheet.showSheet(SheetId.PlayerMore, () => <PickSystemAvatarSheet />, {
      modalOptions: { enableDynamicSizing: false, snapPoints: ['90%'] },
    });
  return (
    <BaseBottomSheetView>
      <MenuHeader title={__skip('Edit avatar')} />
      <MenuOption divider title={__skip('Upload Image')} icon={Icons.Dev} onPress={() => void upload()} />
      <MenuOption divider title={__skip('Chose from gallery')} icon={Icons.Dev} onPress={showGallery} />
      <MenuOption isDisabled title={__skip('Remove photo')} icon={Icons.XCircle} />
    </BaseBottomSheetView>
  );
}

async function uploadPhoto(tolva: Tolva): Promise<void> {
  // Taken before the wait for the picker. If the sign-in has ended by the time a photo comes back,
  // the photo is dropped and no cropper opens.
  const isCurrent = tolva.getUntracked(signInState).hold();
  try {
    const photo = await choosePhoto();
    if (!photo || !isCurrent()) return;
    // Nobody waits for this promise: the service itself tells the user how the upload went.
    const upload = (base64: string) => void tolva.get(playerAvatarsState).upload(base64);
    tolva.get(modalState).showModal(() => <AvatarCropper photo={photo} onCrop={upload} />);
  } catch (error) {
    LOG_ERROR_INTERNAL('Failed to choose a photo', error);
  }
}
