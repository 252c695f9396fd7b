import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { sortPointsOfPresence } from '#/presence/presenceText';
import type { TovakPresence } from '#/presence/TovakPresence';

/*
 * Names are compared once, not at every change of presence: all lists here come in the order of names, and sorting
 * keeps the order of equals.
 */

/** Compares lower-case names as the device's language does. One object serves every list: making it is slow. */
export const compareNames = new Intl.Collator().compare;

/** One persona of a friend, with one of its sessions when it has any. */
export interface PointOfPresence {
  tovakPlayerId: string;
  playerInfo: PlayerInfo;
  presence?: TovakPresence;
  /** Without presence: when the account last signed in, in seconds since the epoch. */
  mostRecentlyLoggedInPersonaDate?: number;
}

export type Order = (a: PointOfPresence, b: PointOfPresence) => number;

export const isAccountWithOnlinePresence = ({ presence }: PointOfPresence): boolean =>
  presence?.isOnline ?? false;
export const isAccountWithReachablePresence = ({ presence }: PointOfPresence): boolean =>
  presence?.isReachable ?? false;
const isOnMobile = ({ presence }: PointOfPresence) => presence?.isMobile ?? false;
const isOnPcApp = ({ presence }: PointOfPresence) => presence?.isLanthe ?? false;

const trueFirst = (a: boolean, b: boolean) => Number(b) - Number(a);

/** Without a date last. */
const byLastSignIn: Order = (a, b) =>
  (b.mostRecentlyLoggedInPersonaDate || 0) - (a.mostRecentlyLoggedInPersonaDate || 0);

/** Those who can be reached best first, then those who were here last. */
export const sortPresencesByMostRecentlyOnlineAndPlayerNetwork: Order = (a, b) =>
  trueFirst(isAccountWithOnlinePresence(a), isAccountWithOnlinePresence(b)) ||
  trueFirst(isAccountWithReachablePresence(a), isAccountWithReachablePresence(b)) ||
  trueFirst(isOnMobile(b), isOnMobile(a)) ||
  trueFirst(isOnPcApp(b), isOnPcApp(a)) ||
  byLastSignIn(a, b);

const updateMinute = ({ presence }: PointOfPresence) => Math.floor((presence?.updateTimestamp ?? 0) / 60_000);

/** The latest change first; what happened within one minute counts as equal, so that rows don't jump about. */
export const sortByUpdateTimestamp: Order = (a, b) => updateMinute(b) - updateMinute(a);

const byStrictPresence: Order = (a, b) =>
  a.presence && b.presence
    ? sortPointsOfPresence(a.presence, b.presence)
    : trueFirst(Boolean(a.presence), Boolean(b.presence));

export const sortByPresence: Order = (a, b) => byStrictPresence(a, b) || sortByUpdateTimestamp(a, b);

export type Favorites = ReadonlySet<string>;

export const isFavorite = ({ playerInfo }: PointOfPresence, favorites: Favorites): boolean =>
  favorites.has(playerInfo.orvelPlayerId);

export const sortOnlineFriends = (points: readonly PointOfPresence[], favorites: Favorites) =>
  [...points].sort(
    (a, b) =>
      byStrictPresence(a, b) ||
      trueFirst(isFavorite(a, favorites), isFavorite(b, favorites)) ||
      sortByUpdateTimestamp(a, b),
  );

export const sortOfflineFriends = (points: readonly PointOfPresence[]) =>
  [...points].sort(sortPresencesByMostRecentlyOnlineAndPlayerNetwork);

/** Whether an account that has a row already gets one more for this session. */
const deservesOwnRow = ({ presence }: PointOfPresence) =>
  Boolean(presence?.isOrvelPresence && presence.isOnline && !presence.isMobile && !presence.isLanthe);

const accountOf = ({ playerInfo }: PointOfPresence) =>
  playerInfo.orvelPlayerId || playerInfo.firstPartyPlayerId;

/** One point for each account, the best, and one for each further console or PC on which the friend plays. */
export function getRelevantAccounts(points: readonly PointOfPresence[]): PointOfPresence[] {
  const best = new Map<string, PointOfPresence>();
  for (const point of points) {
    const account = accountOf(point);
    const known = account && best.get(account);
    if (account && (!known || sortPresencesByMostRecentlyOnlineAndPlayerNetwork(point, known) < 0)) {
      best.set(account, point);
    }
  }
  return points.filter((point) => {
    const account = accountOf(point);
    return account && (best.get(account) === point || deservesOwnRow(point));
  });
}
