import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { userFragmentStoreState } from '#/data/user/userState';
import type { UserRecord } from '#/data/user/UserRecord';
import { appNativeConfigState, Environment } from '#/device/environment';
import { friendsMapState } from '#/friends/friendsMap';
import { orvelFriendsFragmentStoreState } from '#/friends/orvelFriends';
import { accessTokenState, type TokenManager } from '#/net/accessToken';
import type { TovakMobileGrpcApi } from '#/net/TovakMobileGrpcApi';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import { sleep } from '#/base/sleep';
import { Tolva } from '#/state';
import { BaseStream } from '#/streams/BaseStream';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import {
  firstPartyFriendCountsState,
  firstPartyFriendsStates,
  followFirstPartyFriends,
} from './firstPartyFriends';

jest.mock('#/platform/appLifecycle', () => ({ onAppStateChange: () => () => {} }));

const follows: Record<string, string[]> = {
  // The user's own id ends a list; old versions of the service left a marker of their own.
  'tovak-1p-friends-psn': ['north', 'marlow', '1000000000002', 'juno'],
  'tovak-1p-friends-xbox': ['juno'],
};

test('console friends are listed until they are friends here, and again when that ends', async () => {
  const tolva = new Tolva();
  const user = { tokenInfo: { userId: 'juno' }, personas: [] } as unknown as UserRecord;
  tolva.get(userFragmentStoreState).get().update({ data: user });
  tolva.addExternalSingletonState(metricClientState, { addEvent: () => {} } as unknown as MetricClient);
  tolva.addExternalSingletonState(accessTokenState, {} as TokenManager);
  tolva.addExternalSingletonState(appNativeConfigState, { environment: Environment.Dev });
  tolva.addExternalSingletonState(tovakGrpcApiState, {
    Follow: {
      ListFollowedPlayersStreaming: ({ sandboxName }: { sandboxName: string }) => {
        const stream = new BaseStream();
        stream.onStart(() => {
          const followedPlayers = follows[sandboxName]?.map((id) => ({ playerId: { id } }));
          stream.data.trigger({ followedPlayers });
          stream.end.trigger();
        });
        return stream;
      },
    },
  } as unknown as TovakMobileGrpcApi);
  for (const id of ['north', 'marlow']) {
    tolva
      .get(playerInfoFragmentStoreState)
      .get(`ORVEL|${id}|PSN`)
      .update({ data: {} as PlayerInfo });
  }
  const stop = followFirstPartyFriends(tolva);
  await sleep(0);
  const listed = () => tolva.get(firstPartyFriendsStates.PSN).data?.map((friend) => friend.orvelPlayerId);
  // Before the friends here are known, nobody can be told from them.
  expect(listed()).toBeUndefined();

  const friends = tolva.get(friendsMapState);
  friends.set('ORVEL|marlow|ORVEL', { tovakPlayerId: 'ORVEL|marlow|ORVEL', createTime: 0 });
  tolva.get(orvelFriendsFragmentStoreState).get().update({ data: friends });
  expect(listed()).toEqual(['north']);
  expect(tolva.get(firstPartyFriendCountsState)).toEqual({ psn: 1, xbox: 0, total: 1 });
  friends.delete('ORVEL|marlow|ORVEL');
  expect(listed()).toEqual(['north', 'marlow']);
  stop();
});
