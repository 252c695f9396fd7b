import { errorHandler } from '#/base/errorHandler';
import { WARN_INTERNAL } from '#/base/logging';
import { favoriteFriendsFragmentStoreState, getIsFavoriteFriend } from '#/friends/favoriteFriends';
import { showFeedbackToast } from '#/overlays/showToast';
import { signInState, type Tolva, untrackedContext, useTolva } from '#/state';
import { type TelemetryMessage, withTelemetryMessageContext } from '#/telemetry/messages';
import { TelemetryOption } from '#/telemetry/vocabulary';
import { getFavoriteFriendToast } from './favoriteFriendToast';

/** Makes the player a favourite, or takes that back. The action never rejects. */
export function useOrvelFavoriteFriendToggle(
  tovakPlayerId: string,
  tovakSessionId?: string,
  telemetryInfo?: TelemetryMessage,
): () => Promise<void> {
  const tolva = useTolva();
  return async () => {
    // As it is now: a quick second press comes before the screen has been drawn again.
    const isFavorite = untrackedContext(() => getIsFavoriteFriend(tolva, tovakPlayerId));
    const option = isFavorite ? TelemetryOption.RemoveFavoriteFriend : TelemetryOption.AddFavoriteFriend;
    const toggle = withTelemetryMessageContext(
      tolva,
      tovakPlayerId,
      tovakSessionId,
      () => (isFavorite ? remove(tolva, tovakPlayerId) : add(tolva, tovakPlayerId)),
      telemetryInfo && { ...telemetryInfo, option },
    );
    await toggle();
  };
}

async function add(tolva: Tolva, tovakPlayerId: string): Promise<void> {
  const isCurrent = tolva.get(signInState).hold();
  // As the user saw things when they pressed.
  const toast = getFavoriteFriendToast(tolva);
  const result = await tolva.get(favoriteFriendsFragmentStoreState).addFavoriteFriend(tovakPlayerId);
  if (result?.error) {
    errorHandler(result.error, 'Add favorite ORVEL friend');
    WARN_INTERNAL('AddFavoriteFriend error', result.error);
    return;
  }
  // The person may have taken it back, or left, before the answer came.
  const isFavorite = untrackedContext(() => getIsFavoriteFriend(tolva, tovakPlayerId));
  if (isCurrent() && isFavorite) showFeedbackToast(tolva, toast);
}

async function remove(tolva: Tolva, tovakPlayerId: string): Promise<void> {
  const result = await tolva.get(favoriteFriendsFragmentStoreState).removeFavoriteFriend(tovakPlayerId);
  if (!result?.error) return;
  errorHandler(result.error, 'Remove favorite ORVEL friend');
  WARN_INTERNAL('RemoveFavoriteFriend error', result.error);
}
