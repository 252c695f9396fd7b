/*
 * Pins down which fields a single player card needs: an empty persona list passes, a missing one
 * fails.
 */
import { batchGetPlayerCardsResponse } from './socialGraph';

test('a player card may have no personas, but says so', () => {
  const playerId = { id: '1' };
  expect(batchGetPlayerCardsResponse.validate({ playerId, personas: [], errorDetail: { code: 5 } })).toBe(
    true,
  );
  expect(batchGetPlayerCardsResponse.validate({ playerId })).toBe(false);
});
