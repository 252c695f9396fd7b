import type { OutlinedPictureProps } from './OutlinedPicture';

/** One element where a drawing takes five, which lists of many friends feel. */
export const OutlinedPicture = ({ uri, size, outline, onError }: OutlinedPictureProps) => (
  <img
    src={uri}
    alt=""
    draggable={false}
    onError={onError}
    style={{
      display: 'block',
      width: size,
      height: size,
      objectFit: 'cover',
      clipPath: `path('${outline}')`,
    }}
  />
);
