/*
 * Runs the recommendation stores in a real Tolva against a faked service, faked bindings and a
 * faked clock. The fakes read the shared variables when they are called, so a test changes offers,
 * mutualFriends or isServerDown first and then moves the clock. Each test starts signed in; one
 * that needs a different first answer signs out and in again, because the stream reads the offers
 * as it starts.
 */
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { friendsMapState } from '#/friends/friendsMap';
import { orvelFriendsFragmentStoreState } from '#/friends/orvelFriends';
import type { TovakMobileGrpcApi } from '#/net/TovakMobileGrpcApi';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import { deviceStorage } from '#/platform/storage';
import { signInState, Tolva } from '#/state';
import { BaseStream } from '#/streams/BaseStream';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { followMutualFriends } from '../mutualFriends';
import { receivedFriendRequestFragmentStoreState } from '../requests/friendRequests';
import { followRecommendations } from './followRecommendations';
import {
  friendRecommendationsFragmentStore,
  friendRecommendationsState,
  updateFriendRecoList,
} from './friendRecommendations';

let tolva: Tolva;
let offers: string[];
let isServerDown: boolean;
/** By the other player; nothing: the call fails. */
let mutualFriends: Record<string, string[]>;
/**
 * Belong to the current sign-in; signIn replaces them, so signOut has to run first or the old ones
 * would be lost.
 */
let stops: (() => void)[];
const dismiss = jest.fn(() => Promise.resolve({}));

/**
 * The long form of a player's id: ines becomes ORVEL|ines|ORVEL.
 */
const idOf = (player: string) => `ORVEL|${player}|ORVEL`;
const entity = (id: string) => ({ playerId: { id } });

function answerRecommendations() {
  const stream = new BaseStream();
  // Nothing is sent before the reader starts the stream, so no message is missed, and the
  // variables are read at that moment.
  stream.onStart(() => {
    // Fails the call before any message or the end is sent.
    if (isServerDown) throw new Error('down');
    // One that says too little costs only itself.
    stream.data.trigger({ friendRecommendation: { entityId: entity('nobody') } });
    for (const id of offers) {
      stream.data.trigger({
        friendRecommendation: {
          entityId: entity(id),
          recommendationReason: { mutualFriends: [], additionalContext: {} },
          recommendationTracking: { trackingTag: `tag-${id}` },
        },
      });
    }
    stream.end.trigger();
  });
  return stream;
}

function signOut(): void {
  // Following stops before the sign-in ends, so nothing is fetched again for the user who leaves.
  stops.forEach((stop) => stop());
  tolva.get(signInState).end();
}

function signIn(): void {
  const cards = tolva.get(playerInfoFragmentStoreState);
  // Recommended players without a card are not shown, so each offered one gets a card, and so does
  // otto, the mutual friend. An empty object is enough, as the tests read no field of it.
  for (const id of [...offers, 'otto']) cards.get(idOf(id)).update({ data: {} as PlayerInfo });
  // Gives the friends list its data by hand, since no server answers for it here.
  tolva
    .get(orvelFriendsFragmentStoreState)
    .get()
    .update({ data: tolva.get(friendsMapState) });
  stops = [followRecommendations(tolva), followMutualFriends(tolva, 'juno')];
}

beforeEach(() => {
  jest.useFakeTimers();
  // Makes whatever is drawn at random the same in each run, so the waits below are predictable.
  jest.spyOn(Math, 'random').mockReturnValue(0);
  jest.spyOn(console, 'warn').mockImplementation();
  // Stored records read as an empty object, which is valid JSON.
  jest.spyOn(deviceStorage, 'getItem').mockResolvedValue('{}');
  offers = ['ines', 'saffi', 'dario'];
  isServerDown = false;
  mutualFriends = { ines: ['otto'], saffi: ['otto'], dario: ['otto'] };
  tolva = new Tolva();
  tolva.addExternalSingletonState(metricClientState, { addEvent: () => {} } as unknown as MetricClient);
  tolva.addExternalSingletonState(
    tovakBindingsState,
    fakeBindings({
      Friends: {
        // A player without an entry makes the call fail, while an empty array is a successful
        // answer without friends. The pruning test depends on this difference.
        ListMutualFriends: ({ targetEntityId }) => {
          const friends = mutualFriends[targetEntityId?.playerId?.id ?? ''];
          if (!friends) return Promise.reject(new Error('down'));
          return Promise.resolve({
            friends: friends.map((id) => ({ entity: { id: entity(id), displayName: id } })),
          } as never);
        },
      },
    }),
  );
  tolva.addExternalSingletonState(tovakGrpcApiState, {
    FriendRecommendations: {
      ListFriendRecommendationsStreaming: answerRecommendations,
      DismissFriendRecommendation: dismiss,
    },
  } as unknown as TovakMobileGrpcApi);
  signIn();
});
afterEach(() => {
  stops.forEach((stop) => stop());
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/**
 * Moves the clock and lets promises settle on the way; with 0 it merely runs what is already due.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
const recos = () => tolva.get(friendRecommendationsState).data ?? [];
const shown = () => recos().map(({ orvelPlayerId }) => orvelPlayerId);
/**
 * The update is started first and awaited last. Awaiting it at once could hang, because nothing
 * else moves the faked clock.
 */
const prune = async () => {
  const update = updateFriendRecoList(tolva, recos());
  await pass(10_000);
  await update;
};

test('what fails is asked for again, and the next user gets recommendations of their own', async () => {
  isServerDown = true;
  // The setup has already signed in, so a new sign-in makes the first call meet the failing
  // service.
  signOut();
  signIn();
  await pass(0);
  expect(shown()).toEqual([]);
  isServerDown = false;
  // Long enough for the failed call to be repeated, without the test asking for it.
  await pass(3000);
  expect(shown()).toEqual(['ines', 'saffi', 'dario']);

  signOut();
  offers = ['wren'];
  tolva
    .get(playerInfoFragmentStoreState)
    .get(idOf('wren'))
    .update({ data: {} as PlayerInfo });
  signIn();
  await pass(0);
  expect(shown()).toEqual(['wren']);
});

test('players leave who share no friend or are strangers no more; a failed call removes nobody', async () => {
  // Ines gets an empty answer and has to leave. Dario has no entry, so his call fails and he has
  // to stay. Saffi shares a friend and can leave for another reason alone, the request below.
  mutualFriends = { ines: [], saffi: ['otto'] };
  await pass(0);
  // A received request from saffi makes her more than a stranger to the user.
  tolva
    .get(receivedFriendRequestFragmentStoreState)
    .follow(() => Promise.resolve({ data: [['saffi', {} as never]], loading: false, skipped: false }));
  await prune();
  expect(shown()).toEqual(['dario']);
});

test('a dismissed player leaves at once, with the tag of the recommendation, and stays away', async () => {
  // The engine may name a player twice.
  offers.push('saffi');
  // Has the list fetched again with saffi in it twice: ines, saffi, dario, saffi.
  signOut();
  signIn();
  await pass(0);
  // The service refuses this one dismissal, which must not bring the player back.
  dismiss.mockRejectedValueOnce(new Error('down'));
  void tolva.get(friendRecommendationsFragmentStore).dismissFriendRecommendation(idOf('saffi'));
  // Checked without any wait in between, so the removal has to happen within the call itself.
  expect(shown()).toEqual(['ines', 'dario']);
  expect(dismiss).toHaveBeenCalledWith(
    expect.objectContaining({
      targetEntityId: entity('saffi'),
      recommendationTracking: { trackingTag: 'tag-saffi' },
    }),
  );
  // A minute leaves time for anything delayed that might restore the player.
  await pass(60_000);
  expect(shown()).toEqual(['ines', 'dario']);
});
