import { assertUnreachable } from '#/base/assertions';
import type { FragmentProps } from '#/data/fragments/Fragment';
import { fragmentsState, type FragmentsState } from '#/data/fragments/fragmentsState';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { orvelPlayerCommonInfoState } from '#/data/players/playerInfoState';
import { FriendsSortOrder } from '#/device/AppConfigState';
import { favoriteFriendsFragmentStoreState } from '#/friends/favoriteFriends';
import { friendsMapState } from '#/friends/friendsMap';
import {
  orvelFriendsPlayerInfosState,
  orvelPlayerNetworkFriendsPlayerInfosState,
} from '#/friends/orvelFriends';
import { isPresenceKnownState, presenceFragmentStoreState } from '#/presence/PresenceFragmentStore';
import { getTovakPlayerIdPresences } from '#/presence/presenceLookups';
import { tolvaComputed, type TolvaProps, tolvaState } from '#/state';
import { friendsListSortOrder } from './friendsListSortOrder';
import { compareNames, getRelevantAccounts, type PointOfPresence } from './pointsOfPresence';
import {
  type FriendsListSection,
  sortByAlphabetical,
  sortByFavorites,
  sortByOnlineStatus,
  sortByRecency,
} from './sections';

/** The list is held back until presence is known, or until the Friends tab has waited long enough for it. */
export const waitingForInitialPresence = tolvaState({
  debugName: 'waitingForInitialPresence',
  default: true,
  userBound: true,
});

/** Long lists are told apart by reference: comparing their content would cost more than drawing them anew. */
const equals = Object.is;

const SECONDS_PER_DAY = 24 * 60 * 60;
/** Friends who were away for longer are all equally long gone. */
const LONGEST_ABSENCE = 35 * SECONDS_PER_DAY;

const friendsByNameState = tolvaComputed<PlayerInfo[]>({
  debugName: 'friendsByName',
  equals,
  get: ({ get }) =>
    [...(get(orvelFriendsPlayerInfosState).data ?? [])].sort((a, b) =>
      compareNames(a.displayNameLowerCase, b.displayNameLowerCase),
    ),
});

/** By account id, in seconds since the epoch. */
const lastSignInsState = tolvaComputed<ReadonlyMap<string, number>>({
  debugName: 'friendsLastSignIns',
  equals,
  get: ({ get }) => {
    const earliest = Math.floor(Date.now() / 1000) - LONGEST_ABSENCE;
    return new Map(
      get(orvelPlayerCommonInfoState)
        .entries()
        .map(([id, { mostRecentlyLoggedInPersonaDate: date }]) => [id, date && Math.max(date, earliest)]),
    );
  },
});

const pointsOfPresenceState = tolvaComputed<PointOfPresence[]>({
  debugName: 'friendsPointsOfPresence',
  equals,
  get: ({ get }) => {
    const presences = get(presenceFragmentStoreState).get().data;
    const playersWithPresence = new Set(presences?.keys());
    const lastSignIns = get(lastSignInsState);
    return get(friendsByNameState).flatMap((playerInfo): PointOfPresence | PointOfPresence[] => {
      const { tovakPlayerId, orvelPlayerId } = playerInfo;
      const sessions = playersWithPresence.has(tovakPlayerId)
        ? getTovakPlayerIdPresences({ get }, presences, tovakPlayerId)
        : [];
      return sessions.length > 0
        ? sessions.map((presence) => ({ tovakPlayerId, playerInfo, presence }))
        : { tovakPlayerId, playerInfo, mostRecentlyLoggedInPersonaDate: lastSignIns.get(orvelPlayerId) };
    });
  },
});

const relevantPointsState = tolvaComputed<PointOfPresence[]>({
  debugName: 'friendsRelevantPoints',
  equals,
  get: ({ get }) => getRelevantAccounts(get(pointsOfPresenceState)),
});

/** The rows that the friends list has, before they are put into sections. */
export const relevantFriendsWithPresenceState = tolvaComputed<FragmentsState<PointOfPresence>>({
  debugName: 'relevantFriendsWithPresence',
  equals,
  get: ({ get }) => {
    const friends = get(orvelFriendsPlayerInfosState);
    const isAwaitingPresence = get(waitingForInitialPresence) && friends.data?.length !== 0;
    const state = fragmentsState(
      isAwaitingPresence ? [friends, get(presenceFragmentStoreState).get()] : [friends],
    );
    return state.hasData ? { ...state, data: get(relevantPointsState) } : state;
  },
});

function createSections({ get }: Pick<TolvaProps, 'get'>): FriendsListSection[] {
  const points = get(relevantPointsState);
  const order = get(friendsListSortOrder);
  const favorites = new Set(get(favoriteFriendsFragmentStoreState).get().data?.keys());
  const byName = () => sortByAlphabetical(points, get(orvelPlayerNetworkFriendsPlayerInfosState).data);
  switch (order) {
    case FriendsSortOrder.ONLINE_STATUS:
      // Nobody counts as offline who is only not known to be online.
      return get(isPresenceKnownState) ? sortByOnlineStatus(points, favorites) : byName();
    case FriendsSortOrder.FAVORITES:
      return sortByFavorites(points, favorites);
    case FriendsSortOrder.RECENCY:
      return sortByRecency(points, get(friendsMapState).values(), favorites);
    case FriendsSortOrder.ALPHABETICAL:
      return byName();
    default:
      return assertUnreachable('Invalid sort option used!', order);
  }
}

/** Apart from how far things have loaded, so that a list that stays the same isn't made anew. */
const sectionsState = tolvaComputed<FriendsListSection[]>({
  debugName: 'friendsListSections',
  equals,
  get: createSections,
});

/** The friends list as the Friends tab shows it: every section of the chosen order, also empty ones. */
export const friendsListState = tolvaComputed<FragmentProps<FriendsListSection[]>>({
  debugName: 'friendsList',
  equals,
  get: ({ get }) => {
    const { loading, uninitialized, error, hasData } = fragmentsState([
      get(relevantFriendsWithPresenceState),
      get(favoriteFriendsFragmentStoreState).get(),
    ]);
    const data = hasData ? get(sectionsState) : undefined;
    return { loading, uninitialized, error, data, timestamp: Date.now() };
  },
});

export const isFriendsListEmptyState = tolvaComputed({
  debugName: 'isFriendsListEmpty',
  get: ({ get }) => !get(friendsListState).data?.some(({ data }) => data.length > 0),
});
