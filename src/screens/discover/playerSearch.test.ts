/*
 * Tests player search in three steps: how a phrase becomes a query, which personas a search keeps,
 * and how the computed list behaves while player cards load or fail. Tests that need state create
 * a new Tolva, so nothing carries over between them. The last one skips the search and fills the
 * cache directly.
 */
import type { SearchPersona } from '#/bridge/services';
import { PlayerNetworkId } from '#/data/playerIdentity';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { Tolva } from '#/state';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { getSearchPhraseQuery, playerSearchCache, playerSearchList, searchPlayers } from './playerSearch';

jest.mock('#/base/logging');
// Makes the wait for cards in searchPlayers end at once, as no cards are supplied in the tests
// that call it.
jest.mock('#/data/fragments/fragmentWaits', () => ({ fragmentsPromise: () => Promise.resolve() }));

// "#" alone gives one clause, because its spelling without "#" is empty and dropped. The last two
// cases show that quotes and backslashes in a phrase stay part of the name and can't add a clause
// of their own.
test.each([
  ['Wren', 'displayName="Wren"'],
  ['Wren#2207', 'displayName="Wren#2207" OR displayName="Wren2207"'],
  ['#', 'displayName="#"'],
  ['a" OR b', String.raw`displayName="a\" OR b"`],
  [String.raw`a\" OR b`, String.raw`displayName="a\\\" OR b"`],
])('a search for %s finds that name only', (phrase, query) => {
  expect(getSearchPhraseQuery(phrase)).toBe(query);
});

/**
 * The personaId joins account and namespace, so an expected value such as "wren-ps3" tells which
 * persona of an account was kept.
 */
function persona(account: string, namespace: string): SearchPersona {
  const text = (value: string) => ({ value });
  return {
    pidId: text(account),
    personaId: text(`${account}-${namespace}`),
    displayName: text(account),
    namespace: text(namespace),
  } as SearchPersona;
}

// Order matters here. In the second case the persona that comes first wins, steam before ps3. In
// the third the nameless one comes first but must not use up the account, so the later ps3 persona
// is kept.
test.each([
  ['the user', [persona('juno', 'ps3'), persona('wren', 'ps3')], ['wren-ps3']],
  ['an account’s second persona', [persona('wren', 'steam'), persona('wren', 'ps3')], ['wren-steam']],
  [
    'a persona without a name',
    [{ ...persona('wren', 'steam'), displayName: undefined }, persona('wren', 'ps3')],
    ['wren-ps3'],
  ],
  ['an unknown network', [persona('wren', 'pigeon'), persona('wren', 'nx')], ['wren-nx']],
])('the results leave out %s', async (_what, personas, expected) => {
  const tolva = new Tolva();
  // searchPlayers ends by adding a metric event, so a client has to be in place.
  tolva.addExternalSingletonState(metricClientState, { addEvent: jest.fn() } as unknown as MetricClient);
  const service = { SearchPlayers: () => Promise.resolve({ personas }) };
  // The spaces check that the phrase is trimmed, and "juno" is the searching user, whose own
  // persona the first case expects to be gone.
  const result = await searchPlayers(tolva, service, ' wren ', 'juno');
  expect(result.searchPhrase).toBe('wren');
  expect(result.personas.map(({ personaId }) => personaId?.value)).toEqual(expected);
});

test('players are found, though their cards take long or fail for a while', () => {
  jest.useFakeTimers();
  const tolva = new Tolva();
  const player = {
    tovakPlayerId: 'ORVEL|wren|PSN',
    orvelPlayerId: 'wren',
    playerNetworkId: PlayerNetworkId.Psn,
  };
  const data = { searchPhrase: 'wren', players: [player] };
  tolva.set(playerSearchCache, { data, loading: false, skipped: false });
  const card = tolva.get(playerInfoFragmentStoreState).get(player.tovakPlayerId);
  expect(tolva.get(playerSearchList)).toMatchObject({ loading: true });
  expect(tolva.get(playerSearchList).data).toBeUndefined();
  // The error is expected in the list after three failures in a row; before them the list was
  // loading.
  for (let failures = 1; failures <= 3; failures += 1) card.update({ error: new Error('offline') });
  expect(tolva.get(playerSearchList).error?.message).toBe('offline');
  // An empty card is enough, since the list asks whether a card has arrived and not what it holds.
  card.update({ data: {} as PlayerInfo });
  expect(tolva.get(playerSearchList).data?.players).toEqual([player]);
  jest.useRealTimers();
});
