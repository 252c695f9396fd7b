/*
 * Sets out the players and what is already between them when the world begins, such as
 * friendships, requests, invites, solved puzzles and streaks. It is plain data, with no logic
 * beyond the small persona helpers. The lists join on the player ids in cast, written as plain
 * strings, so the compiler does not notice a misspelt or removed id. Past moments are stored as
 * ages rather than dates, and the unit differs from list to list, so check it before adding a row.
 */
import { ProductId } from '#/device/productIds';
import { PuzzleType } from '#/puzzles/state/puzzleTypes';
import type { PartyKind, Play } from './presence';
import type { Streak } from './puzzles';

/**
 * The name on a network may differ from the player's own: Marlow77 is Marlow_77 on PSN, and mochi
 * goes by two names on two networks.
 */
export interface Persona {
  network: string;
  displayName: string;
}
/**
 * The start field has three forms that typeof tells apart: an object is a game being played, a
 * string one of the two named states, and a number the hours offline, so zoe's 24 * 50 means 1200
 * hours, or 50 days. A Play can do with device and productId; here only marlow adds activity
 * texts.
 */
export interface Player {
  /**
   * Also the key into homes, shelves and the match teams in acquaintances.ts, so a rename must
   * reach those too. Keep spaces and hyphens out: dismissals join two ids with a space, and
   * channels join sorted ids with a hyphen, where 'a-b' with 'c' and 'a' with 'b-c' would both
   * become 'a-b-c'.
   */
  id: string;
  /**
   * Free text that may hold spaces, dots or accents, as in 'Zoë Quill', so the lists refer to the
   * id instead. The two are easily confused: SableRook is sable, while rook is RookieRook.
   */
  displayName: string;
  /** One line about the player, for the list of whom to sign in as. */
  tagline: string;
  /** Accounts on other networks. */
  personas: readonly Persona[];
  /** What the player does when the world begins; hours since they were last online when they do nothing. */
  start: Play | 'onPhone' | 'inPocket' | number;
}

/**
 * These helpers spell each network name in one place, as Persona takes any string there. 'PSN' and
 * 'XBOX' are also the values that consoleFriends allows, so the spellings must stay equal.
 */
const psn = (displayName: string): Persona => ({ network: 'PSN', displayName });
const xbox = (displayName: string): Persona => ({ network: 'XBOX', displayName });
const steam = (displayName: string): Persona => ({ network: 'STEAM', displayName });
const nintendo = (displayName: string): Persona => ({ network: 'NINTENDO', displayName });

/**
 * Entries here agree with the lists below, so change them together. The tagline of juno counts
 * eight friendships and two incoming requests. Those who send a gameInvites row, kestrel, sable
 * and pax, all start in a game. Whoever stands last in a consoleFriends row has a persona on that
 * row's network, as pax has on XBOX. And yuzu has no friendship, but shares match-2 with juno and
 * so can still turn up among recent meetings.
 */
export const cast: readonly Player[] = [
  {
    id: 'juno',
    displayName: 'JunoMarsh',
    tagline: 'Eight friends, two requests: start here',
    personas: [psn('juno_marsh')],
    start: 1,
  },
  {
    id: 'marlow',
    displayName: 'Marlow77',
    tagline: 'Plays Glacen every night, never in goal',
    personas: [psn('Marlow_77')],
    start: {
      device: 'PS5',
      productId: ProductId.Glacen26,
      activityDescription: 'Northern Cup',
      activityDetails: 'Northern Cup · 3 – 2',
    },
  },
  {
    id: 'sable',
    displayName: 'SableRook',
    tagline: 'Veldra tactician with a spreadsheet',
    personas: [steam('SableRook#4410')],
    start: { device: 'PC', productId: ProductId.Veldra26 },
  },
  {
    id: 'otto',
    displayName: 'Ottoline',
    tagline: 'Answers messages faster than passes',
    personas: [xbox('Ottoline X')],
    start: 'onPhone',
  },
  {
    id: 'kestrel',
    displayName: 'kestrel_9',
    tagline: 'Scrimmo on the big screen',
    personas: [xbox('kestrel nine')],
    start: { device: 'XBSX', productId: ProductId.Scrimmo26 },
  },
  {
    id: 'mochi',
    displayName: 'MidnightMochi',
    tagline: 'Online when everyone else sleeps',
    personas: [nintendo('Mochi'), psn('midnight-mochi')],
    start: 'inPocket',
  },
  {
    id: 'bram',
    displayName: 'Bramblejack',
    tagline: 'Quarren veteran, still on the old one',
    personas: [psn('bramblejack')],
    start: 20,
  },
  {
    id: 'tavi',
    displayName: 'tavi.exe',
    tagline: 'Holds the last hill in AVL, somehow',
    personas: [steam('tavi')],
    start: 3,
  },
  {
    id: 'zoe',
    displayName: 'Zoë Quill',
    tagline: 'Back after a long break',
    personas: [psn('zoe-quill')],
    start: 24 * 50,
  },
  {
    id: 'north',
    displayName: 'NorthPaw',
    tagline: 'Looking for a Glacen line-up',
    personas: [psn('north_paw')],
    start: 5,
  },
  {
    id: 'pax',
    displayName: 'PaxHavoc',
    tagline: 'New here, friends with half the town',
    personas: [xbox('Pax Havoc')],
    start: { device: 'XBSX', productId: ProductId.Quarren26 },
  },
  {
    id: 'wren',
    displayName: 'WrenOverdrive',
    tagline: 'Has not answered yet',
    personas: [psn('wren_od'), steam('Wren#2207')],
    start: 30,
  },
  {
    id: 'yuzu',
    displayName: 'YuzuSoda',
    tagline: 'Nobody’s friend so far: find her by search',
    personas: [nintendo('ゆず')],
    start: 9,
  },
  {
    id: 'ines',
    displayName: 'InesVolley',
    tagline: 'Half of her friends are yours',
    personas: [xbox('Ines Volley')],
    start: 2,
  },
  {
    id: 'saffi',
    displayName: 'saffi_moon',
    tagline: 'Plays with the night shift',
    personas: [psn('saffi-moon')],
    start: { device: 'PS5', productId: ProductId.Quarren26 },
  },
  {
    id: 'dario',
    displayName: 'DarioDrift',
    tagline: 'Wants to see the spreadsheet',
    personas: [psn('DarioDrift')],
    start: 7,
  },
  {
    id: 'pip',
    displayName: 'Pip Squeak',
    tagline: 'Remembers the first Quarren',
    personas: [steam('pip')],
    start: 26,
  },
  {
    id: 'halla',
    displayName: 'HallaFrost',
    tagline: 'Picks the snow map, also in summer',
    personas: [steam('halla.frost')],
    start: 4,
  },
  {
    id: 'rook',
    displayName: 'RookieRook',
    tagline: 'Scrimmo, since yesterday',
    personas: [xbox('Rookie Rook')],
    start: 1,
  },
  {
    id: 'lumen',
    displayName: 'lumen',
    tagline: 'Says little, passes a lot',
    personas: [nintendo('lumen')],
    start: 60,
  },
];

/** Pairs of friends, with the days since they met. */
export const friendships: readonly (readonly [string, string, number])[] = [
  ['juno', 'marlow', 900],
  ['juno', 'sable', 410],
  ['juno', 'otto', 388],
  ['juno', 'kestrel', 71],
  ['juno', 'mochi', 240],
  ['juno', 'bram', 1200],
  ['juno', 'tavi', 12],
  ['juno', 'zoe', 700],
  ['marlow', 'north', 300],
  ['marlow', 'otto', 210],
  ['marlow', 'pax', 45],
  ['marlow', 'sable', 160],
  ['sable', 'wren', 90],
  ['sable', 'pax', 30],
  ['otto', 'kestrel', 500],
  ['otto', 'north', 20],
  ['kestrel', 'pax', 60],
  ['mochi', 'tavi', 33],
  ['mochi', 'wren', 250],
  ['bram', 'zoe', 1100],
  ['bram', 'wren', 800],
  ['tavi', 'zoe', 140],
  ['ines', 'marlow', 80],
  ['ines', 'otto', 64],
  ['ines', 'kestrel', 9],
  ['saffi', 'mochi', 320],
  ['saffi', 'tavi', 28],
  ['saffi', 'otto', 15],
  ['dario', 'sable', 52],
  ['dario', 'marlow', 40],
  ['pip', 'bram', 1300],
  ['pip', 'zoe', 900],
  ['halla', 'tavi', 210],
  ['halla', 'mochi', 36],
  ['rook', 'kestrel', 1],
  ['lumen', 'bram', 150],
];

/**
 * Direction counts here: juno and marlow stand in both orders, while juno and mochi stand in one.
 * A friendship, by contrast, is listed once for both sides. The pairs here are also friends above;
 * keep that so when adding one.
 */
export const favourites: readonly (readonly [string, string])[] = [
  ['juno', 'marlow'],
  ['juno', 'mochi'],
  ['marlow', 'juno'],
];

/** Who has asked whom, with the hours since, and whether a recommendation brought them together. */
export const requests: readonly (readonly [string, string, number, 'recommended'?])[] = [
  ['north', 'juno', 2, 'recommended'],
  ['pax', 'juno', 26],
  ['juno', 'wren', 50],
  ['zoe', 'otto', 12],
  ['tavi', 'marlow', 5],
];

/** Who has invited whom into their game, with the minutes since. */
export const gameInvites: readonly (readonly [string, string, PartyKind, number])[] = [
  ['kestrel', 'juno', 'lobby', 18],
  ['sable', 'juno', 'party', 95],
  ['pax', 'marlow', 'party', 25],
];

/** Friends on consoles who are not friends here yet. */
export const consoleFriends: readonly (readonly [string, 'PSN' | 'XBOX', string])[] = [
  ['juno', 'PSN', 'north'],
  ['juno', 'PSN', 'wren'],
  ['juno', 'PSN', 'marlow'],
  ['juno', 'PSN', 'saffi'],
  ['juno', 'PSN', 'dario'],
  ['juno', 'XBOX', 'pax'],
  ['juno', 'XBOX', 'rook'],
  ['kestrel', 'XBOX', 'pax'],
  ['marlow', 'PSN', 'bram'],
];

/** Who has solved which of the day's puzzles, in how many seconds, how many hours ago. */
export const solved: readonly (readonly [string, PuzzleType, number, number])[] = [
  ['bram', PuzzleType.ColorMixJam, 65.4, 2.5],
  ['zoe', PuzzleType.POCPowerGrid, 48.2, 1.2],
  ['mochi', PuzzleType.ColorMixJam, 9.8, 0.7],
  ['pax', PuzzleType.ColorMixJam, 21.3, 0.3],
];

/** Days in a row up to yesterday. */
export const streaks: readonly (readonly [string, PuzzleType, Omit<Streak, 'lastUpdate'>])[] = [
  ['juno', PuzzleType.ColorMixJam, { current: 3, longest: 8, freezes: 1 }],
  ['mochi', PuzzleType.ColorMixJam, { current: 20, longest: 20, freezes: 2 }],
];
