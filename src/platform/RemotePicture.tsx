/*
 * Shows a remote picture with the platform's image, preferring its cached copy.
 */
import { useMemo } from 'react';
import { Image, type ImageStyle, type StyleProp } from 'react-native';

export interface RemotePictureProps {
  uri: string;
  onError: () => void;
  testID?: string;
  style?: StyleProp<ImageStyle>;
}

/** A picture from a server, which covers its place. */
export function RemotePicture({ uri, ...props }: RemotePictureProps) {
  // Rendering again with the same address keeps the same source object.
  const source = useMemo(() => ({ uri, cache: 'force-cache' as const }), [uri]);
  return <Image source={source} resizeMode="cover" {...props} />;
}
