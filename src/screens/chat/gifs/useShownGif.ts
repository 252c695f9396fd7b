import { FeatureId, useIsFeatureEnabled } from '#/device/featureToggles';
import type { GifAttachment } from './gifAttachment';

/** The GIF in whose place a message's text would stand. */
export function useShownGif({ gif }: { gif?: GifAttachment }): GifAttachment | undefined {
  return useIsFeatureEnabled(FeatureId.Gif) ? gif : undefined;
}
