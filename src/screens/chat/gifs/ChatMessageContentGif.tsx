/*
 * Shows the GIF of a message in a box whose size follows from the attachment alone, so the layout
 * does not jump when the picture arrives. The store supplies the item by id, and a spinner covers
 * the wait for both item and image.
 */
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { __skip } from '#/i18n/translate';
import { useTolvaGet } from '#/state';
import { Center } from '#/ui/primitives/Center';
import { Spinner } from '#/ui/primitives/Spinner';
import { Text } from '#/ui/primitives/Text';
import type { GifAttachment } from './gifAttachment';
import { gifSizeState, useGifAttachmentStore } from './GifAttachmentStore';
import { GifImage } from './GifImage';

const WIDTH = 200;
/** The sender names the size, and may name any. */
const LEAST_HEIGHT = 40;
const GREATEST_HEIGHT = 320;

/** The GIF of a message, which only names it: the picture comes from the GIF service. */
export const ChatMessageContentGif = observer(function ChatMessageContentGif({
  attachment,
}: {
  attachment: GifAttachment;
}) {
  // The store keys its items by string, hence the conversion.
  const { data: item, error } = useGifAttachmentStore().get(String(attachment.id));
  const size = useTolvaGet(gifSizeState);
  const [isLoaded, setIsLoaded] = useState(false);
  // Scaled to the fixed width, then held within the limits: 400 by 200 gives 100, 400 by 1200
  // gives 600 and is cut to 320.
  const height = (WIDTH * attachment.height) / attachment.width;
  return (
    <View style={{ width: WIDTH, height: Math.min(GREATEST_HEIGHT, Math.max(LEAST_HEIGHT, height)) }}>
      {item && (
        <GifImage
          url={item.file[size].gif.url}
          title={item.title}
          onLoad={() => setIsLoaded(true)}
          resizeMode="contain"
          style={StyleSheet.absoluteFill}
        />
      )}
      {!isLoaded && <Center>{error && !item ? <Text>{__skip('Error')}</Text> : <Spinner />}</Center>}
    </View>
  );
});
