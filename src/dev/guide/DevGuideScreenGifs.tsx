/*
 * Fills a GIF grid from the picker's data and puts a menu of sizes above it; choosing one writes
 * it to the shared gifSizeState.
 */
import { observer } from 'mobx-react-lite';
import { Icons } from '#/base/icons';
import { gifSizeState } from '#/screens/chat/gifs/GifAttachmentStore';
import { GifGrid } from '#/screens/chat/gifs/GifGrid';
import { useGifPickerData } from '#/screens/chat/gifs/useGifPickerData';
import { useTolvaGetSet } from '#/state';
import { MenuOption } from '#/ui/rows/MenuOption';

/**
 * 'hd' has to stay last, as its row is the one drawn without a divider.
 */
const sizes = ['xs', 'sm', 'md', 'hd'] as const;

/** Trending GIFs, and the size in which the whole app shows them. */
export const DevGuideScreenGifs = observer(function DevGuideScreenGifs() {
  const { items, loadMore } = useGifPickerData();
  const [currentSize, setSize] = useTolvaGetSet(gifSizeState);
  // Pressing a GIF does nothing here, while reaching the end of the grid calls loadMore as it
  // scrolls.
  return (
    <GifGrid
      items={items}
      onPress={() => {}}
      onEndReached={loadMore}
      header={sizes.map((size) => (
        <MenuOption
          key={size}
          title={size}
          icon={size === currentSize ? Icons.CheckCircle : undefined}
          divider={size !== 'hd'}
          onPress={() => setSize(size)}
        />
      ))}
    />
  );
});
