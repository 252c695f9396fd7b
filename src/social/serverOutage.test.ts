/*
 * Checks that data asked for during a server outage arrives by itself once the server is well.
 * Faked bindings reject each call until a set time and answer properly afterwards. The test starts
 * the four followers and asks once for the rest during the outage, lets the time pass and then
 * expects everything to be there.
 */
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { getPlayerInfo } from '#/data/players/playerInfoAccessors';
import { initPlayerInfoStore } from '#/data/players/playerInfoState';
import { productInfoFragmentStoreState } from '#/data/products/productInfo';
import { ListFriendsResponse } from '#/proto/pelk/friends/v1/friends';
import { Tolva } from '#/state';
import { BaseStream } from '#/streams/BaseStream';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { blockListFragmentStoreState } from './blocking/blockList';
import { followBlockList } from './blocking/followBlockList';
import { followMutualFriends, getMutualFriends } from './mutualFriends';
import { orvelFriendsFragmentStoreState } from '#/friends/orvelFriends';
import { followFriends } from './notifications/followFriends';
import { followFriendRequests } from './requests/followFriendRequests';
import { receivedFriendRequestFragmentStoreState } from './requests/friendRequests';

const OUTAGE_MS = 20_000;

const time = { seconds: 1, nanos: 0 };
/**
 * Has the shape of a friend, a request and a blocked player at once, so it serves as the answer in
 * all three lists.
 */
const friend = { entity: { id: { playerId: { id: 'a' } }, displayName: 'Ada' }, createTime: time };
const friends = ListFriendsResponse.fromPartial({ friends: [friend] });

/**
 * Answers with a stream that sends one card per requested id and then ends. The data waits for the
 * start, when the receiver is ready to listen.
 */
function cardsOf({ playerIds = [] }: { playerIds?: ({ id?: string } | undefined)[] }) {
  const stream = new BaseStream<never>();
  stream.onStart(() => {
    for (const player of playerIds) {
      const personas = [
        { displayName: { value: 'Ada' }, personaId: { id: 'p' }, playerNetworkId: { id: 'ORVEL' } },
      ];
      stream.data.trigger({ playerId: player, personas } as never);
    }
    stream.end.trigger();
  });
  return stream;
}

beforeEach(() => {
  jest.useFakeTimers();
  // Fixed, so that a delay with a random part is the same in each run.
  jest.spyOn(Math, 'random').mockReturnValue(0.5);
  for (const level of ['error', 'warn', 'info'] as const) jest.spyOn(console, level).mockImplementation();
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test('after a server that failed for a while, all is there that was asked for meanwhile', async () => {
  // Date.now follows the fake timers, so the outage ends when the test advances them and not by
  // the real clock.
  const wellAgain = Date.now() + OUTAGE_MS;
  // Whether a call fails is decided when it is made. One made during the outage stays rejected, so
  // only a later attempt can bring the data.
  const answer =
    <Request, Answer>(give: (request: Request) => Answer) =>
    (request: Request) =>
      Date.now() < wellAgain ? Promise.reject(new Error('down')) : Promise.resolve(give(request));

  const tolva = new Tolva();
  tolva.addExternalSingletonState(metricClientState, { addEvent: () => {} } as unknown as MetricClient);
  tolva.addExternalSingletonState(
    tovakBindingsState,
    fakeBindings({
      Friends: { ListFriends: answer(() => friends), ListMutualFriends: answer(() => friends) },
      Invites: {
        ListReceivedFriendInvites: answer(() => ({ invites: [friend] }) as never),
        ListSentFriendInvites: answer(() => ({ invites: [] }) as never),
      },
      BlockService: { ListBlockedPlayers: answer(() => ({ blockedPlayers: [friend] }) as never) },
      PlayerCardService: {
        BatchGetPlayerCards: answer(cardsOf) as never,
        BatchGetFriendsPlayerCards: answer(cardsOf) as never,
      },
    }),
  );
  initPlayerInfoStore(tolva);
  const products = tolva.get(productInfoFragmentStoreState);
  products.init({ GetProduct: answer(() => ({ response: { displayName: 'Glacen', assets: [] } }) as never) });
  const follow = [followFriends, followFriendRequests, followBlockList, followMutualFriends];
  const stops = follow.map((start) => start(tolva, 'me'));

  // Looking is also asking: reading the mutual friends, the card and the title is what has them
  // loaded.
  const look = () => ({
    friends: tolva.get(orvelFriendsFragmentStoreState).get().data?.keys(),
    requests: tolva.get(receivedFriendRequestFragmentStoreState).get().data?.keys(),
    blocked: tolva.get(blockListFragmentStoreState).get().data?.keys(),
    mutualFriends: getMutualFriends(tolva, 'ORVEL|b|ORVEL').data?.length,
    card: getPlayerInfo(tolva, 'ORVEL|b|ORVEL').data?.displayName,
    title: products.get('gla6').data?.title,
  });
  // The result is ignored, since this call is there to ask during the outage. Without it, nobody
  // would have wanted the card or the title before the server was well.
  look();
  // Covers the 20 seconds of the outage and 20 more, in which the next attempts have to come
  // round.
  await jest.advanceTimersByTimeAsync(OUTAGE_MS + 20_000);
  expect(look()).toEqual({
    friends: ['ORVEL|a|ORVEL'],
    requests: ['a'],
    blocked: ['a'],
    mutualFriends: 1,
    card: 'Ada',
    title: 'Glacen',
  });
  // Ends what the followers started, so that nothing of it runs on after the test.
  stops.forEach((stop) => stop());
});
