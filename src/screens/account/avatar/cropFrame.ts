import type { Square } from '#/platform/cropPhoto';
import type { Photo } from '#/platform/photos';

const LARGEST_ZOOM = 6;

const within = (value: number, smallest: number, largest: number) =>
  Math.min(Math.max(value, smallest), largest);

/** The largest square in the middle of the photo. */
export function middleOf({ width, height }: Photo): Square {
  const side = Math.min(width, height);
  return { left: (width - side) / 2, top: (height - side) / 2, side };
}

interface Movement {
  /** Of the photo under the frame, as shares of the frame. */
  x?: number;
  y?: number;
  zoom?: number;
}

/** The part that is left in the frame. It never reaches out of the photo. */
export function moveFrame(photo: Photo, frame: Square, { x = 0, y = 0, zoom = 1 }: Movement): Square {
  const widest = middleOf(photo).side;
  const side = within(frame.side / zoom, widest / LARGEST_ZOOM, widest);
  const grown = (frame.side - side) / 2;
  return {
    left: within(frame.left + grown - x * side, 0, photo.width - side),
    top: within(frame.top + grown - y * side, 0, photo.height - side),
    side,
  };
}
