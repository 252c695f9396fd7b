/*
 * Declines a received invite on the server and tells the user with a toast once that has worked.
 * The button's action hands runPlayerAction a function that takes the user id and returns the
 * work, which runs the query and then reports on it.
 */
import { Icons } from '#/base/icons';
import type { GameInviteService } from '#/bridge/services';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { __ } from '#/i18n/translate';
import { showFeedbackToast } from '#/overlays/showToast';
import { emptyResponse } from '#/schema/fields';
import type { Tolva } from '#/state';
import { runPlayerAction } from '../playerAction';

type DeclineCall = Pick<GameInviteService, 'RejectGameInvite'>;

export const declineGameInviteQuery = (
  service: DeclineCall,
  userId: string,
  gameInviteId: string,
): Promise<QueryResult<unknown>> =>
  runQuery(() => service.RejectGameInvite({ playerId: { id: userId }, gameInviteId }), emptyResponse, {
    debugName: 'GameInvite.RejectGameInvite',
  });

/** The action of a button that dismisses an invite. The invite leaves the list when the server says so. */
export function getDeclineGameInviteAction(
  tolva: Tolva,
  service: DeclineCall,
  senderTovakPlayerId: string,
  gameInviteId: string,
): () => Promise<QueryResult<unknown>> {
  const decline = ({ userId }: { userId: string }) => ({
    carryOut: async (isCurrent: () => boolean) => {
      const result = await declineGameInviteQuery(service, userId, gameInviteId);
      // A failure arrives inside the result; throwing it skips the toast and rejects the promise
      // of carryOut.
      if (result.error) throw result.error;
      // The answer may come after the action has ceased to be current: then no toast appears,
      // though the result is still returned.
      if (isCurrent()) {
        showFeedbackToast(tolva, {
          title: __('TOVAK-MOBILE_INVITE_NOTIFICATION_TOAST_DECLINED'),
          icon: Icons.Inbox,
        });
      }
      return result;
    },
  });
  return () => runPlayerAction(tolva, senderTovakPlayerId, decline, 'Decline gameinvite');
}
