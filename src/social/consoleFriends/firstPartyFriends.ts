import { type Disposer, stopAll } from '#/base/Disposers';
import { setting } from '#/base/settings';
import type { FragmentProps } from '#/data/fragments/Fragment';
import { fragmentsState, type FragmentsState } from '#/data/fragments/fragmentsState';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import { PlayerNetworkId, toOrvelTovakPlayerId } from '#/data/playerIdentity';
import { getPlayersWithCards } from '#/data/players/playersWithCards';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { getUser } from '#/data/user/userState';
import { isProductionBuild } from '#/device/environment';
import { orvelFriendsFragmentStoreState, orvelFriendsOrvelPlayerIdsState } from '#/friends/orvelFriends';
import { triggerOnResume } from '#/net/accessToken';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import { PlayerIdParser } from '#/schema/fields';
import { t } from '#/schema/t';
import { type Tolva, tolvaComputed, tolvaSingleton } from '#/state';
import { getBoundedStreamData } from '#/streams/getBoundedStreamData';
import { metricClientState } from '#/telemetry/metricClientState';

/** A friend on a console network who has an account with the publisher. */
export interface FollowedFriend {
  orvelPlayerId: string;
  /** On the console's network. */
  tovakPlayerId: string;
}

/** The console networks whose friends the follow service knows, each under a name of its own. */
const sandboxNames = {
  [PlayerNetworkId.Psn]: 'tovak-1p-friends-psn',
  [PlayerNetworkId.Xbox]: 'tovak-1p-friends-xbox',
} as const;
export type ConsoleNetworkId = keyof typeof sandboxNames;

/** An entry that older versions of the service left in the lists. */
const legacyMarkers = {
  production: setting('followMarker.prod', '1000000000001'),
  test: setting('followMarker.test', '1000000000002'),
};

const followFriendsParser = t.array(
  t.object({ followedPlayers: t.array(t.object({ playerId: PlayerIdParser })) }),
);

/** The user's friends on one console network, those included who are friends here, too. */
export class FollowFriendsFragmentStore extends SingletonFragmentStore<readonly FollowedFriend[]> {
  constructor(
    tolva: Tolva,
    private readonly playerNetworkId: ConsoleNetworkId,
  ) {
    super(tolva, { debugName: 'FollowFriends' });
  }

  /** Fetches them, and again at each return to the app, until the returned function is called. */
  init(): Disposer {
    this.get();
    return stopAll(
      this.setFetchStrategy(() => this.fetch()),
      triggerOnResume(this.tolva, () => this.refetch()),
    );
  }

  private async fetch(): Promise<QueryResult<FollowedFriend[]>> {
    const { playerNetworkId } = this;
    const sandboxName = sandboxNames[playerNetworkId];
    const userId = getUser(this.tolva).data?.tokenInfo.userId;
    const legacyMarker = isProductionBuild(this.tolva) ? legacyMarkers.production : legacyMarkers.test;
    const { Follow } = this.tolva.getUntracked(tovakGrpcApiState);
    const result = await runQuery(
      () =>
        getBoundedStreamData(
          Follow.ListFollowedPlayersStreaming({ playerId: { id: userId }, sandboxName }),
          (all) => all,
        ),
      followFriendsParser,
      {
        debugName: 'FollowFriends.ListFollowedPlayersStreaming',
        transformResponse: (answers) =>
          answers
            .flatMap((answer) => answer.followedPlayers.map(({ playerId }) => playerId.id))
            // The user's own id only says that the list is complete.
            .filter((id) => id !== userId && id !== legacyMarker),
      },
    );
    const { data: received } = result;
    if (received) {
      this.tolva.get(metricClientState).addEvent({
        eventType: 'tovak_mobile_1st_party',
        message: sandboxName,
        value: received.length,
      });
    }
    const toFriend = (orvelPlayerId: string): FollowedFriend => ({
      orvelPlayerId,
      tovakPlayerId: toOrvelTovakPlayerId({ orvelPlayerId, playerNetworkId }),
    });
    return { ...result, data: received && Array.from(new Set(received), toFriend) };
  }
}

const [psnFirstPartyFriendsFragmentStore] = tolvaSingleton({
  debugName: 'psnFirstPartyFriends',
  create: (tolva) => new FollowFriendsFragmentStore(tolva, PlayerNetworkId.Psn),
});
const [xboxFirstPartyFriendsFragmentStore] = tolvaSingleton({
  debugName: 'xboxFirstPartyFriends',
  create: (tolva) => new FollowFriendsFragmentStore(tolva, PlayerNetworkId.Xbox),
});

/** Who of a console's friends isn't a friend here yet. */
const followStrangers = (store: typeof psnFirstPartyFriendsFragmentStore) =>
  tolvaComputed<FragmentProps<FollowedFriend[]>>({
    debugName: 'firstPartyFriends',
    get: ({ get }) => {
      const { data, ...props } = get(store).get().toProps();
      const friends = get(orvelFriendsOrvelPlayerIdsState);
      if (!data || !get(orvelFriendsFragmentStoreState).get().data)
        return { ...props, loading: !props.error };
      const strangers = data.filter(({ orvelPlayerId }) => !friends.has(orvelPlayerId));
      return getPlayersWithCards({ get }, { ...props, data: strangers });
    },
  });

export const firstPartyFriendsStates = {
  [PlayerNetworkId.Psn]: followStrangers(psnFirstPartyFriendsFragmentStore),
  [PlayerNetworkId.Xbox]: followStrangers(xboxFirstPartyFriendsFragmentStore),
} as const;

/** Who is known stays while the lists are fetched anew, and when only the other network can't be reached. */
export const firstPartyFriendsLoadState = tolvaComputed<FragmentsState>({
  debugName: 'firstPartyFriendsLoad',
  get: ({ get }) => {
    const networks = Object.values(firstPartyFriendsStates).map(get);
    const state = fragmentsState(networks);
    const isKnown = state.hasData || (state.error && networks.some(({ data }) => data?.length));
    return isKnown ? { ...state, hasData: true, loading: false, uninitialized: false } : state;
  },
});

/** How many there are on each network; 0 until they are known. */
export const firstPartyFriendCountsState = tolvaComputed({
  debugName: 'firstPartyFriendCounts',
  get: ({ get }) => {
    const psn = get(firstPartyFriendsStates.PSN).data?.length ?? 0;
    const xbox = get(firstPartyFriendsStates.XBOX).data?.length ?? 0;
    return { psn, xbox, total: psn + xbox };
  },
});

export function followFirstPartyFriends(tolva: Tolva): Disposer {
  const stores = [psnFirstPartyFriendsFragmentStore, xboxFirstPartyFriendsFragmentStore];
  return stopAll(...stores.map((store) => tolva.get(store).init()));
}
