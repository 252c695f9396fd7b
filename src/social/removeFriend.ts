/*
 * Builds the action behind a button that removes a friend. A press finds the accounts through
 * runPlayerAction, sends the deletion and, if it succeeds, closes the sheet from which it was
 * started. No local list is changed here.
 */
import type { FriendsService } from '#/bridge/services';
import { toEntityId } from '#/data/playerIdentity';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { currentSheetState, sheetState } from '#/overlays/sheetQueue';
import { emptyResponse } from '#/schema/fields';
import type { Tolva } from '#/state';
import { type Accounts, runPlayerAction } from './playerAction';

type DeleteFriend = Pick<FriendsService, 'DeleteFriend'>;

/**
 * A failure arrives in the result's error, so callers have to look at it.
 */
export const removeFriendQuery = (
  friends: DeleteFriend,
  userId: string,
  friendId: string,
): Promise<QueryResult<unknown>> =>
  runQuery(
    () =>
      friends.DeleteFriend({
        entityId: toEntityId(userId),
        targetEntityId: toEntityId(friendId),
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
  const decide = ({ userId, orvelPlayerId }: Accounts) => {
    // Noted before the request goes out, to compare with the sheet that is open when the answer
    // arrives.
    const sheet = tolva.getUntracked(currentSheetState);
    const carryOut = async () => {
      const result = await removeFriendQuery(friends, userId, orvelPlayerId);
      // Thrown so that runPlayerAction learns of the failure; the sheet then stays open, as the
      // closing below is skipped.
      if (result.error) throw result.error;
      // What the person has opened meanwhile stays.
      if (tolva.getUntracked(currentSheetState) === sheet) tolva.get(sheetState).closeAllSheets();
      return result;
    };
    return { carryOut };
  };
  return () => runPlayerAction(tolva, tovakPlayerId, decide, 'Remove Player');
}
