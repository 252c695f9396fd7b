import { useEffect, useState } from 'react';
import { Image, type ImageStyle, type StyleProp } from 'react-native';
import { askAgain } from '#/data/askAgain';
import { useTolva } from '#/state';

interface GifImageProps {
  url: string;
  title?: string;
  resizeMode: 'contain' | 'cover';
  onLoad?: () => void;
  style: StyleProp<ImageStyle>;
}

/** A moving picture. One that fails to load is tried again. */
export function GifImage({ url, title, resizeMode, onLoad, style }: GifImageProps) {
  const tolva = useTolva();
  const [attempt, setAttempt] = useState(1);
  const [hasFailed, setHasFailed] = useState(false);
  useEffect(() => {
    if (!hasFailed) return undefined;
    return askAgain(tolva, attempt, () => {
      setHasFailed(false);
      setAttempt(attempt + 1);
    });
  }, [tolva, attempt, hasFailed]);
  return (
    <Image
      key={attempt}
      source={{ uri: url }}
      resizeMode={resizeMode}
      accessibilityLabel={title}
      onLoad={onLoad}
      onError={() => setHasFailed(true)}
      style={style}
    />
  );
}
