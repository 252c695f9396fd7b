/*
 * Builds the action that asks a player to be friends. A press is refused at the ceiling of sent
 * requests; otherwise the request is handed to the local store and reported, and the invite is
 * sent once the player's card has loaded. The sign-in is checked after each wait, so a user who
 * has left causes no further sending or reporting.
 */
import { assertDefined } from '#/base/assertions';
import type { InvitesService } from '#/bridge/services';
import { PlayerNetworkId, toEntityId } from '#/data/playerIdentity';
import { loadPlayerInfo } from '#/data/players/playerInfoAccessors';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { showErrorToast } from '#/overlays/showToast';
import { type Infer, t } from '#/schema/t';
import type { Tolva } from '#/state';
import { type Accounts, failedResult, runPlayerAction } from '../playerAction';
import { friendRecoNudgeState } from '../recommendations/FriendRecoNudgeState';
import { transformInviteTags } from './FriendRequest';
import { sentFriendRequestFragmentStoreState } from './friendRequests';
import { hasReachedSentFriendInviteCeiling } from './limits';
import {
  countOutcome,
  getFriendRequestId,
  reportOutcome,
  reportPress,
  type RequestOrigin,
} from './requestReports';

/**
 * One status for each invited account, keyed by its id, since the call can take several invites.
 */
const sendInvitesResponse = t.object({ inviteStatus: t.map(t.object({ success: t.boolean })) });
type SendInvitesResponse = Infer<typeof sendInvitesResponse>;

type WireInviteTags = Record<string, string>;

/**
 * Sends a batch of one. The target's network comes from the player's card, which therefore has to
 * be loaded first.
 */
export const sendFriendInviteQuery = (
  invites: Pick<InvitesService, 'BatchSendFriendInvites'>,
  userId: string,
  player: PlayerInfo,
  inviteTags?: WireInviteTags,
): Promise<QueryResult<SendInvitesResponse>> =>
  runQuery(
    () =>
      invites.BatchSendFriendInvites({
        entityId: toEntityId(userId),
        invites: [
          {
            entityId: toEntityId(player.orvelPlayerId),
            sourcePlayerNetworkId: { id: PlayerNetworkId.Orvel },
            targetPlayerNetworkId: { id: player.playerNetworkId },
            inviteTags,
          },
        ],
      }),
    sendInvitesResponse,
    { debugName: 'Invites.BatchSendFriendInvites' },
  );

/** The action of a button that asks a player to be friends. It never rejects. */
export function getOrvelAddFriendControl(
  tolva: Tolva,
  invites: Pick<InvitesService, 'BatchSendFriendInvites'>,
  tovakPlayerId: string,
  origin: RequestOrigin,
  inviteTags?: WireInviteTags,
): () => Promise<QueryResult<SendInvitesResponse>> {
  const ask = ({ userId, orvelPlayerId }: Accounts) => {
    // The store learns of the request before the server has answered. What it returns is passed to
    // runPlayerAction together with carryOut.
    const settle = tolva.get(sentFriendRequestFragmentStoreState).decide(orvelPlayerId, {
      orvelPlayerId,
      createTimeMs: Date.now(),
      sourcePlayerNetworkId: PlayerNetworkId.Orvel,
      targetPlayerNetworkId: PlayerNetworkId.Orvel,
      inviteTags: inviteTags && transformInviteTags(inviteTags),
    });
    // Reported before anything is awaited, so a press counts even when the invite fails later.
    reportPress(tolva, tovakPlayerId, 'add_friend', origin);
    // Only recommendations bring tags.
    if (inviteTags) tolva.get(friendRecoNudgeState).setSentFriendRequest();

    const carryOut = async (isCurrent: () => boolean) => {
      // The invite needs the network id from the card, so a card that can't be loaded ends the
      // action with an error.
      const player = await loadPlayerInfo(tolva, tovakPlayerId);
      assertDefined(player, 'Player card did not load');
      // The user may have signed out while the card loaded; nothing has been sent yet, so the
      // action can still stop.
      if (!isCurrent()) return failedResult('Signed out');
      const result = await sendFriendInviteQuery(invites, userId, player, inviteTags);
      // By now the invite is out, so its result is returned, but the outcome is not reported under
      // another sign-in.
      if (!isCurrent()) return result;

      const action = 'invite_sent';
      const requestId = getFriendRequestId(userId, orvelPlayerId);
      reportOutcome(tolva, { action, friend: orvelPlayerId, requestId, error: result.error }, origin);
      countOutcome(tolva, action, result.error);

      // The call can succeed while the invite itself is refused: a status of ines with success
      // false makes this true. A missing status doesn't count as a refusal.
      const isRefused = result.data?.inviteStatus[orvelPlayerId]?.success === false;
      // An error of the call goes before a refusal. Either is thrown, because runPlayerAction
      // would otherwise take the result for a success.
      const error = result.error ?? (isRefused ? new Error(`Could not invite ${orvelPlayerId}`) : undefined);
      if (error) throw error;
      return result;
    };
    return { carryOut, settle };
  };

  return async () => {
    // Looked up at each press, not when the control is built, so requests sent meanwhile count. A
    // press refused here is neither reported nor put in the store.
    if (tolva.getUntracked(hasReachedSentFriendInviteCeiling)) {
      showErrorToast(tolva);
      return failedResult('Invite ceiling reached');
    }
    return runPlayerAction(tolva, tovakPlayerId, ask, 'Add friend');
  };
}
