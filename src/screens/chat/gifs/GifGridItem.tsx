/*
 * Shows one GIF as a pressable tile at the place the grid worked out, and hands the whole item
 * back when pressed. It is memoised, so a new render of the grid passes it by while item, place
 * and onPress keep their identity. The address comes from the rendition of the size in use, the
 * same one by which the grid measures.
 */
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { __skip } from '#/i18n/translate';
import { useTolvaGet } from '#/state';
import { Pressable } from '#/ui/controls/Pressable';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import { gifSizeState } from './GifAttachmentStore';
import { GifImage } from './GifImage';
import type { GifItem } from './gifService';
import type { Tile } from './layOutTiles';

interface GifGridItemProps {
  item: GifItem;
  onPress: (item: GifItem) => void;
  /**
   * Goes into the style as it is, so its fields must stay valid style properties.
   */
  place: Tile;
}

/** One GIF to choose. */
export const GifGridItem = memo(function GifGridItem({ item, onPress, place }: GifGridItemProps) {
  const { coreColors } = useTheme().theme;
  const size = useTolvaGet(gifSizeState);
  return (
    <Pressable
      actsOnce
      testID={`gif-item-${item.id}`}
      accessibilityRole="button"
      accessibilityLabel={__skip('Select GIF')}
      activeOpacity={0.6}
      onPress={() => onPress(item)}
      style={[styles.tile, place]}
    >
      <GifImage
        url={item.file[size].gif.url}
        resizeMode="cover"
        style={[styles.picture, { backgroundColor: coreColors[CoreColor.TransparentLight200] }]}
      />
    </Pressable>
  );
});

const styles = StyleSheet.create({
  tile: { position: 'absolute', padding: DimensionSpace.Smallest },
  picture: { flex: 1, borderRadius: CoreBorderRadius.Medium },
});
