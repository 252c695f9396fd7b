/*
 * Checks the friend search with two rows of one account that have different names: a phrase that
 * fits either name must find both rows.
 */
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { Tolva } from '#/state';
import { filterPlayersBySearchPhrase } from './filterPlayersBySearchPhrase';

/**
 * Both ids share the middle part, ada, which ties the two cards to one account.
 */
const account = { tovakPlayerId: 'ORVEL|ada|ORVEL' };
const persona = { tovakPlayerId: 'ORVEL|ada|PSN' };

test.each([
  ['LOVE', [account, persona]],
  ['Ada Lovelace ', [account, persona]],
  ['countess', [account, persona]],
  ['Charles', []],
])('%p finds friends by the name of their account or of where they play', (phrase, expected) => {
  // A new Tolva for each phrase starts without cards from the case before.
  const tolva = new Tolva();
  const cards = tolva.get(playerInfoFragmentStoreState);
  cards.get(account.tovakPlayerId).update({ data: { displayName: 'Ada Lovelace' } as PlayerInfo });
  cards.get(persona.tovakPlayerId).update({ data: { displayName: 'Countess' } as PlayerInfo });
  expect(filterPlayersBySearchPhrase(tolva, [account, persona], phrase)).toEqual(expected);
});
