/*
 * Hands all props, onError included, straight to the library's image.
 */
import { Image } from 'react-native-svg';
import type { DrawnImageProps } from './DrawnImage';

export const DrawnImage = (props: DrawnImageProps) => <Image {...props} />;
