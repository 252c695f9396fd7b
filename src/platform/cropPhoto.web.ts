/*
 * Crops and scales a photo on a canvas, in the browser.
 */
import type { Square } from './cropPhoto';
import type { Photo } from './photos';

const CROP_QUALITY = 0.9;

export async function cropPhoto(photo: Photo, { left, top, side }: Square, edge: number): Promise<string> {
  const picture = new Image();
  picture.src = photo.uri;
  // Drawing needs the decoded pixels; a photo that can't be decoded rejects here.
  await picture.decode();
  const canvas = document.createElement('canvas');
  canvas.width = edge;
  canvas.height = edge;
  const context = canvas.getContext('2d')!;
  context.imageSmoothingQuality = 'high';
  context.drawImage(picture, left, top, side, side, 0, 0, edge, edge);
  // Drops the data URL's head: "data:image/jpeg;base64,AAAA" gives "AAAA".
  return canvas.toDataURL('image/jpeg', CROP_QUALITY).replace(/^.*,/, '');
}
