/*
 * Draws a game's logo, either from an address at hand or from a product id that is looked up
 * first. The second way ends in the first, so both share the retry on failed loads.
 */
import { observer } from 'mobx-react-lite';
import { type ImageStyle, type StyleProp, StyleSheet } from 'react-native';
import { getAssetForFriendList, useProductInfo } from '#/data/products/productInfo';
import { RemotePicture } from '#/platform/RemotePicture';
import { useLoadRetry } from '#/ui/hooks/useLoadRetry';
import { TestIdImages } from '#/ui/testIds';
import { CoreBorderRadius } from '#/ui/theme/scales';

interface ProductImageAssetProps {
  productImageUri: { uri: string };
  style?: StyleProp<ImageStyle>;
}

/**
 * React mounts a fresh picture whenever the key changes. The caller's style comes last and wins:
 * GameBox's 96 by 96 replaces the 54 by 54 here, while the rounded corners stay.
 */
export function ProductImageAsset({ productImageUri: { uri }, style }: ProductImageAssetProps) {
  const { key, onError } = useLoadRetry(uri);
  return (
    <RemotePicture
      key={key}
      testID={TestIdImages.productImage}
      uri={uri}
      onError={onError}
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
