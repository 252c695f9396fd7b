import { ClipPath, Defs, Path, Svg } from 'react-native-svg';
import { DrawnImage } from './DrawnImage';
import { useSvgId } from './useSvgId';

export interface OutlinedPictureProps {
  uri: string;
  size: number;
  /** An SVG path; the picture shows within it. */
  outline: string;
  onError: () => void;
}

/** A square picture from a server, cut out along a line. */
export function OutlinedPicture({ uri, size, outline, onError }: OutlinedPictureProps) {
  const outlineId = useSvgId();
  return (
    <Svg width={size} height={size}>
      <Defs>
        <ClipPath id={outlineId}>
          <Path d={outline} />
        </ClipPath>
      </Defs>
      <DrawnImage
        href={{ uri }}
        width={size}
        height={size}
        preserveAspectRatio="xMidYMid slice"
        clipPath={`url(#${outlineId})`}
        onError={onError}
      />
    </Svg>
  );
}
