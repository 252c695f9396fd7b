import {
  StyleSheet,
  View,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { RetriedImage } from '../primitives/RetriedImage';
import { CoreColor } from '../theme/colors';
import { DimensionSpace } from '../theme/scales';
import { useTheme } from '../theme/useTheme';

interface ImageBackgroundBlurProps {
  /** An app image or a picture's address. */
  asset: ImageSourcePropType | string;
  /** Height of the picture above its fade. */
  height: number;
  blurRadius?: number;
  positionStyle?: StyleProp<ViewStyle>;
  imageStyle?: StyleProp<ImageStyle>;
  styleOptions?: { fadeSpreadDistance?: number; opacity?: number; backgroundColor?: CoreColor };
  testID?: string;
}

/** A softened picture behind a header, whose lower edge dissolves into the background colour. */
export function ImageBackgroundBlur({
  asset,
  height,
  blurRadius,
  positionStyle,
  imageStyle,
  styleOptions = {},
  testID,
}: ImageBackgroundBlurProps) {
  const { coreColors } = useTheme().theme;
  const spread = styleOptions.fadeSpreadDistance || DimensionSpace.Large;
  const fade = 3 * spread;
  const boxHeight = height + fade;
  const color = coreColors[styleOptions.backgroundColor ?? CoreColor.Background];
  return (
    <View testID={testID} pointerEvents="none" style={[styles.box, { height: boxHeight }, positionStyle]}>
      <RetriedImage
        source={typeof asset === 'string' ? { uri: asset } : asset}
        resizeMode="cover"
        blurRadius={blurRadius}
        style={[styles.picture, { opacity: styleOptions.opacity || 0.3 }, imageStyle]}
      />
      <View
        style={{
          position: 'absolute',
          top: 0,
          height: boxHeight,
          // The shadow's side edges lie outside the clipped box.
          start: -2 * fade,
          end: -2 * fade,
          boxShadow: [
            { inset: true, offsetX: 0, offsetY: -fade, blurRadius: fade, spreadDistance: spread, color },
          ],
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    position: 'absolute',
    top: -DimensionSpace.Larger,
    start: -DimensionSpace.Medium,
    end: -DimensionSpace.Medium,
    overflow: 'hidden',
  },
  picture: { position: 'absolute', width: '100%', height: '100%' },
});
