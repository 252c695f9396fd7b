import type { SearchPersona } from '#/bridge/services';
import { Tolva } from '#/state';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { getSearchPhraseQuery, searchPlayers } from './playerSearch';

jest.mock('#/base/logging');
// Its drawing part can't load without a screen.
jest.mock('#/platform/keyboard', () => ({ isKeyboardVisible: () => false }));
jest.mock('#/data/fragments/fragmentWaits', () => ({ fragmentsPromise: () => Promise.resolve() }));

test.each([
  ['Wren', 'displayName="Wren"'],
  ['Wren#2207', 'displayName="Wren#2207" OR displayName="Wren2207"'],
  ['a" OR b', String.raw`displayName="a\" OR b"`],
  [String.raw`a\" OR b`, String.raw`displayName="a\\\" OR b"`],
])('a search for %s finds that name only', (phrase, query) => {
  expect(getSearchPhraseQuery(phrase)).toBe(query);
});

function persona(account: string, namespace: string): SearchPersona {
  const text = (value: string) => ({ value });
  return {
    pidId: text(account),
    personaId: text(`${account}-${namespace}`),
    displayName: text(account),
    namespace: text(namespace),
  } as SearchPersona;
}

test.each([
  ['the user', [persona('juno', 'ps3'), persona('wren', 'ps3')], ['wren-ps3']],
  ['an account’s second persona', [persona('wren', 'steam'), persona('wren', 'ps3')], ['wren-steam']],
  ['an unknown network', [persona('wren', 'pigeon'), persona('wren', 'nx')], ['wren-nx']],
])('the results leave out %s', async (_what, personas, expected) => {
  const tolva = new Tolva();
  tolva.addExternalSingletonState(metricClientState, { addEvent: jest.fn() } as unknown as MetricClient);
  const service = { SearchPlayers: () => Promise.resolve({ personas }) };
  const result = await searchPlayers(tolva, service, ' wren ', 'juno');
  expect(result.searchPhrase).toBe('wren');
  expect(result.personas.map(({ personaId }) => personaId?.value)).toEqual(expected);
});
