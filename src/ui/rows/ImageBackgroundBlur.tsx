import {
  StyleSheet,
  View,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { RetriedImage } from '../primitives/RetriedImage';
import type { CoreColor } from '../theme/colors';
import { DimensionSpace } from '../theme/scales';
import { useTheme } from '../theme/useTheme';
import { FadingPicture } from './FadingPicture';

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

/** A softened picture behind a header, whose lower edge dissolves into the given colour, or into whatever is there. */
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
  const { backgroundColor, fadeSpreadDistance, opacity } = styleOptions;
  const spread = fadeSpreadDistance || DimensionSpace.Large;
  const fade = 3 * spread;
  const boxHeight = height + fade;
  const picture = {
    source: typeof asset === 'string' ? { uri: asset } : asset,
    blurRadius,
    style: [styles.picture, { opacity: opacity || 0.3 }, imageStyle],
  };
  return (
    <View testID={testID} pointerEvents="none" style={[styles.box, { height: boxHeight }, positionStyle]}>
      {backgroundColor ? (
        <>
          <RetriedImage {...picture} resizeMode="cover" />
          <View
            style={{
              position: 'absolute',
              top: 0,
              height: boxHeight,
              // The shadow's side edges lie outside the clipped box.
              start: -2 * fade,
              end: -2 * fade,
              boxShadow: [
                {
                  inset: true,
                  offsetX: 0,
                  offsetY: -fade,
                  blurRadius: fade,
                  spreadDistance: spread,
                  color: coreColors[backgroundColor],
                },
              ],
            }}
          />
        </>
      ) : (
        <FadingPicture {...picture} fadeStart={height - spread - fade} fadeEnd={height - spread + fade} />
      )}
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
