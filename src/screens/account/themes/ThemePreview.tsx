/*
 * Draws one theme as a square, pressable tile of a carousel and announces it to screen readers as
 * a radio button. What it shows comes from two tables: a theme tied to a product gets that
 * product's logo once its info has loaded, a plain one gets a fixed icon on its own colour. The
 * carousel's shared position drives the size, shift and shade through animated styles, so
 * scrolling moves the tiles without rendering React again.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, {
  Extrapolation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
} from 'react-native-reanimated';
import { Icons } from '#/base/icons';
import { getAssetForPlayerDetails, useProductInfo } from '#/data/products/productInfo';
import { ProductId } from '#/device/productIds';
import { __skip } from '#/i18n/translate';
import { snappedItem } from '#/platform/snapping';
import { ProductImageAsset } from '#/players/games/ProductImage';
import { Pressable } from '#/ui/controls/Pressable';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { Spinner } from '#/ui/primitives/Spinner';
import { CoreColor, TovakThemeId } from '#/ui/theme/colors';
import { CoreBorderRadius } from '#/ui/theme/scales';
import { DarkTheme, DefaultTheme } from '#/ui/theme/themes';
import { useTheme } from '#/ui/theme/useTheme';

/** The game whose logo stands for its theme. */
const themePreviewProductIds: Readonly<Partial<Record<TovakThemeId, ProductId>>> = {
  [TovakThemeId.Glacen]: ProductId.Glacen26,
  [TovakThemeId.Quarren]: ProductId.Quarren26,
  [TovakThemeId.Scrimmo]: ProductId.Scrimmo26,
  [TovakThemeId.Veldra]: ProductId.Veldra26,
  [TovakThemeId.Ashvale]: ProductId.AVL6,
};

/** Those of no game: the maker's sign on the theme's own colour, whatever theme is in use. */
const plainThemes: Readonly<Partial<Record<TovakThemeId, { name: string; style: ViewStyle }>>> = {
  [TovakThemeId.Default]: {
    name: __skip('Orvel'),
    style: { backgroundColor: DefaultTheme.coreColors[CoreColor.ButtonPrimary] },
  },
  [TovakThemeId.Dark]: {
    name: __skip('Dark'),
    style: {
      backgroundColor: DarkTheme.coreColors[CoreColor.Background],
      borderWidth: 1,
      borderColor: DarkTheme.coreColors[CoreColor.TransparentLight100],
    },
  },
};

interface ThemePreviewProps {
  themeId: TovakThemeId;
  size: number;
  /**
   * The tile's place, counted in the same units as currentIndex: the tile is in the middle when
   * the two are equal.
   */
  index: number;
  /** Where the carousel stands, between tiles, too. */
  currentIndex: SharedValue<number>;
  onPress: () => void;
}

/** The tile in the middle is large and bright; its neighbours make room. */
export const ThemePreview = observer(function ThemePreview({
  themeId,
  size,
  index,
  currentIndex,
  onPress,
}: ThemePreviewProps) {
  // Undefined for a plain theme, which then shows the icon and waits for no logo. The hook below
  // is called all the same, since hooks must run in the same order on every render.
  const productId = themePreviewProductIds[themeId];
  const { data: product } = useProductInfo(productId);
  // Follows the theme in use, not the tile in the middle, so scrolling alone doesn't change what
  // is announced as checked.
  const isCurrent = useTheme().theme.id === themeId;
  // For index 2 and a carousel at 2.5, the shift is halfway from 0 to -14, so -7, and the scale
  // halfway from 1.2 to 0.9, so 1.05. At 1 the tile is the right-hand neighbour and moves 14 to
  // the right, away from the large one. The shift stands before the scale, so it isn't scaled
  // itself.
  const place = useAnimatedStyle(() => {
    const around = [index - 1, index, index + 1];
    const wideAround = [index - 2, ...around, index + 2];
    return {
      transform: [
        { translateX: interpolate(currentIndex.value, wideAround, [9, 14, 0, -14, -9]) },
        { scale: interpolate(currentIndex.value, around, [0.9, 1.2, 0.9], Extrapolation.CLAMP) },
      ],
    };
  });
  // Clear in the middle and full from one tile away; half a tile away the opacity is 0.5. The
  // clamp keeps it between 0 and 1 for tiles further off.
  const shade = useAnimatedStyle(() => ({
    opacity: interpolate(currentIndex.value, [index - 1, index, index + 1], [1, 0, 1], Extrapolation.CLAMP),
  }));
  const logo = getAssetForPlayerDetails(product?.gameTitleLogo)?.url;
  return (
    <View style={snappedItem}>
      <Animated.View style={place}>
        <Pressable
          accessibilityRole="radio"
          accessibilityLabel={product?.title ?? plainThemes[themeId]?.name}
          aria-checked={isCurrent}
          style={[styles.tile, plainThemes[themeId]?.style, { width: size, height: size }]}
          onPress={onPress}
        >
          {!productId && <Icon name={Icons.Orvel} size={IconSize.Largest} />}
          {productId && !logo && <Spinner />}
          {logo && <ProductImageAsset productImageUri={{ uri: logo }} style={styles.logo} />}
          <Animated.View style={[StyleSheet.absoluteFill, styles.shade, shade]} />
        </Pressable>
      </Animated.View>
    </View>
  );
});

/**
 * The hidden overflow cuts the logo and the shade, which both fill the tile, to its rounded
 * corners.
 */
const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: CoreBorderRadius.Medium,
  },
  logo: { width: '100%', height: '100%', borderRadius: 0 },
  shade: { backgroundColor: 'rgba(0, 0, 0, 0.5)' },
});
