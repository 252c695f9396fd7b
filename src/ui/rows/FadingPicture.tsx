/*
 * Draws a picture in an SVG, where a mask fades it out between two heights and a filter may blur
 * it. The white gradient fills the mask, and its opacity decides how much of the picture is left
 * at each height.
 */
import type { ImageSourcePropType, StyleProp, ViewStyle } from 'react-native';
import { Defs, FeGaussianBlur, Filter, Mask, Rect, Svg } from 'react-native-svg';
import { DrawnImage } from '#/platform/DrawnImage';
import { useSvgId } from '#/platform/useSvgId';
import { useLoadRetry } from '../hooks/useLoadRetry';
import { SoftFade } from './SoftFade';

interface FadingPictureProps {
  source: ImageSourcePropType;
  /**
   * In the drawing's own units: with a fade from 100 to 200, half of the picture is left at 150.
   */
  fadeStart: number;
  fadeEnd: number;
  /**
   * Zero or undefined leaves out both the filter and the reference to it.
   */
  blurRadius?: number;
  style?: StyleProp<ViewStyle>;
}

/** A picture that itself dissolves towards its lower edge, so that anything may lie behind it. */
export function FadingPicture({ source, fadeStart, fadeEnd, blurRadius, style }: FadingPictureProps) {
  const id = useSvgId();
  // A bundled image's number or an array of sources has no single address, so the hook gets
  // undefined.
  const uri = typeof source === 'object' && 'uri' in source ? source.uri : undefined;
  const { key, onError } = useLoadRetry(uri);
  return (
    <Svg width="100%" height="100%" style={style}>
      <Defs>
        <SoftFade id={`${id}fade`} start={fadeStart} end={fadeEnd} color="white" />
        <Mask id={`${id}mask`} maskUnits="userSpaceOnUse">
          <Rect width="100%" height="100%" fill={`url(#${id}fade)`} />
        </Mask>
        {blurRadius ? (
          <Filter id={`${id}blur`}>
            <FeGaussianBlur stdDeviation={blurRadius} />
          </Filter>
        ) : null}
      </Defs>
      <DrawnImage
        key={key}
        href={source}
        width="100%"
        height="100%"
        preserveAspectRatio="xMidYMid slice"
        mask={`url(#${id}mask)`}
        filter={blurRadius ? `url(#${id}blur)` : undefined}
        onError={onError}
      />
    </Svg>
  );
}
