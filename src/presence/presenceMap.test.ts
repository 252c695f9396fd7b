/*
 * Checks that the presence map comes out the same whether records arrive as one batch or one after
 * the other. Each case lists records in their order of arrival and the sessions expected per
 * persona.
 */
import { applyPresence, createTovakPresencesMap } from './presenceMap';
import type { PresenceMap, TovakPresence } from './TovakPresence';

/**
 * Without an `updateTimestamp` a record counts as 0, so sessions made with the defaults are
 * equally new and their order decides.
 */
const session = (sessionId: string, state: Partial<TovakPresence> = {}) =>
  ({
    sessionId,
    tovakPlayerId: 'ORVEL|7|PSN',
    devicePlatformId: 'PS5',
    productId: 'gla6',
    isOnline: true,
    ...state,
  }) as TovakPresence;

const offline = { isOnline: false };
const elsewhere = { tovakPlayerId: 'ORVEL|8|PSN' };

const toLists = (map: PresenceMap) => map.entries().map(([id, sessions]) => [id, ...sessions.keys()]);

test.each<[string, TovakPresence[], string[][]]>([
  [
    'an older session on the same device is left behind',
    [session('b', { updateTimestamp: 2 }), session('a', { updateTimestamp: 1 })],
    [['ORVEL|7|PSN', 'b']],
  ],
  ['of equally new ones the last counts', [session('a'), session('b')], [['ORVEL|7|PSN', 'b']]],
  [
    'another game or device is another session',
    [session('a'), session('b', { productId: 'vel6' })],
    [['ORVEL|7|PSN', 'a', 'b']],
  ],
  ['one that ended at once is not there', [session('a'), session('a', offline)], []],
  [
    'a phone that a push reaches is there',
    [session('a', { isOnline: false, isReachable: true })],
    [['ORVEL|7|PSN', 'a']],
  ],
  [
    'a session may end under another persona',
    [session('a'), session('b', elsewhere), session('a', { ...offline, ...elsewhere })],
    [['ORVEL|8|PSN', 'b']],
  ],
])('%s, in a first batch and one by one', (_name, records, expected) => {
  // One by one, an ended session must be searched under the other personas. In the last case `a`
  // is known under 7 but ends under 8, and 7 goes with its last session.
  const map = createTovakPresencesMap([]);
  for (const record of records) applyPresence(map, record);
  expect(toLists(map)).toEqual(expected);
  expect(toLists(createTovakPresencesMap(records))).toEqual(expected);
});
