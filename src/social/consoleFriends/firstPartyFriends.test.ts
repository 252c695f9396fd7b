import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { userFragmentStoreState } from '#/data/user/userState';
import type { UserRecord } from '#/data/user/UserRecord';
import { appStateStatus } from '#/device/appStatus';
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
  firstPartyFriendsLoadState,
  firstPartyFriendsStates,
  followFirstPartyFriends,
} from './firstPartyFriends';

const follows: Record<string, string[]> = {
  // The user's own id ends a list; old versions of the service left a marker of their own.
  'tovak-1p-friends-psn': ['north', 'marlow', '1000000000002', 'juno'],
  'tovak-1p-friends-xbox': ['juno'],
};

let tolva: Tolva;
let stop: () => void;

function start(sandboxThatIsDown?: string) {
  tolva = new Tolva();
  const user = { tokenInfo: { userId: 'juno' }, personas: [] } as unknown as UserRecord;
  tolva.get(userFragmentStoreState).get().update({ data: user });
  tolva.addExternalSingletonState(metricClientState, { addEvent: () => {} } as unknown as MetricClient);
  tolva.addExternalSingletonState(accessTokenState, { isTokenTreatedAsValid: true } as TokenManager);
  tolva.addExternalSingletonState(appNativeConfigState, { environment: Environment.Dev });
  tolva.addExternalSingletonState(tovakGrpcApiState, {
    Follow: {
      ListFollowedPlayersStreaming: ({ sandboxName }: { sandboxName: string }) => {
        const stream = new BaseStream();
        stream.onStart(() => {
          if (sandboxName === sandboxThatIsDown) return stream.fail('down');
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
  stop = followFirstPartyFriends(tolva);
}
afterEach(() => {
  stop();
  jest.useRealTimers();
});

test('console friends are listed until they are friends here, and again when that ends', async () => {
  start();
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
});

test.each([
  ['during a reload', undefined, 0],
  ['while the other network is down', 'tovak-1p-friends-xbox', 60_000],
])('who is known stays %s', async (_, sandboxThatIsDown, ms) => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  start(sandboxThatIsDown);
  tolva
    .get(orvelFriendsFragmentStoreState)
    .get()
    .update({ data: tolva.get(friendsMapState) });
  await jest.advanceTimersByTimeAsync(ms);
  for (const state of ['background', 'active']) tolva.set(appStateStatus, state);
  expect(tolva.get(firstPartyFriendsStates.PSN).uninitialized).toBe(true);
  expect(tolva.get(firstPartyFriendsLoadState)).toMatchObject({
    hasData: true,
    loading: false,
    uninitialized: false,
  });
});
