import { Image, type ImageStyle, type StyleProp } from 'react-native';
import { usePictureRetry } from '#/ui/hooks/usePictureRetry';

interface GifImageProps {
  url: string;
  title?: string;
  resizeMode: 'contain' | 'cover';
  onLoad?: () => void;
  style: StyleProp<ImageStyle>;
}

/** A moving picture. One that fails to load is tried again. */
export function GifImage({ url, title, resizeMode, onLoad, style }: GifImageProps) {
  const { key, onError } = usePictureRetry(url);
  return (
    <Image
      key={key}
      source={{ uri: url }}
      resizeMode={resizeMode}
      accessibilityLabel={title}
      onLoad={onLoad}
      onError={onError}
      style={style}
    />
  );
}
