import {
  Image,
  StyleSheet,
  View,
  type ImageSourcePropType,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

interface ResponsiveImageProps {
  asset: ImageSourcePropType;
  /** Width over height. */
  aspectRatio: number;
  containerStyle?: StyleProp<ViewStyle>;
  testID?: string;
}

/** An image as wide as its row, as high as its proportions ask. */
export function ResponsiveImage({ asset, aspectRatio, containerStyle, testID }: ResponsiveImageProps) {
  return (
    <View style={[styles.row, containerStyle]}>
      <Image testID={testID} source={asset} resizeMode="contain" style={[styles.image, { aspectRatio }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignSelf: 'stretch' },
  // Images come with a size of their own; here the row and the proportions decide.
  image: { flex: 1, width: '100%', height: 'auto' },
});
