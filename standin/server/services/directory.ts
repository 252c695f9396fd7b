/*
 * Answers questions about who and what exists: player cards, search by display name, friends on a
 * console network and the titles and logos of games. The methods only read the world and the fixed
 * lists of console friends and games; they change nothing. Cards and search results build persona
 * ids with the same helper, so an id found by searching matches the one on the card. A player who
 * cannot be shown gets an error inside the card, while an unreadable search query is refused as a
 * whole.
 */
import { GrpcStatus } from '#/net/GrpcError';
import { CrossplayVendraServiceDefinition } from '#/proto/pelk/crossplayvendra/v1/crossplayvendra';
import {
  PlayerCardServiceDefinition,
  type BatchGetPlayerCardsRequest,
  type BatchGetPlayerCardsResponse,
  type DeepPartial,
} from '#/proto/pelk/playercard/v1/playercard';
import { PlayerSearchDefinition } from '#/proto/pelk/playersearch/grpc/search/v1/service/service';
import { FollowServiceDefinition } from '#/proto/pelk/social/follow/v1/follow';
import { ownId } from '../callers';
import type { Caller, GrpcWebServices } from '../grpcWeb';
import { consoleFriends } from '../world/cast';
import { games } from '../world/games';
import { Refusal } from '../world/refusal';
import { personasOf, type World } from '../world/world';
import { timestamp } from './records';

const LOGO_SIZES = [160, 256];
const SEARCH_NAMESPACES: Readonly<Record<string, string>> = {
  ORVEL: 'cem_orvel_id',
  PSN: 'ps3',
  STEAM: 'steam',
  NINTENDO: 'nx',
  XBOX: 'xbox',
};
const FOLLOW_SANDBOXES: Readonly<Record<string, string>> = {
  'tovak-1p-friends-psn': 'PSN',
  'tovak-1p-friends-xbox': 'XBOX',
};

/** Who and what there is: player cards, search, console friends and games. */
export function serveDirectory(services: GrpcWebServices, world: World): void {
  // Yields one card for each id asked for, in the order of the request. The two card methods
  // differ only in mayRead: the first lets everybody read, the second asks whether the caller and
  // that player are friends.
  function* cards(request: BatchGetPlayerCardsRequest, caller: Caller, mayRead: (id: string) => boolean) {
    const networks = new Set(request.playerNetworkIds.map(({ id }) => id));
    for (const { id } of request.playerIds) yield playerCard(world, id, networks, caller.origin, mayRead(id));
  }

  services.add(PlayerCardServiceDefinition, {
    batchGetPlayerCards: (request, caller) => cards(request, caller, () => true),
    batchGetFriendsPlayerCards: (request, caller) =>
      cards(request, caller, (id) => world.social.areFriends(caller.playerId, id)),
  });

  services.add(PlayerSearchDefinition, {
    // A persona matches when its display name contains one of the names, whatever the case: "un"
    // finds "Juno". Each matching persona becomes an entry of its own, so a player with two
    // matching names appears twice, with the same pidId and different persona ids.
    searchPlayers({ query }) {
      const names = readNames(query?.value ?? '');
      const personas = [...world.players.values()].flatMap((player) =>
        personasOf(player)
          .filter(({ displayName }) => names.some((name) => displayName.toLowerCase().includes(name)))
          .map(({ network, displayName }) => ({
            personaId: { value: personaId(player.id, network) },
            pidId: { value: player.id },
            displayName: { value: displayName },
            nameSpaceName: { value: SEARCH_NAMESPACES[network] ?? '' },
          })),
      );
      return { personas };
    },
  });

  services.add(FollowServiceDefinition, {
    *listFollowedPlayersStreaming({ playerId, sandboxName }, caller) {
      const ownPlayerId = ownId(caller, playerId);
      // An entry holds a player, a network and the friend's id there. A sandbox that is not in the
      // table has no network to match, so the answer then holds the player's own id alone.
      const friends = consoleFriends.filter(
        ([id, network]) => id === ownPlayerId && network === FOLLOW_SANDBOXES[sandboxName],
      );
      // The player's own id at the end says that the list is complete.
      yield {
        followedPlayers: [...friends.map(([, , id]) => id), ownPlayerId].map((id) => ({ playerId: { id } })),
      };
    },
  });

  services.add(CrossplayVendraServiceDefinition, {
    getProduct({ productId }, { origin }) {
      const id = productId?.id ?? '';
      const game = games[id];
      // An unknown game gives an empty answer, not an error.
      if (!game) return {};
      // Both sizes lead to the same picture; only the stated geometry differs.
      const assets = LOGO_SIZES.map((size) => ({
        type: 'game-title-logo',
        geometry: { width: size, height: size },
        url: `${origin}/logos/${id}.png`,
      }));
      return { response: { displayName: game.title, assets } };
    },
  });
}

/**
 * Player "p1" on "PSN" becomes "p1-psn".
 */
function personaId(playerId: string, network: string): string {
  return `${playerId}-${network.toLowerCase()}`;
}

function playerCard(
  world: World,
  id: string,
  networks: ReadonlySet<string>,
  origin: string,
  mayRead: boolean,
): DeepPartial<BatchGetPlayerCardsResponse> {
  const player = world.players.get(id);
  // Problems are put into the card and not thrown, so one bad id does not spoil the rest of the
  // batch. Existence is checked first: an unknown id says PLAYER_NOT_FOUND even where friendship
  // is required.
  if (!player) return { playerId: { id }, errorDetail: { reason: 'PLAYER_NOT_FOUND' } };
  if (!mayRead) return { playerId: { id }, errorDetail: { reason: 'NOT_FRIENDS' } };
  // Stays undefined for a player without a last time online. The personas then carry no
  // lastAuthDate, and the 0 below is never sent.
  const lastSeen = world.presence.lastSeenOnline(id);
  // People come in from their console, so the account itself was opened before that.
  const lastAuth = (network: string) => timestamp((lastSeen ?? 0) - (network === 'ORVEL' ? 1000 : 0));
  const avatarUrl = { value: `${origin}${world.portraits.pathOf(id)}` };
  // Only personas on the requested networks are listed, so a request that names no network gets
  // cards without personas.
  return {
    playerId: { id },
    personas: personasOf(player)
      .filter(({ network }) => networks.has(network))
      .map(({ network, displayName }) => ({
        playerNetworkId: { id: network },
        personaId: { id: personaId(id, network) },
        displayName: { value: displayName },
        lastAuthDate: lastSeen === undefined ? undefined : lastAuth(network),
      })),
    avatarUrls: [avatarUrl, avatarUrl],
  };
}

/** The names in a query such as `displayName="a#1" OR displayName="a1"`, in lower case. */
function readNames(query: string): string[] {
  // The pattern steps over escaped characters, so a quote within a name does not end it:
  // displayName="A\"b" is read as a"b. The backslashes are removed after matching.
  const names = [...query.matchAll(/displayName="((?:\\.|[^"\\])*)"/g)].map(([, name = '']) =>
    name.replace(/\\(.)/g, '$1').toLowerCase(),
  );
  // Judged before empty names are dropped: a query without any displayName is refused, while
  // displayName="" passes and finds nobody.
  if (names.length === 0)
    throw new Refusal(GrpcStatus.INVALID_ARGUMENT, `The query has no displayName="…": ${query}`);
  // Every display name contains the empty string, so keeping it would return all players.
  return names.filter((name) => name !== '');
}
