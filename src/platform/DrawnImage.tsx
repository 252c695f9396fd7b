import { useEffect, useRef, useState } from 'react';
import { Image as PlatformImage, type ImageSourcePropType } from 'react-native';
import { Image, type ImageProps } from 'react-native-svg';

/** After this time without the picture, another request for it tells whether it can be had. */
const DOUBT_MS = 1000;

export interface DrawnImageProps extends ImageProps {
  href: ImageSourcePropType;
  onError: () => void;
}

/** A picture in a drawing. A phone's drawings say nothing of those that fail to load. */
export function DrawnImage({ onError, ...image }: DrawnImageProps) {
  const uri = typeof image.href === 'object' && 'uri' in image.href ? image.href.uri : undefined;
  const loadedUri = useRef<string>(undefined);
  const [attempt, setAttempt] = useState(1);
  useEffect(() => {
    if (!uri) return undefined;
    let isWanted = true;
    const ask = async () => {
      // Android draws what it has in memory without a word.
      const caches = await PlatformImage.queryCache?.([uri]);
      if (caches?.[uri] === 'memory') return;
      const canLoad = await PlatformImage.prefetch(uri).catch(() => false);
      if (!isWanted || loadedUri.current === uri) return;
      if (canLoad) setAttempt((before) => before + 1);
      else onError();
    };
    const timer = setTimeout(() => {
      if (loadedUri.current !== uri) void ask();
    }, DOUBT_MS);
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [uri, onError]);
  return <Image key={attempt} {...image} onLoad={() => (loadedUri.current = uri)} />;
}
