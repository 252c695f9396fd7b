import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import type { Photo } from './photos';

/** A part of a photo, in its pixels. */
export interface Square {
  left: number;
  top: number;
  side: number;
}

const CROP_QUALITY = 0.9;

/** Scales the part to the given edge length and gives it as the Base64 text of a JPEG file. */
export async function cropPhoto(photo: Photo, { left, top, side }: Square, edge: number): Promise<string> {
  const context = ImageManipulator.manipulate(photo.uri)
    .crop({ originX: left, originY: top, width: side, height: side })
    .resize({ width: edge, height: edge });
  const image = await context.renderAsync();
  try {
    const { base64 } = await image.saveAsync({
      format: SaveFormat.JPEG,
      compress: CROP_QUALITY,
      base64: true,
    });
    return base64 ?? '';
  } finally {
    context.release();
    image.release();
  }
}
