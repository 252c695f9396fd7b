/*
 * Works out who may know whom from fixed tables of homes, games and matches, together with the
 * social graph it is given. The tables refer to players by id and do not change; what does change
 * here is the set of dismissed pairs, which dismiss fills and recommendations reads. Friendships
 * and blocks are asked of the graph on each call rather than kept.
 */
import { ProductId } from '#/device/productIds';
import type { SocialGraph } from './social';

/** Country and first language. */
const homes: Readonly<Record<string, readonly [country: string, language: string]>> = {
  north: ['CA', 'en'],
  pax: ['US', 'en'],
  wren: ['IE', 'en'],
  ines: ['PT', 'pt'],
  saffi: ['MA', 'ar'],
  dario: ['IT', 'it'],
  pip: ['GB', 'en'],
  halla: ['IS', 'is'],
  rook: ['NL', 'nl'],
  lumen: ['FR', 'fr'],
};

/** Who plays what. */
const shelves: Readonly<Record<string, readonly ProductId[]>> = {
  juno: [ProductId.Glacen26, ProductId.Quarren26, ProductId.AVL6, ProductId.Scrimmo26],
  north: [ProductId.Glacen26],
  pax: [ProductId.Quarren26, ProductId.Scrimmo26],
  ines: [ProductId.Glacen26, ProductId.Scrimmo26, ProductId.Veldra26],
  saffi: [ProductId.Quarren26, ProductId.AVL6],
  dario: [ProductId.Veldra26, ProductId.Glacen26],
  pip: [ProductId.Quarren25, ProductId.Quarren26],
  halla: [ProductId.AVL6],
  rook: [ProductId.Scrimmo26],
};

interface Match {
  id: string;
  productId: ProductId;
  hoursAgo: number;
  teams: readonly [readonly string[], readonly string[]];
}
/** The latest first. */
const matches: readonly Match[] = [
  {
    id: 'match-3',
    productId: ProductId.AVL6,
    hoursAgo: 3,
    teams: [
      ['juno', 'tavi'],
      ['halla', 'saffi'],
    ],
  },
  {
    id: 'match-2',
    productId: ProductId.Veldra26,
    hoursAgo: 22,
    teams: [
      ['juno', 'yuzu', 'dario'],
      ['sable', 'ines'],
    ],
  },
  {
    id: 'match-1',
    productId: ProductId.Glacen25,
    hoursAgo: 75,
    teams: [
      ['juno', 'pip'],
      ['lumen', 'wren'],
    ],
  },
];

export interface Meeting {
  playerId: string;
  match: Match;
  isTeammate: boolean;
}

/** Players who may know each other: by common friends, common games, or a match. */
export class Acquaintances {
  /**
   * Holds 'player other' keys, which work one way: dismissing hides the other from the player, not
   * the reverse. Ids must not contain spaces, or two pairs could share a key.
   */
  private readonly dismissed = new Set<string>();

  constructor(
    private readonly social: SocialGraph,
    private readonly players: ReadonlyMap<string, unknown>,
  ) {}

  /** Strangers with common friends; who shares the most comes first. */
  recommendations(playerId: string): string[] {
    const mutualFriends = (id: string) => this.social.mutualFriends(playerId, id).length;
    // By the pairs in cast.ts, ines shares marlow, otto and kestrel with juno, and rook only
    // kestrel, so ines comes before rook. Equal counts keep the order of the players map, as sort
    // is stable.
    return [...this.players.keys()]
      .filter((id) => id !== playerId && !this.dismissed.has(`${playerId} ${id}`))
      .filter((id) => this.social.areStrangers(playerId, id) && mutualFriends(id) > 0)
      .sort((a, b) => mutualFriends(b) - mutualFriends(a));
  }

  dismiss(playerId: string, otherId: string): void {
    this.dismissed.add(`${playerId} ${otherId}`);
  }

  /**
   * The order follows the first player's shelf, and a player without a shelf shares nothing.
   * Callers that date games by position depend on this order.
   */
  commonGames(a: string, b: string): ProductId[] {
    return (shelves[a] ?? []).filter((productId) => shelves[b]?.includes(productId));
  }

  homeOf(playerId: string) {
    return homes[playerId];
  }

  meetings(playerId: string): Meeting[] {
    return matches.flatMap((match) => {
      const ownTeam = match.teams.find((team) => team.includes(playerId));
      if (!ownTeam) return [];
      // Someone met in several matches appears once for each. For dario, match-2 gives juno and
      // yuzu as teammates, sable and ines as opponents, less those with a block between them.
      return match.teams
        .flat()
        .filter((id) => id !== playerId && !this.social.isBlockBetween(playerId, id))
        .map((id) => ({ playerId: id, match, isTeammate: ownTeam.includes(id) }));
    });
  }
}
