import { type ImageStyle, type StyleProp } from 'react-native';
import { RetriedImage } from '#/ui/primitives/RetriedImage';

interface GifImageProps {
  url: string;
  title?: string;
  resizeMode: 'contain' | 'cover';
  onLoad?: () => void;
  style: StyleProp<ImageStyle>;
}

/** A moving picture. One that fails to load is tried again. */
export function GifImage({ url, title, resizeMode, onLoad, style }: GifImageProps) {
  return (
    <RetriedImage
      source={{ uri: url }}
      resizeMode={resizeMode}
      accessibilityLabel={title}
      onLoad={onLoad}
      style={style}
    />
  );
}
