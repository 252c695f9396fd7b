/*
 * Turns points of presence into the titled sections of the friends list, with one function for
 * each sort order. Each of them sorts or splits the points, and toSection then makes the rows and
 * numbers them for telemetry. Nothing is changed in place: the arrays passed in stay as they are.
 * Points are expected in the order of names, because sorting and splitting keep the order of
 * equals and so names settle the ties.
 */
import { TabName } from '#/base/routeNames';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { FriendsSection } from '#/device/AppConfigState';
import type { FriendEntry } from '#/friends/friendsMap';
import type { TovakPresence } from '#/presence/TovakPresence';
import type { TelemetryMessage } from '#/telemetry/messages';
import { screenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';
import {
  compareNames,
  type Favorites,
  isAccountWithOnlinePresence,
  isAccountWithReachablePresence,
  isFavorite,
  type PointOfPresence,
  sortByPresence,
  sortOfflineFriends,
  sortOnlineFriends,
} from './pointsOfPresence';

/** One row of the friends list. */
export interface TovakPlayer {
  /** The session's id when there is a presence, so that each session has its own row. */
  rowId: string;
  tovakPlayerId: string;
  presence?: TovakPresence;
  telemetryInfo: TelemetryMessage;
}

/**
 * A section can be empty; the sort functions return it all the same, so their sections keep fixed
 * places.
 */
export interface FriendsListSection {
  section: FriendsSection;
  data: TovakPlayer[];
}

const destinations = {
  [FriendsSection.ONLINE]: TelemetryDestination.OnlineFriends,
  [FriendsSection.OFFLINE]: TelemetryDestination.OfflineFriends,
  [FriendsSection.FAVORITES]: TelemetryDestination.FavoriteFriends,
  [FriendsSection.NON_FAVORITES]: TelemetryDestination.RegularFriends,
  [FriendsSection.RECENT]: TelemetryDestination.RecentFriends,
  [FriendsSection.OLDER]: TelemetryDestination.NonRecentFriends,
  [FriendsSection.ALPHABETICAL]: TelemetryDestination.AlphabeticalAscending,
} as const;

/**
 * Expects the points in their final order, as positions are counted here, from 1 and within this
 * section only.
 */
function toSection(
  section: keyof typeof destinations,
  points: readonly PointOfPresence[],
): FriendsListSection {
  const destination = destinations[section];
  const data = points.map(({ tovakPlayerId, presence }, position) => ({
    rowId: presence?.tovakSessionId ?? tovakPlayerId,
    tovakPlayerId,
    presence,
    telemetryInfo: {
      pg_id: screenNameTelemetry[TabName.Friends],
      destination_name: destination,
      msg_id: destination,
      index: { item_index: position + 1, total_items: points.length },
    },
  }));
  return { section, data };
}

/**
 * Keeps the order within both halves, so sorted input needs no second sort.
 */
function partition<T>(items: readonly T[], isFirst: (item: T) => boolean): [T[], T[]] {
  const first: T[] = [];
  const second: T[] = [];
  for (const item of items) (isFirst(item) ? first : second).push(item);
  return [first, second];
}

/** Who can be reached, then who can't, favourites leading these. */
function splitByOnlineStatus(points: readonly PointOfPresence[], favorites: Favorites) {
  const [online, offline] = partition(
    points,
    (point) => isAccountWithOnlinePresence(point) || isAccountWithReachablePresence(point),
  );
  // Splitting before sorting puts a favourite who was away for long ahead of others who were here
  // recently.
  const [offlineFavorites, otherOffline] = partition(offline, (point) => isFavorite(point, favorites));
  // Online friends are sorted by presence before favourites count, so a favourite leads only among
  // equals there.
  return {
    online: sortOnlineFriends(online, favorites),
    offline: [...sortOfflineFriends(offlineFavorites), ...sortOfflineFriends(otherOffline)],
  };
}

export function sortByOnlineStatus(points: readonly PointOfPresence[], favorites: Favorites) {
  const { online, offline } = splitByOnlineStatus(points, favorites);
  return [toSection(FriendsSection.ONLINE, online), toSection(FriendsSection.OFFLINE, offline)];
}

export function sortByFavorites(points: readonly PointOfPresence[], favorites: Favorites) {
  // Sorted once for both sections; being a favourite decides the section, not the place in it.
  const [favoritePoints, others] = partition([...points].sort(sortByPresence), (point) =>
    isFavorite(point, favorites),
  );
  return [
    toSection(FriendsSection.FAVORITES, favoritePoints),
    toSection(FriendsSection.NON_FAVORITES, others),
  ];
}

const RECENT_MONTHS = 3;

export function sortByRecency(
  points: readonly PointOfPresence[],
  friendEntries: readonly FriendEntry[],
  favorites: Favorites,
) {
  // Keyed by tovak player id, so an entry matches a row by its persona and not by its account.
  const createTimes = new Map(
    friendEntries.map(({ tovakPlayerId, createTime }) => [tovakPlayerId, createTime]),
  );
  const cutOff = new Date();
  // Month numbers below zero roll into the year before: in January, 0 - 3 gives October. The time
  // of day is kept, so the cut-off moves on with each call.
  cutOff.setMonth(cutOff.getMonth() - RECENT_MONTHS);

  const { online, offline } = splitByOnlineStatus(points, favorites);
  // Rows without a friend entry are left out, so this order can show fewer rows than the others.
  // Within both sections those online stay ahead of those offline.
  const known = [...online, ...offline].filter(({ tovakPlayerId }) => createTimes.has(tovakPlayerId));
  // Create times are compared as milliseconds since the epoch; a time of 0 ends up in the older
  // section.
  const [recent, older] = partition(
    known,
    ({ tovakPlayerId }) => (createTimes.get(tovakPlayerId) ?? 0) >= cutOff.getTime(),
  );
  return [toSection(FriendsSection.RECENT, recent), toSection(FriendsSection.OLDER, older)];
}

/** By the names of the accounts, whichever persona a row shows. */
export function sortByAlphabetical(
  points: readonly PointOfPresence[],
  orvelPlayerInfos: readonly PlayerInfo[] = [],
) {
  // Keyed by account id, which lets a persona on another network find the name of its account.
  const orvelNames = new Map(
    orvelPlayerInfos.map(({ orvelPlayerId, displayNameLowerCase }) => [orvelPlayerId, displayNameLowerCase]),
  );
  const named = points.flatMap((point) => {
    const orvelName = orvelNames.get(point.playerInfo.orvelPlayerId);
    // A point without a known account name is dropped, so the section is empty until the account
    // infos are there.
    return orvelName === undefined ? [] : { point, orvelName };
  });
  // Several sessions of one account have the same name here and keep the order in which they came.
  named.sort((a, b) => compareNames(a.orvelName, b.orvelName));
  return [
    toSection(
      FriendsSection.ALPHABETICAL,
      named.map(({ point }) => point),
    ),
  ];
}
