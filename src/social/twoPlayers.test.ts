/*
 * Runs two copies of the app's social state without screens, each signed in as a different player,
 * against a server started by the test. Each `Player` has its own store, fills it with services
 * that talk to that server, and starts followers that bring in friends, requests and blocks. A
 * test acts through a player's controls or straight on `server.world`, then waits with `sees` for
 * the expected state. Constructing a `Player` reads the shared `server`, so one must have been
 * started before.
 */
import { WebSocket as NodeWebSocket } from 'ws';
import { sleep } from '#/base/sleep';
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { PlayerNetworkId, toTovakPlayerId } from '#/data/playerIdentity';
import { initPlayerInfoStore } from '#/data/players/playerInfoState';
import { seedUser } from '#/data/user/seedUser';
import { userFragmentStoreState } from '#/data/user/userState';
import { DevserviceGrpcApi } from '#/net/devservice/DevserviceGrpcApi';
import { presenceSessionInitializedState } from '#/presence/presenceSession';
import { signInState, Tolva } from '#/state';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { VeskClient } from '#/telemetry/VeskClient';
import { veskClientState } from '#/telemetry/veskClientState';
import { TelemetryAction } from '#/telemetry/vocabulary';
import { tokenFor } from '#standin/server/callers';
import { startServer, type StandinServer } from '#standin/server/server';
import { SocketStreamClient } from '#standin/shell/SocketStreamClient';
import { getBlockOrUnblockControl } from './blocking/blockOrUnblock';
import { followBlockList } from './blocking/followBlockList';
import { favoriteFriendsFragmentStoreState } from '#/friends/favoriteFriends';
import { getRemoveFriendControl } from './removeFriend';
import { followFriends } from './notifications/followFriends';
import { playerState, PlayerStateActionType } from './playerState';
import { getOrvelAddFriendControl } from './requests/addFriend';
import { followFriendRequests } from './requests/followFriendRequests';
import { type FriendRequestMethod, getFriendRequestAction } from './requests/friendRequestAction';

const { NotFriend, Friend, FavoriteFriend, FriendRequestSent, FriendRequestReceived, Blocked } =
  PlayerStateActionType;

let server: StandinServer;
let players: Player[] = [];

const idOf = (orvelPlayerId: string) =>
  toTovakPlayerId({ orvelPlayerId, playerNetworkId: PlayerNetworkId.Orvel });

/** One person's app, without its screens. */
class Player {
  private readonly tolva = new Tolva();
  private readonly service: DevserviceGrpcApi;
  private readonly stop: () => void;

  constructor(
    readonly id: string,
    { hasPresence = true } = {},
  ) {
    const address = server.origin.replace('http://', '');
    const headers = () => ({ authorization: `Bearer ${tokenFor(id)}` });
    const service = new DevserviceGrpcApi(new SocketStreamClient(address, false, headers));
    this.service = service;
    const { tolva } = this;
    const bindings = fakeBindings({
      Identity: service.IdentityService,
      Friends: service.Friends,
      FriendsNotificationsService: service.FriendsNotificationsService,
      Invites: service.Invites,
      BlockService: service.Block,
      FavoriteFriendsService: service.Favorites,
      PlayerCardService: service.PlayerCardService,
    });
    // Singletons from outside have to be in the store before their first read, which would throw
    // otherwise, so this comes ahead of the followers.
    tolva.addExternalSingletonState(tovakBindingsState, bindings);
    tolva.addExternalSingletonState(metricClientState, { addEvent: () => {} } as unknown as MetricClient);
    tolva.addExternalSingletonState(veskClientState, new VeskClient(() => Promise.resolve(200)));
    tolva.get(userFragmentStoreState).setSeedStrategy({ fetch: () => seedUser(tolva) });
    initPlayerInfoStore(tolva);
    if (hasPresence) this.startPresence();
    // Each follower returns its own stop function; the three are folded into one for `leave`. With
    // `hasPresence` true, presence has already started by now.
    const stops = [followFriends, followFriendRequests, followBlockList].map((follow) => follow(tolva, id));
    this.stop = () => stops.forEach((stop) => stop());
    players.push(this);
  }

  /** Resolves once this player sees the other one so. */
  sees(other: string, expected: PlayerStateActionType): Promise<void> {
    // The current state counts too, because the subscription fires immediately. There is no time
    // limit here: a state that doesn't come leaves the promise pending until the test itself times
    // out.
    return new Promise((resolve) => {
      const stop = this.tolva.subscribeToItemUpdates(
        playerState,
        idOf(other),
        (state) => {
          if (state !== expected) return;
          resolve();
          // On an immediate match this callback runs before `subscribeToItemUpdates` has returned,
          // when `stop` can't be read yet and would throw. Waiting one microtask lets the
          // assignment finish first.
          void Promise.resolve().then(() => stop());
        },
        true,
      );
    });
  }

  startPresence = () => this.tolva.set(presenceSessionInitializedState, true);

  add = (other: string) =>
    getOrvelAddFriendControl(this.tolva, this.service.Invites, idOf(other), {
      destinationName: 'search_results',
    })();
  answer = (method: FriendRequestMethod, other: string) =>
    getFriendRequestAction(this.tolva, this.service.Invites, method, idOf(other), {
      destinationName: 'received_requests',
    })();
  remove = (other: string) => getRemoveFriendControl(this.tolva, this.service.Friends, idOf(other))();
  /**
   * The action is passed in rather than worked out from the current state, so blocking twice stays
   * a block.
   */
  block = (other: string, action: TelemetryAction.Block | TelemetryAction.Unblock) =>
    getBlockOrUnblockControl(this.tolva, this.service.Block, idOf(other), action, undefined)();
  favour = (other: string) =>
    this.tolva.get(favoriteFriendsFragmentStoreState).addFavoriteFriend(idOf(other));

  leave(): void {
    this.stop();
    this.tolva.get(signInState).end();
  }
}

beforeAll(() => {
  globalThis.WebSocket ??= NodeWebSocket as unknown as typeof WebSocket;
  jest.spyOn(console, 'info').mockImplementation();
});
beforeEach(async () => {
  // Port 0 lets the system pick a free port; players learn it from `server.origin`.
  server = await startServer({ port: 0 });
});
afterEach(async () => {
  // Players leave while the server still runs, and the list is emptied so the next test doesn't
  // stop them again.
  players.forEach((player) => player.leave());
  players = [];
  await server.close();
});

/** Two players who have nothing to do with each other yet. */
async function meet(): Promise<[Player, Player]> {
  const { social } = server.world;
  social.unfriend('juno', 'marlow');
  // The spy still calls the real `onChange`. It has to be in place before the players exist, or
  // their first calls would go uncounted.
  const listening = jest.spyOn(social, 'onChange');
  const juno = new Player('juno');
  const marlow = new Player('marlow');
  await Promise.all([juno.sees('marlow', NotFriend), marlow.sees('juno', NotFriend)]);
  // Seeing `NotFriend` doesn't prove that the server is already passing changes on to both. This
  // polls until `onChange` was called with two different first arguments: calls for juno, juno and
  // marlow make a set of 2 and end the wait, two for juno alone don't.
  while (new Set(listening.mock.calls.map(([id]) => id)).size < 2) await sleep(10);
  return [juno, marlow];
}

test('an accepted request makes friends on both sides, until one ends the friendship', async () => {
  const [juno, marlow] = await meet();
  await juno.add('marlow');
  await Promise.all([juno.sees('marlow', FriendRequestSent), marlow.sees('juno', FriendRequestReceived)]);
  await marlow.answer('AcceptReceivedFriendInvite', 'juno');
  await Promise.all([juno.sees('marlow', Friend), marlow.sees('juno', Friend)]);

  await juno.favour('marlow');
  await juno.sees('marlow', FavoriteFriend);
  expect(server.world.social.isFavourite('juno', 'marlow')).toBe(true);

  // Marlow ends it, yet juno's side must drop from `FavoriteFriend` to `NotFriend` too, so the
  // favourite doesn't outlive the friendship.
  await marlow.remove('juno');
  await Promise.all([juno.sees('marlow', NotFriend), marlow.sees('juno', NotFriend)]);
});

test('what changes before notifications come is seen too', async () => {
  const { social } = server.world;
  social.unfriend('juno', 'marlow');
  // Without presence, the friendship made below comes before juno's notifications start, so it has
  // to be picked up once presence begins.
  const juno = new Player('juno', { hasPresence: false });
  await juno.sees('marlow', NotFriend);
  social.befriend('juno', 'marlow');
  juno.startPresence();
  await juno.sees('marlow', Friend);
});

test('a blocked friend is a friend no more, and a stranger once unblocked', async () => {
  const [juno, marlow] = await meet();
  server.world.social.befriend('juno', 'marlow');
  await Promise.all([juno.sees('marlow', Friend), marlow.sees('juno', Friend)]);
  await juno.block('marlow', TelemetryAction.Block);
  // The block shows on the blocker's side only; the other player just sees a stranger.
  await Promise.all([juno.sees('marlow', Blocked), marlow.sees('juno', NotFriend)]);
  // What the Block screen does stays what it says.
  await juno.block('marlow', TelemetryAction.Block);
  expect(server.world.social.list('juno', 'blocked').has('marlow')).toBe(true);
  await juno.block('marlow', TelemetryAction.Unblock);
  // Unblocking doesn't bring the friendship back: the state is `NotFriend`, not the `Friend` from
  // before the block.
  await juno.sees('marlow', NotFriend);
});
