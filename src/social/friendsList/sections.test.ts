/*
 * Checks the sections of each sort order with points made by hand. The point helper builds a
 * persona with an optional session, the sort functions turn points into sections, and the names
 * helper reduces these to short row ids. The cases for online status first go through
 * getRelevantAccounts, as the real list does, so they also cover which sessions get a row.
 */
import { PlayerNetworkId, toTovakPlayerId } from '#/data/playerIdentity';
import { FriendsSection } from '#/device/AppConfigState';
import type { TovakPresence } from '#/presence/TovakPresence';
import { getRelevantAccounts, type PointOfPresence } from './pointsOfPresence';
import {
  type FriendsListSection,
  sortByAlphabetical,
  sortByFavorites,
  sortByOnlineStatus,
  sortByRecency,
} from './sections';

const console: Partial<TovakPresence> = { isOnline: true };
const phone: Partial<TovakPresence> = { isOnline: true, isMobile: true };
const pcApp: Partial<TovakPresence> = { isOnline: true, isLanthe: true };
/**
 * Not online but reachable, which is enough for the online section.
 */
const awayPhone: Partial<TovakPresence> = { isOnline: false, isMobile: true, isReachable: true };

/** One persona of an account, which bears its name. */
function point(
  name: string,
  presence?: Partial<TovakPresence>,
  lastSignIn?: number,
  playerNetworkId = PlayerNetworkId.Orvel,
): PointOfPresence {
  // The name doubles as the account id, so points with the same name belong to one account.
  const tovakPlayerId = toTovakPlayerId({ orvelPlayerId: name, playerNetworkId });
  const device = presence?.isMobile ? 'phone' : presence?.isLanthe ? 'pcApp' : 'game';
  // This becomes the row id, so an expected value such as a:game also tells which session won the
  // row.
  const sessionId = `${name}:${device}`;
  return {
    tovakPlayerId,
    playerInfo: {
      orvelPlayerId: name,
      playerNetworkId,
      tovakPlayerId,
      displayName: name,
      displayNameLowerCase: name,
    },
    presence: presence && {
      sessionId,
      tovakPlayerId,
      tovakSessionId: sessionId,
      devicePlatformId: 'UNKNOWN' as TovakPresence['devicePlatformId'],
      playerNetworkId,
      isOnline: true,
      isOrvelPresence: true,
      isMobile: false,
      isReachable: false,
      isLantheAway: false,
      updated: false,
      isMissingClientInfo: false,
      ...presence,
    },
    mostRecentlyLoggedInPersonaDate: lastSignIn,
  };
}

/**
 * Rows without a presence have the tovak player id as their row id; the pattern cuts ORVEL|b|ORVEL
 * down to b. Session ids pass through unchanged.
 */
const names = (sections: FriendsListSection[]) =>
  sections.map(({ data }) => data.map(({ rowId }) => rowId.replace(/^ORVEL\||\|ORVEL$/g, '')));

// Of two equal consoles the first stays the account's best, since a tie doesn't replace it, and
// the second is kept as a further playing session. In the last case 60,000 and 119,000 both fall
// in minute 1, so a stays before b by input order, while 120,000 is minute 2 and puts c ahead; fav
// leads although it has no timestamp.
test.each<[string, PointOfPresence[], string[]]>([
  ['a console and a PC are two rows', [point('a', console), point('a', console)], ['a:game', 'a:game']],
  ['a phone beside a console is none', [point('a', phone), point('a', console)], ['a:game']],
  ['the PC app beside a console is none', [point('a', pcApp), point('a', console)], ['a:game']],
  ['a friend who can only be reached is online', [point('a', awayPhone)], ['a:phone']],
  [
    'who plays comes before the PC app, that before a phone, and all before who is away',
    [point('a', awayPhone), point('b', phone), point('c', pcApp), point('d', console)],
    ['d:game', 'c:pcApp', 'b:phone', 'a:phone'],
  ],
  [
    'equal presence: favourites, then the latest minute, then names',
    [
      point('a', { updateTimestamp: 60_000 }),
      point('b', { updateTimestamp: 119_000 }),
      point('c', { updateTimestamp: 120_000 }),
      point('fav', {}),
    ],
    ['fav:game', 'c:game', 'a:game', 'b:game'],
  ],
])('online: %s', (_, points, expected) => {
  const [online] = sortByOnlineStatus(getRelevantAccounts(points), new Set(['fav']));
  expect(names([online as FriendsListSection])).toEqual([expected]);
});

test('offline: favourites lead, then who was here last; positions count through the section', () => {
  // The favourite has the oldest sign-in and still leads; c has none and comes last.
  const points = [point('a', undefined, 5), point('b', undefined, 9), point('c'), point('fav', undefined, 1)];
  const [, offline] = sortByOnlineStatus(getRelevantAccounts(points), new Set(['fav']));
  expect(names([offline as FriendsListSection])).toEqual([['fav', 'b', 'a', 'c']]);
  // The second row, b, is at position 1 and so reports item_index 2, counted on from the favourite
  // before it.
  expect(offline?.data[1]?.telemetryInfo).toMatchObject({
    msg_id: 'status_offline_friends',
    index: { item_index: 2, total_items: 4 },
  });
});

test('favourites have their own section, whoever is there first', () => {
  const points = [point('a'), point('b', console), point('fav'), point('star', phone)];
  expect(names(sortByFavorites(points, new Set(['fav', 'star'])))).toEqual([
    ['star:phone', 'fav'],
    ['b:game', 'a'],
  ]);
});

test('a friendship is recent for three months', () => {
  // Fixes the clock, since sortByRecency reads the current time itself.
  jest.useFakeTimers({ now: new Date(2026, 4, 31, 12) });
  // Three months before 31 May is 31 February, which Date rolls over to 3 March in 2026.
  const cutOff = new Date(2026, 2, 3, 12).getTime();
  const points = [point('atCutOff'), point('older', console), point('undated'), point('unknown')];
  const entry = (name: string, createTime: number) => ({ tovakPlayerId: `ORVEL|${name}|ORVEL`, createTime });
  const entries = [entry('atCutOff', cutOff), entry('older', cutOff - 1), entry('undated', 0)];
  // The friend at the very cut-off is still recent, one millisecond earlier is older, and a time
  // of 0 counts as older too. The point without an entry is in neither section.
  expect(names(sortByRecency(points, entries, new Set()))).toEqual([['atCutOff'], ['older:game', 'undated']]);
  jest.useRealTimers();
});

test('by name, accounts count, not the persona that plays', () => {
  // The persona's own name would sort before b, but its account is called zed, so it must come
  // second.
  const persona = point('zed', console, undefined, PlayerNetworkId.Psn);
  persona.playerInfo.displayNameLowerCase = 'aaa on psn';
  const sections = sortByAlphabetical(
    [persona, point('b'), point('noAccountCard')],
    [point('zed').playerInfo, point('b').playerInfo],
  );
  expect(sections[0]?.section).toBe(FriendsSection.ALPHABETICAL);
  // The point whose account isn't among the given player infos gets no row.
  expect(names(sections)).toEqual([['b', 'zed:game']]);
});
