import type { ImageSourcePropType } from 'react-native';

/** The bundler hands the browser a picture with its address and size. */
export function imageAspectRatio(image: ImageSourcePropType): number {
  const { width = 1, height = 1 } = image as { width?: number; height?: number };
  return width / height;
}
