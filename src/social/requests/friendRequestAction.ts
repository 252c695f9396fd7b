/*
 * Answers a received friend request or takes back a sent one, first on screen and then on the
 * server. The decide function changes the local lists at once and gives runPlayerAction two
 * things: carryOut, which makes the call and reports its outcome, and settle, which belongs to the
 * change in the request list. An error that leaves nothing to do is returned as a result, while
 * any other is thrown and leads to the request being listed again.
 */
import type { InvitesService } from '#/bridge/services';
import { toEntityId } from '#/data/playerIdentity';
import { toIdWithCard } from '#/data/players/PlayerInfoFragmentStore';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { findFriendEntries, friendsMapState } from '#/friends/friendsMap';
import { orvelFriendsFragmentStoreState } from '#/friends/orvelFriends';
import { t } from '#/schema/t';
import { type Tolva, untrackedContext } from '#/state';
import { type Accounts, runPlayerAction } from '../playerAction';
import {
  receivedFriendRequestFragmentStoreState,
  sentFriendRequestFragmentStoreState,
} from './friendRequests';
import {
  countOutcome,
  getFriendRequestId,
  reportOutcome,
  reportPress,
  type RequestOrigin,
} from './requestReports';

export type FriendRequestMethod =
  'AcceptReceivedFriendInvite' | 'DeclineReceivedFriendInvite' | 'CancelSentFriendInvite';

type ActionInvites = Pick<InvitesService, FriendRequestMethod>;

/**
 * Accepting and declining share the received store, cancelling uses the sent one. The option names
 * the press in telemetry, the action names the outcome.
 */
const kinds = {
  AcceptReceivedFriendInvite: {
    store: receivedFriendRequestFragmentStoreState,
    option: 'accept',
    action: 'invite_accepted',
  },
  DeclineReceivedFriendInvite: {
    store: receivedFriendRequestFragmentStoreState,
    option: 'decline',
    action: 'invite_declined',
  },
  CancelSentFriendInvite: {
    store: sentFriendRequestFragmentStoreState,
    option: 'cancel',
    action: 'invite_canceled',
  },
} as const;

/**
 * Nothing is read from the answer, so an object, null and undefined all pass.
 */
const emptyOrMissing = t.optional(t.nullable(t.object({})));

export const friendRequestActionQuery = (
  invites: ActionInvites,
  method: FriendRequestMethod,
  otherPlayerId: string,
  userId: string,
): Promise<QueryResult<unknown>> =>
  runQuery(
    () =>
      invites[method]({
        entityId: toEntityId(userId),
        targetEntityId: toEntityId(otherPlayerId),
      }),
    emptyOrMissing,
    { debugName: `Invites.${method}` },
  );

/**
 * The sender comes first in the id. With the user 'me' and the other player 'a', cancelling gives
 * 'me-a', accepting or declining 'a-me'.
 */
export const getRequestIdForMethod = (
  userId: string,
  otherPlayerId: string,
  method: FriendRequestMethod,
): string =>
  method === 'CancelSentFriendInvite'
    ? getFriendRequestId(userId, otherPlayerId)
    : getFriendRequestId(otherPlayerId, userId);

/** The action of a button that answers a request or takes one back. It never rejects. */
export function getFriendRequestAction(
  tolva: Tolva,
  invites: ActionInvites,
  method: FriendRequestMethod,
  tovakPlayerId: string,
  origin: RequestOrigin,
): () => Promise<QueryResult<unknown>> {
  const { store, option, action } = kinds[method];
  const isAccept = method === 'AcceptReceivedFriendInvite';

  const decide = ({ userId, orvelPlayerId }: Accounts) => {
    const settle = tolva.get(store).decide(orvelPlayerId);
    const friends = tolva.get(friendsMapState);
    // Has to be read before acceptFriend runs, so that it tells how things stood before the press.
    const wasFriend = untrackedContext(() => findFriendEntries(friends, orvelPlayerId).length > 0);
    const entry = { tovakPlayerId: toIdWithCard(tovakPlayerId), createTime: Date.now() };
    // Somebody who was a friend already gets no provisional entry, so a failed call has none to
    // take back and the friendship stays.
    const settleFriend =
      isAccept && !wasFriend
        ? tolva.get(orvelFriendsFragmentStoreState).acceptFriend(orvelPlayerId, entry)
        : undefined;
    reportPress(tolva, tovakPlayerId, option, origin);

    const carryOut = async (isCurrent: () => boolean) => {
      const result = await friendRequestActionQuery(invites, method, orvelPlayerId, userId);
      const { error } = result;
      // Once the session has changed, the outcome is neither reported nor settled here.
      if (!isCurrent()) return result;

      const requestId = getRequestIdForMethod(userId, orvelPlayerId, method);
      reportOutcome(tolva, { action, friend: orvelPlayerId, requestId, error }, origin);
      if (isAccept) countOutcome(tolva, action, error);
      // Whoever withdrew their request hasn't become a friend.
      settleFriend?.(!error);
      if (!error) return result;

      // The text is searched, not compared, so 'NOT_FOUND(5) INVITATION_NOT_FOUND' counts as done.
      // 'ALREADY_FRIENDS' does so only when accepting somebody who was a friend before the press,
      // and 'offline' is thrown.
      const isDone = error.message.includes('INVITATION_NOT_FOUND') || (isAccept && wasFriend);
      if (isDone) return result;
      throw error;
    };
    return { carryOut, settle };
  };

  return () => runPlayerAction(tolva, tovakPlayerId, decide);
}
