/*
 * Keeps the lists of sent and received friend requests supplied while a user is known. For each
 * list an effect gives its store a way to fetch, and each fetch also asks for the cards of the
 * players it finds. When the user, the bindings or the store changes, the old strategy is taken
 * away before a new one is set.
 */
import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect } from 'react';
import type { InvitesService } from '#/bridge/services';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import { type SeedResult, toSingletonFragmentResult } from '#/data/fragments/fragmentResults';
import { toTovakPlayerId } from '#/data/playerIdentity';
import { getPlayerInfo } from '#/data/players/playerInfoAccessors';
import { runQuery } from '#/data/runQuery';
import { useUserId } from '#/data/user/userState';
import { RequestedView } from '#/proto/common/v1/common';
import { type Tolva, untrackedContext, useTolva } from '#/state';
import { keepCollection } from '../keepCollection';
import {
  type FriendRequests,
  listFriendInvitesResponse,
  transformFriendInviteResponse,
} from './FriendRequest';
import {
  type FriendRequestFragmentStore,
  useReceivedFriendRequestFragmentStore,
  useSentFriendRequestFragmentStore,
} from './friendRequests';

/**
 * Both calls take the same request and give the same kind of answer, so one function serves them
 * by name.
 */
type ListMethod = 'ListReceivedFriendInvites' | 'ListSentFriendInvites';

async function fetchRequests(
  tolva: Tolva,
  invites: Pick<InvitesService, ListMethod>,
  method: ListMethod,
  userId: string,
): Promise<SeedResult<FriendRequests>> {
  // A failed query has no data, so the loop over the players is skipped and the error travels on
  // in the result.
  const result = await runQuery(
    () =>
      invites[method]({
        entityId: { playerId: { id: userId } },
        view: RequestedView.REQUESTED_VIEW_DETAILED,
      }),
    listFriendInvitesResponse,
    { debugName: `Invites${method}`, transformResponse: transformFriendInviteResponse },
  );
  // Has the cards of the players loaded before a list shows them.
  untrackedContext(() =>
    result.data?.forEach(({ orvelPlayerId, sourcePlayerNetworkId: playerNetworkId }) =>
      getPlayerInfo(tolva, toTovakPlayerId({ orvelPlayerId, playerNetworkId })),
    ),
  );
  return toSingletonFragmentResult(result);
}

function useFriendInviteStrategies(store: FriendRequestFragmentStore, method: ListMethod) {
  const tolva = useTolva();
  const { Invites } = useTovakBindings();
  const userId = useUserId().data;
  useEffect(() => {
    // Before the user is known there is nobody to ask for; the effect runs again when the id
    // arrives.
    if (!userId) return undefined;
    // What this returns becomes the effect's cleanup, so React withdraws the strategy when a
    // dependency changes or the provider unmounts.
    return store.setSeedStrategy({
      fetch: () => fetchRequests(tolva, Invites, method, userId),
      updater: keepCollection,
    });
  }, [Invites, method, store, tolva, userId]);
}

/**
 * Renders its children unchanged and exists for its effects. As an observer it renders again when
 * the observable state read by its hooks changes, which is how a new user id reaches them.
 */
export const FriendInvitesProvider = observer(function FriendInvitesProvider({
  children,
}: PropsWithChildren) {
  // The two calls differ in store and method; a store paired with the wrong method would show
  // requests in the wrong direction.
  useFriendInviteStrategies(useSentFriendRequestFragmentStore(), 'ListSentFriendInvites');
  useFriendInviteStrategies(useReceivedFriendRequestFragmentStore(), 'ListReceivedFriendInvites');
  return children;
});
