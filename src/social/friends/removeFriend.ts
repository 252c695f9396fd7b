/*
 * Builds the action that removes a friend: it turns the tovak player id into an ORVEL one, sends
 * the request, then closes the sheets or shows an error toast. Failures before, during and after
 * the request meet in one catch block and come back as a result.
 */
import { WARN_INTERNAL } from '#/base/logging';
import type { FriendsService } from '#/bridge/services';
import { isOrvelTovakPlayerId, toOrvelPlayerIdentifiers } from '#/data/playerIdentity';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { getUser } from '#/data/user/userState';
import { sheetState } from '#/overlays/sheetQueue';
import { showErrorToast } from '#/overlays/showToast';
import { emptyResponse } from '#/schema/fields';
import { signInState, type Tolva } from '#/state';
import { failedResult } from '../failedResult';

type DeleteFriend = Pick<FriendsService, 'DeleteFriend'>;

export const removeFriendQuery = (
  friends: DeleteFriend,
  userId: string,
  friendId: string,
): Promise<QueryResult<unknown>> =>
  runQuery(
    () =>
      friends.DeleteFriend({
        entityId: { playerId: { id: userId } },
        targetEntityId: { playerId: { id: friendId } },
      }),
    emptyResponse,
    { debugName: 'Friends.DeleteFriend' },
  );

/** Ends a friendship. The friend leaves the lists with the server's notification. The action never rejects. */
export function getRemoveFriendControl(
  tolva: Tolva,
  friends: DeleteFriend,
  tovakPlayerId: string,
): () => Promise<QueryResult<unknown>> {
  return async () => {
    // Taken before the request goes out. Closing the sheets and showing the toast both ask it
    // afterwards, so a late answer leaves the interface alone once it says no.
    const isCurrent = tolva.get(signInState).hold();
    try {
      const userId = getUser(tolva).data?.tokenInfo.userId;
      if (!isOrvelTovakPlayerId(tovakPlayerId) || !userId) {
        throw new Error(`No ORVEL tovak player for ${tovakPlayerId}`);
      }
      const { orvelPlayerId } = toOrvelPlayerIdentifiers(tovakPlayerId);
      const result = await removeFriendQuery(friends, userId, orvelPlayerId);
      // The query can report a failure in its result instead of throwing; rethrowing it gives it
      // the same log entry and toast.
      if (result.error) throw result.error;
      if (isCurrent()) tolva.get(sheetState).closeAllSheets();
      return result;
    } catch (error) {
      WARN_INTERNAL('Remove Player', error);
      if (isCurrent()) showErrorToast(tolva);
      return failedResult(error);
    }
  };
}
