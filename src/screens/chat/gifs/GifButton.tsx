/*
 * Draws a round button that opens the GIF picker and turns the chosen item into a chat message.
 * Before it speaks, it puts the whole item into the attachment store under its id as text, so the
 * message needs to carry just the id and the measures.
 */
import { Icons } from '#/base/icons';
import { loadedProps } from '#/data/fragments/fragmentResults';
import { __skip } from '#/i18n/translate';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { useTolva } from '#/state';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { IconSize } from '#/ui/icons/IconSize';
import type { Say } from '../conversation/useSay';
import { gifAttachmentStoreState, gifSizeState } from './GifAttachmentStore';
import { useShowGifPickerSheet } from './GifPickerSheet';

/** Leads to the GIFs, and says the one that is chosen. */
export function GifButton({ say }: { say: Say }) {
  const tolva = useTolva();
  const showGifPicker = useShowGifPickerSheet();
  const chooseGif = () =>
    showGifPicker((item) => {
      const { id, file } = item;
      // It is known already, so nobody waits for it.
      tolva.get(gifAttachmentStoreState).get(String(id)).update(loadedProps(item));
      // Read untracked, since this runs in a callback and not in a render. The width and height
      // sent belong to the size in use at the moment of choosing.
      const { width, height } = file[tolva.getUntracked(gifSizeState)].gif;
      say('GIF', MessageType.REGULAR_MESSAGE, { id, width, height });
    });
  return (
    <Button
      isRound
      variant={ButtonVariant.Ghost}
      size={ButtonSize.Small}
      icon={Icons.Gif}
      iconSize={IconSize.Large}
      accessibilityLabel={__skip('Open GIF picker')}
      onPress={chooseGif}
    />
  );
}
