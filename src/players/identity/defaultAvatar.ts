import type { ImageSourcePropType } from 'react-native';
import defaultAvatarBackground from '#assets/backgrounds/default_avatar_bg.png';

/** The avatar service's default picture, in production and in integration. */
const DEFAULT_AVATAR_PATHS = ['/production/avatar/prod/1/599/', '/integration/avatar/int/1/1/'];

export const isDefaultAvatar = (url: string | undefined): boolean =>
  !url || DEFAULT_AVATAR_PATHS.some((path) => url.includes(path));

/** The picture behind a player's header. */
export const getBackgroundBlurUri = (url: string | undefined): ImageSourcePropType =>
  isDefaultAvatar(url) ? defaultAvatarBackground : { uri: url };
