import { toPlayerIdentifiers, toTovakPlayerId } from '#/data/playerIdentity';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import type { Tolva } from '#/state';

/** The rows whose player has a name that holds the phrase: that of the account, or one on a linked network. */
export function filterPlayersBySearchPhrase<Player extends { tovakPlayerId: string }>(
  tolva: Tolva,
  players: readonly Player[],
  searchPhrase: string,
): Player[] {
  // Keyboards add a blank after a word that they complete.
  const phrase = searchPhrase.trim().toLowerCase();
  const cards = tolva.get(playerInfoFragmentStoreState);
  return players.filter(({ tovakPlayerId }) => {
    const player = toPlayerIdentifiers(tovakPlayerId);
    // Reading one card has it fetched, and with it those of the account's other names.
    const card = cards.get(toTovakPlayerId(player));
    const names = player.orvelPlayerId ? cards.findByOrvelPlayerId(player.orvelPlayerId) : [card];
    return names.some(({ data }) => data?.displayName.toLowerCase().includes(phrase));
  });
}
