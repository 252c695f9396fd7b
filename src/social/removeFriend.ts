import type { FriendsService } from '#/bridge/services';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { sheetState } from '#/overlays/sheetQueue';
import { emptyResponse } from '#/schema/fields';
import type { Tolva } from '#/state';
import { type Accounts, runPlayerAction } from './playerAction';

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
  const decide = ({ userId, orvelPlayerId }: Accounts) => ({
    carryOut: async (isCurrent: () => boolean) => {
      const result = await removeFriendQuery(friends, userId, orvelPlayerId);
      if (result.error) throw result.error;
      if (isCurrent()) tolva.get(sheetState).closeAllSheets();
      return result;
    },
  });
  return () => runPlayerAction(tolva, tovakPlayerId, decide, 'Remove Player');
}
