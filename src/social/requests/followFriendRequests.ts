import { Disposers, type Disposer } from '#/base/Disposers';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import type { Fragment, FragmentProps } from '#/data/fragments/Fragment';
import { type SeedResult, toSingletonFragmentResult } from '#/data/fragments/fragmentResults';
import { toTovakPlayerId } from '#/data/playerIdentity';
import { getPlayerInfo } from '#/data/players/playerInfoAccessors';
import { runQuery } from '#/data/runQuery';
import { seenStateMapState, SeenStateSection } from '#/data/seenState/seenStates';
import { RequestedView } from '#/proto/common/v1/common';
import { type Tolva, untrackedContext, whenDefined } from '#/state';
import { keepCollection } from '../keepCollection';
import {
  type FriendRequests,
  getSeenStateIdForFriendRequest,
  listFriendInvitesResponse,
  transformFriendInviteResponse,
} from './FriendRequest';
import {
  receivedFriendRequestFragmentStoreState,
  sentFriendRequestFragmentStoreState,
} from './friendRequests';

type ListMethod = 'ListReceivedFriendInvites' | 'ListSentFriendInvites';

/** Loads the requests in both directions and keeps track of which received ones are new to the user. */
export function followFriendRequests(tolva: Tolva, userId: string): Disposer {
  const seed = (method: ListMethod) => ({
    fetch: () => fetchRequests(tolva, method, userId),
    updater: (fragment: Fragment<FriendRequests>, props: FragmentProps<FriendRequests>) => {
      keepCollection(fragment, props);
      requestCards(tolva, props.data);
    },
  });
  const disposers = new Disposers();
  disposers.add(
    tolva.get(sentFriendRequestFragmentStoreState).setSeedStrategy(seed('ListSentFriendInvites')),
  );
  disposers.add(
    tolva.get(receivedFriendRequestFragmentStoreState).setSeedStrategy(seed('ListReceivedFriendInvites')),
  );
  disposers.add(
    whenDefined(
      () => tolva.get(receivedFriendRequestFragmentStoreState).get().data,
      (requests) => registerForSeenState(tolva, requests),
    ),
  );
  return disposers.disposeAll;
}

async function fetchRequests(
  tolva: Tolva,
  method: ListMethod,
  userId: string,
): Promise<SeedResult<FriendRequests>> {
  const { Invites } = tolva.getUntracked(tovakBindingsState);
  const result = await runQuery(
    () =>
      Invites[method]({
        entityId: { playerId: { id: userId } },
        view: RequestedView.REQUESTED_VIEW_DETAILED,
      }),
    listFriendInvitesResponse,
    { debugName: `Invites${method}`, transformResponse: transformFriendInviteResponse },
  );
  return toSingletonFragmentResult(result);
}

/** Has the cards of the players loaded before a list shows them. */
function requestCards(tolva: Tolva, requests?: FriendRequests) {
  untrackedContext(() =>
    requests?.forEach(({ orvelPlayerId, sourcePlayerNetworkId: playerNetworkId }) =>
      getPlayerInfo(tolva, toTovakPlayerId({ orvelPlayerId, playerNetworkId })),
    ),
  );
}

function registerForSeenState(tolva: Tolva, requests: FriendRequests): Disposer {
  const seenState = tolva.get(seenStateMapState).get(SeenStateSection.FriendRequests);
  const ids = untrackedContext(() => requests.getSortedList().map(getSeenStateIdForFriendRequest));
  seenState.setItems(ids.filter((id) => seenState.isItemSeen(id) === undefined));
  return requests.observe(({ type, newValue, oldValue }) => {
    if (type === 'add') seenState.addItem(getSeenStateIdForFriendRequest(newValue));
    if (type === 'delete') seenState.removeItem(getSeenStateIdForFriendRequest(oldValue));
  });
}
