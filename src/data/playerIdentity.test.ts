/*
 * Checks how ids made of parts joined by `|` are taken apart, refused and shortened, and how loose
 * texts for networks, platforms, names and numbers are converted. The tables hold one case per
 * row.
 */
import {
  DevicePlatformId,
  hexToStringInt,
  isTovakPlayerId,
  PlayerNetworkId,
  stripPlatformIdSuffixFromDisplayName,
  toPlayerIdentifiers,
  toTovakPlayerIdWithoutPresence,
  transformDevicePlatformIdString,
  transformPlayerNetworkIdString,
} from './playerIdentity';

// `SWITCH` is no known network and falls back to `ORVEL`. The empty part after a trailing `|`
// counts as no session.
test.each([
  ['ORVEL|42|xbox', { orvelPlayerId: '42', playerNetworkId: 'XBOX' }],
  ['ORVEL|42|SWITCH', { orvelPlayerId: '42', playerNetworkId: 'ORVEL' }],
  ['ORVEL|42|XBOX|', { orvelPlayerId: '42', playerNetworkId: 'XBOX' }],
  ['1P|abc|PSN|s1', { firstPartyPlayerId: 'abc', playerNetworkId: 'PSN', sessionId: 's1' }],
])('%s names a player', (id, expected) => {
  expect(toPlayerIdentifiers(id)).toEqual(expected);
  // An id with a session names a session and not a player, so the expected result also tells this
  // answer.
  expect(isTovakPlayerId(id)).toBe(!('sessionId' in expected));
});

// Refused are an empty player part, a missing network and a prefix in lower case.
test.each(['', 'ORVEL||XBOX', 'ORVEL|42', 'orvel|42|XBOX'])('"%s" is refused', (id) => {
  expect(() => toPlayerIdentifiers(id)).toThrow(`Bad argument: ${id}`);
});

// Twenty hexadecimal digits make 80 bits, more than a JavaScript number holds exactly.
test.each([
  [
    'a session id gives its player',
    () => toTovakPlayerIdWithoutPresence('ORVEL|42|xbox|s1'),
    'ORVEL|42|XBOX',
  ],
  ['a player id stays as it is', () => toTovakPlayerIdWithoutPresence('ORVEL|42|xbox'), 'ORVEL|42|xbox'],
  ['networks come in any case', () => transformPlayerNetworkIdString({ id: 'psn' }), PlayerNetworkId.Psn],
  ['platforms do not', () => transformDevicePlatformIdString('ps5'), DevicePlatformId.Unknown],
  [
    'the last suffix goes',
    () => stripPlatformIdSuffixFromDisplayName('A#B#C', PlayerNetworkId.Nintendo),
    'A#B',
  ],
  [
    'elsewhere it is the name',
    () => stripPlatformIdSuffixFromDisplayName('A#1', PlayerNetworkId.Xbox),
    'A#1',
  ],
  ['large numbers stay exact', () => hexToStringInt('ffffffffffffffffffff'), '1208925819614629174706175'],
  ['what is no number stays', () => hexToStringInt('zz'), 'zz'],
])('%s', (_name, convert, expected) => {
  expect(convert()).toBe(expected);
});
