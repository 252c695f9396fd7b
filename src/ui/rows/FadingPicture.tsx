import type { ImageSourcePropType, StyleProp, ViewStyle } from 'react-native';
import { Defs, FeGaussianBlur, Filter, Image, LinearGradient, Mask, Rect, Stop, Svg } from 'react-native-svg';
import { useSvgId } from '#/platform/useSvgId';
import { useLoadRetry } from '../hooks/useLoadRetry';

/** How much of the picture is left along its fade: as soft as the edge of a shadow. */
const opacities = [1, 0.84, 0.5, 0.16, 0];

interface FadingPictureProps {
  source: ImageSourcePropType;
  fadeStart: number;
  fadeEnd: number;
  blurRadius?: number;
  style?: StyleProp<ViewStyle>;
}

/** A picture that itself dissolves towards its lower edge, so that anything may lie behind it. */
export function FadingPicture({ source, fadeStart, fadeEnd, blurRadius, style }: FadingPictureProps) {
  const id = useSvgId();
  const uri = typeof source === 'object' && 'uri' in source ? source.uri : undefined;
  const { key, onError } = useLoadRetry(uri);
  return (
    <Svg width="100%" height="100%" style={style}>
      <Defs>
        <LinearGradient
          id={`${id}fade`}
          gradientUnits="userSpaceOnUse"
          x1={0}
          x2={0}
          y1={fadeStart}
          y2={fadeEnd}
        >
          {opacities.map((left, index) => (
            <Stop key={left} offset={index / (opacities.length - 1)} stopColor="white" stopOpacity={left} />
          ))}
        </LinearGradient>
        <Mask id={`${id}mask`} maskUnits="userSpaceOnUse">
          <Rect width="100%" height="100%" fill={`url(#${id}fade)`} />
        </Mask>
        {blurRadius ? (
          <Filter id={`${id}blur`}>
            <FeGaussianBlur stdDeviation={blurRadius} />
          </Filter>
        ) : null}
      </Defs>
      <Image
        key={key}
        {...{ onError }}
        href={source}
        width="100%"
        height="100%"
        preserveAspectRatio="xMidYMid slice"
        mask={`url(#${id}mask)`}
        filter={blurRadius ? `url(#${id}blur)` : undefined}
      />
    </Svg>
  );
}
