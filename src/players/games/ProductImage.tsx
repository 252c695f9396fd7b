import { observer } from 'mobx-react-lite';
import { useMemo } from 'react';
import { type ImageStyle, type StyleProp, StyleSheet } from 'react-native';
import { getAssetForFriendList, useProductInfo } from '#/data/products/productInfo';
import { RetriedImage } from '#/ui/primitives/RetriedImage';
import { TestIdImages } from '#/ui/testIds';
import { CoreBorderRadius } from '#/ui/theme/scales';

interface ProductImageAssetProps {
  productImageUri: { uri: string };
  style?: StyleProp<ImageStyle>;
}

export function ProductImageAsset({ productImageUri: { uri }, style }: ProductImageAssetProps) {
  const source = useMemo(() => ({ uri, cache: 'force-cache' as const }), [uri]);
  return (
    <RetriedImage
      testID={TestIdImages.productImage}
      source={source}
      resizeMode="cover"
      style={[styles.image, style]}
    />
  );
}

interface ProductImageProps {
  productId?: string;
  style?: StyleProp<ImageStyle>;
}

/** The game's logo, once it is known. */
export const ProductImage = observer(function ProductImage({ productId, style }: ProductImageProps) {
  const uri = getAssetForFriendList(useProductInfo(productId).data?.gameTitleLogo)?.url;
  return uri ? <ProductImageAsset productImageUri={{ uri }} style={style} /> : null;
});

const styles = StyleSheet.create({ image: { width: 54, height: 54, borderRadius: CoreBorderRadius.Small } });
