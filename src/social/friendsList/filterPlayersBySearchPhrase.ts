import {
  isOrvelTovakPlayerId,
  PlayerNetworkId,
  toOrvelTovakPlayerId,
  toPlayerIdentifiers,
  toTovakPlayerIdWithoutPresence,
} from '#/data/playerIdentity';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import type { Tolva } from '#/state';

/** The rows whose player is known by a name that holds the phrase, on their own network or as an account. */
export function filterPlayersBySearchPhrase<Player extends { tovakPlayerId: string }>(
  tolva: Tolva,
  players: readonly Player[],
  searchPhrase: string,
): Player[] {
  // Keyboards add a blank after a word that they complete.
  const phrase = searchPhrase.trim().toLowerCase();
  const cards = tolva.get(playerInfoFragmentStoreState);
  const isNamedSo = (id: string) => cards.get(id).data?.displayName.toLowerCase().includes(phrase);
  return players.filter((player) => {
    const id = toTovakPlayerIdWithoutPresence(player.tovakPlayerId);
    const account = { ...toPlayerIdentifiers(id), playerNetworkId: PlayerNetworkId.Orvel };
    return isNamedSo(id) || (isOrvelTovakPlayerId(id) && isNamedSo(toOrvelTovakPlayerId(account)));
  });
}
