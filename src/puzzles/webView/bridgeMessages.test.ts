/*
 * Checks which texts count as messages from which pages, and what address a puzzle's page gets.
 * The provider's base URL is mocked, so both parts rest on a fixed host.
 */
import { PuzzleType } from '../state/puzzleTypes';
import { getGameSessionUrl, readBridgeMessage } from './bridgeMessages';

jest.mock('../state/provider', () => ({ BITE_PROVIDER_BASE_URL: 'https://puzzles.example' }));

const PAGE = 'https://puzzles.example/game/x?date=1';
const completed = '{"type":"gameCompleted","score":3}';

// The three foreign addresses contain the provider's name, two of them right at the start, so only
// a comparison of parsed hosts tells them apart.
test.each([
  ['a message with more in it', completed, PAGE, 'gameCompleted'],
  ['a bare word', 'gameCompleted', PAGE, undefined],
  ['another case', '{"type":"GameCompleted"}', PAGE, undefined],
  ['no type', '{}', PAGE, undefined],
  ['another host', completed, 'https://evil.example/https://puzzles.example', undefined],
  ['a host that begins alike', completed, 'https://puzzles.example.evil.example/', undefined],
  ['a name before the host', completed, 'https://puzzles.example@evil.example/', undefined],
  ['no address', completed, 'about:blank', undefined],
])('%s', (_, text, page, action) => expect(readBridgeMessage(text, page)).toBe(action));

// The provider's prefix is taken off the type before it goes into the path.
test('the page of a puzzle', () =>
  expect(getGameSessionUrl({ date: '2030-05-31', type: PuzzleType.POCPowerGrid })).toBe(
    'https://puzzles.example/game/powergrid?date=2030-05-31',
  ));
