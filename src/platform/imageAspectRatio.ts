import { Image, type ImageSourcePropType } from 'react-native';

/** Width over height of a picture that ships with the app. */
export function imageAspectRatio(image: ImageSourcePropType): number {
  const { width, height } = Image.resolveAssetSource(image);
  return width / height;
}
