import {
  StyleSheet,
  View,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { Defs, Rect, Svg } from 'react-native-svg';
import { useSvgId } from '#/platform/useSvgId';
import { RetriedImage } from '../primitives/RetriedImage';
import type { CoreColor } from '../theme/colors';
import { DimensionSpace } from '../theme/scales';
import { useTheme } from '../theme/useTheme';
import { FadingPicture } from './FadingPicture';
import { SoftFade } from './SoftFade';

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
  const fadeId = useSvgId();
  const { coreColors } = useTheme().theme;
  const { backgroundColor, fadeSpreadDistance, opacity } = styleOptions;
  const spread = fadeSpreadDistance || DimensionSpace.Large;
  const fade = 3 * spread;
  const boxHeight = height + fade;
  // Where a blurred picture ends, it frays.
  const overhang = 2 * (blurRadius ?? 0);
  const source = typeof asset === 'string' ? { uri: asset } : asset;
  const fadeStart = height - spread - fade;
  const fadeEnd = height - spread + fade;
  return (
    <View testID={testID} pointerEvents="none" style={[styles.box, { height: boxHeight }, positionStyle]}>
      {/* Phones apply the opacity of a drawing's own style twice. */}
      <View
        style={{
          position: 'absolute',
          inset: -overhang,
          // Ends before the colour does: a sheet may lie between two pixels, where the picture would show as a rim.
          bottom: backgroundColor ? 1 : -overhang,
          opacity: opacity || 0.3,
        }}
      >
        {backgroundColor ? (
          <RetriedImage
            source={source}
            blurRadius={blurRadius}
            resizeMode="cover"
            style={[styles.picture, imageStyle]}
          />
        ) : (
          <FadingPicture
            source={source}
            blurRadius={blurRadius}
            fadeStart={overhang + fadeStart}
            fadeEnd={overhang + fadeEnd}
            style={[styles.picture, imageStyle]}
          />
        )}
      </View>
      {backgroundColor && (
        <Svg width="100%" height="100%" style={StyleSheet.absoluteFill}>
          <Defs>
            <SoftFade
              appears
              id={fadeId}
              start={fadeStart}
              end={fadeEnd}
              color={coreColors[backgroundColor]}
            />
          </Defs>
          <Rect width="100%" height="100%" fill={`url(#${fadeId})`} />
        </Svg>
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
  picture: { width: '100%', height: '100%' },
});
