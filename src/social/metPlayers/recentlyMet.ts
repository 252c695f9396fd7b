/*
 * Fetches the players whom the user met in recent matches and offers them by player and by match.
 * The store gathers the server's answers into flat records; shownPlayersState narrows these to
 * players with cards, and both the lookup of one player and recentMatchesState read from there.
 * followRecentlyMet sets it going: it gives the store its fetch strategy, has a resume of the app
 * fetch again, and passes the shown ids on to the presence state.
 */
import { untracked } from 'mobx';
import { type Disposer, stopAll } from '#/base/Disposers';
import { googleTimestampToMs } from '#/base/googleTime';
import type { FragmentProps } from '#/data/fragments/Fragment';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import {
  type PlayerNetworkId,
  toEntityId,
  toOrvelTovakPlayerId,
  toPlayerIdentifiers,
  transformPlayerNetworkIdString,
} from '#/data/playerIdentity';
import { getPlayersWithCards } from '#/data/players/playersWithCards';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { getUser } from '#/data/user/userState';
import { isProductionStoreBuild } from '#/device/environment';
import { allProductIds, ProductId } from '#/device/productIds';
import { orvelFriendsOrvelPlayerIdsState } from '#/friends/orvelFriends';
import { triggerOnResume } from '#/net/accessToken';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import { operatingSystem } from '#/platform/operatingSystem';
import { recentlyMetOrvelPlayerIdsState } from '#/presence/extraPlayers';
import {
  GoogleTimestampParser,
  PlayerIdParser,
  PlayerNetworkIdStringParser,
  ProductIdParser,
} from '#/schema/fields';
import { type Infer, t } from '#/schema/t';
import { type Tolva, tolvaComputed, tolvaSingleton, useTolvaGet } from '#/state';
import { getBoundedStreamData } from '#/streams/getBoundedStreamData';
import { ValidatedStream } from '#/streams/ValidatedStream';
import { metricClientState } from '#/telemetry/metricClientState';

/** Somebody who was in a match with the user. */
export interface RecentlyMetPlayer {
  orvelPlayerId: string;
  playerNetworkId: PlayerNetworkId;
  /**
   * Derived from the two ids above rather than sent by the server.
   */
  tovakPlayerId: string;
  /** In milliseconds since the epoch. */
  timestampMs: number;
  matchId: string;
  productId: string;
  /** "same_team", "opponent" or something that this app doesn't know. */
  metPlayerType: string;
}

/** The games whose matches are told of. */
export const RM_SUPPORTED_TITLES: readonly ProductId[] = [
  ProductId.AVL6,
  ProductId.Veldra26,
  ProductId.Glacen25,
];

/**
 * The network id may be missing or null, whereas an answer without a match id or player type
 * doesn't fit.
 */
const recentlyMetParser = t.object({
  recentlyMetPlayer: t.object(
    {
      entityId: t.object({ playerId: PlayerIdParser }),
      productId: ProductIdParser,
      recentlyMetTimestamp: GoogleTimestampParser,
      additionalContext: t.object({ match_id: t.string, met_player_type: t.string }),
    },
    { playerNetworkId: t.nullable(PlayerNetworkIdStringParser) },
  ),
});

const toRecentlyMetPlayer = ({
  recentlyMetPlayer: player,
}: Infer<typeof recentlyMetParser>): RecentlyMetPlayer => {
  const orvelPlayerId = player.entityId.playerId.id;
  const playerNetworkId = transformPlayerNetworkIdString(player.playerNetworkId ?? undefined);
  return {
    orvelPlayerId,
    playerNetworkId,
    tovakPlayerId: toOrvelTovakPlayerId({ orvelPlayerId, playerNetworkId }),
    timestampMs: googleTimestampToMs(player.recentlyMetTimestamp),
    matchId: player.additionalContext.match_id,
    productId: player.productId.id,
    metPlayerType: player.additionalContext.met_player_type,
  };
};

const MIN_AGE_MS = 5000;

/** Whom the user met in matches lately. */
export class RecentlyMetFragmentStore extends SingletonFragmentStore<readonly RecentlyMetPlayer[]> {
  /** Fetches them, until the returned function is called. */
  init(): Disposer {
    this.get();
    return this.setFetchStrategy(() => this.fetch());
  }

  /** Has them fetched again, unless that has just been done. */
  setOutdated(): void {
    // A list without a timestamp counts as one from 1970 and is fetched. One from 3 seconds ago
    // gives 3000 and is left alone; one that seems to be from an hour ahead gives 3,600,000 and is
    // fetched again.
    const { timestamp = 0 } = untracked(() => this.get().toProps());
    // What is from the future was fetched before the clock was set back.
    if (Math.abs(Date.now() - timestamp) >= MIN_AGE_MS) this.refetch();
  }

  private async fetch(): Promise<QueryResult<RecentlyMetPlayer[]>> {
    const { FriendRecommendations } = this.tolva.getUntracked(tovakGrpcApiState);
    // A production store build asks for RM_SUPPORTED_TITLES only, others for allProductIds; the
    // spread keeps the request from sharing those arrays.
    const request = {
      entityId: toEntityId(getUser(this.tolva).data?.tokenInfo.userId),
      recommendationEngineRequest: {
        platform: operatingSystem,
        titleId: 'client_tovak',
        titleIdType: 'projectid',
      },
      productIds: [...(isProductionStoreBuild(this.tolva) ? RM_SUPPORTED_TITLES : allProductIds)],
    };
    // The answers come one by one, but runQuery gets them as a single array, so the list is
    // replaced as a whole rather than growing with each answer.
    const result = await runQuery(
      () =>
        getBoundedStreamData(
          new ValidatedStream(
            FriendRecommendations.ListRecentlyMetPlayerStreaming(request),
            recentlyMetParser,
          ),
          (all) => all,
        ),
      t.array(recentlyMetParser),
      {
        debugName: 'FriendRecommendations.ListRecentlyMetPlayerStreaming',
        transformResponse: (answers) => answers.map(toRecentlyMetPlayer),
      },
    );
    // An unknown type is only reported: the player stays in the result and ends up in
    // otherPlayers. The event is sent per player, so three players of one unknown type make three
    // events. Without data there is nothing to go through.
    for (const { metPlayerType } of result.data ?? []) {
      if (metPlayerType === 'same_team' || metPlayerType === 'opponent') continue;
      this.tolva.get(metricClientState).addEvent({
        eventType: 'tovak_mobile_recently_met',
        message: `Unknown player type: "${metPlayerType}"`,
        value: 'Mobile.RecentlyMet.metPlayerType',
      });
    }
    return result;
  }
}

export const [recentlyMetFragmentStore, useRecentlyMetFragmentStore] = tolvaSingleton({
  debugName: 'recentlyMetFragmentStore',
  create: (tolva) => new RecentlyMetFragmentStore(tolva, { debugName: 'RecentlyMet' }),
});

/** The met players who can be shown. */
const shownPlayersState = tolvaComputed<FragmentProps<RecentlyMetPlayer[]>>({
  debugName: 'recentlyMetPlayers',
  get: ({ get }) => getPlayersWithCards({ get }, get(recentlyMetFragmentStore).get().toProps()),
});

/** When and where the user last met a player, whatever network the id names. */
export function useRecentlyMetPlayer(tovakPlayerId: string): RecentlyMetPlayer | undefined {
  // Ids that differ only in their network lead to the same orvelPlayerId, hence the comparison by
  // that part. Where somebody was met more than once, the first entry of the list is returned.
  const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
  return useTolvaGet(shownPlayersState).data?.find((player) => player.orvelPlayerId === orvelPlayerId);
}

/** A match and those in it who aren't friends. */
export interface RecentMatch {
  id: string;
  teammates: RecentlyMetPlayer[];
  opponents: RecentlyMetPlayer[];
  otherPlayers: RecentlyMetPlayer[];
  /**
   * Taken from the first listed stranger of the match, like productId.
   */
  timestampMs: number;
  productId: string;
}

/**
 * Groups the shown players by match after leaving out friends. With the strangers a (m1,
 * same_team), b (m2, opponent) and c (m1, opponent), the result is m1 with a as teammate and c as
 * opponent, then m2 with b, and a playerCount of 3. A match in which all shown players are friends
 * doesn't appear.
 */
export const recentMatchesState = tolvaComputed({
  debugName: 'recentMatches',
  get: ({ get }) => {
    const friends = get(orvelFriendsOrvelPlayerIdsState);
    const strangers = (get(shownPlayersState).data ?? []).filter(
      ({ orvelPlayerId }) => !friends.has(orvelPlayerId),
    );
    // A Map keeps the order of insertion, so matches come in the order in which their first
    // stranger does.
    const matches = new Map<string, RecentMatch>();
    for (const player of strangers) {
      const { matchId: id, timestampMs, productId } = player;
      const match = matches.get(id) ?? {
        id,
        teammates: [],
        opponents: [],
        otherPlayers: [],
        timestampMs,
        productId,
      };
      matches.set(id, match);
      if (player.metPlayerType === 'same_team') match.teammates.push(player);
      else if (player.metPlayerType === 'opponent') match.opponents.push(player);
      else match.otherPlayers.push(player);
    }
    // The count is of entries, so somebody met in two matches counts twice.
    return { matches: [...matches.values()], playerCount: strangers.length };
  },
});

/** Keeps up with whom the user meets, and shows who of them is around. */
export function followRecentlyMet(tolva: Tolva): Disposer {
  const store = tolva.get(recentlyMetFragmentStore);
  return stopAll(
    store.init(),
    triggerOnResume(tolva, () => store.setOutdated()),
    tolva.autorun(({ get }) => {
      const players = get(shownPlayersState).data ?? [];
      // Somebody met in several matches is in the set once. Without data it becomes empty, so ids
      // from an earlier list don't linger.
      tolva.set(recentlyMetOrvelPlayerIdsState, new Set(players.map(({ orvelPlayerId }) => orvelPlayerId)));
    }),
  );
}
