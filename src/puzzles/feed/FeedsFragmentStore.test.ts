/*
 * Runs the real feed store against a fake Feeds service, with time under the test's control. The
 * fake offers the two ways in which events arrive, a live stream and a fetch of past ones, and
 * notes the calls in one list so that their order can be checked. Each test sets up its own Tolva
 * through follow, lets time pass, and compares the ids in the store.
 */
import { userFragmentStoreState } from '#/data/user/userState';
import type { UserRecord } from '#/data/user/UserRecord';
import { appInternetState } from '#/device/appStatus';
import type { TovakMobileGrpcApi } from '#/net/TovakMobileGrpcApi';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import { presenceSessionInitializedState } from '#/presence/presenceSession';
import { FeedPuzzleScoreUpdate } from '#/proto/zub/kiv/bite/v1/bite';
import { signInState, Tolva } from '#/state';
import { BaseStream } from '#/streams/BaseStream';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { feedsFragmentStoreState } from './FeedsFragmentStore';

jest.mock('#/base/logging');

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * With 0 it moves no clock but still lets waiting promises and timers that are due run.
 */
const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms);

/**
 * Changes are applied at two levels: change alters the score before it is encoded, payload
 * replaces the finished type URL or bytes.
 */
function event(id: string, seconds: number, change: object = {}, payload: object = {}) {
  const completedAt = { seconds, nanos: 0 };
  const score = {
    playerId: 'ada',
    puzzleId: 'p',
    puzzleName: 'Grid',
    puzzleScore: 0,
    completedAt,
    ...change,
  };
  const value = FeedPuzzleScoreUpdate.encode(FeedPuzzleScoreUpdate.fromPartial(score)).finish();
  const typeUrl = 'type.googleapis.com/zub.kiv.bite.v1.FeedPuzzleScoreUpdate';
  return { eventNotification: { event: { id, payload: { typeUrl, value, ...payload } } } };
}

/** A feed with these events, of which the test streams more. */
function follow(past: object[]) {
  // One log for stream and fetch alike, as the tests care which came first.
  const order: string[] = [];
  // Each stream opened adds its listener, and the last one belongs to the newest.
  const live: ((item: object) => void)[] = [];
  const feeds = {
    failures: 0,
    StreamFeedsEvents: () =>
      Promise.resolve({
        // Notes only the names of a message's fields, such as streamSetup, and not their contents.
        write: (message: object) => order.push(...Object.keys(message)),
        onData: (listener: (item: object) => void) => live.push(listener),
        onError: () => {},
        onEnd: () => {},
        cancel: () => order.push('cancel'),
      }),
    GetEvents: () => {
      order.push('GetEvents');
      const stream = new BaseStream<object>();
      stream.onStart(() => {
        // Compares before it subtracts: with failures at 1 the next fetch fails and the one after
        // it succeeds.
        if (feeds.failures-- > 0) return stream.fail('down');
        // The list is read when a fetch starts, so events that a test pushes later turn up in the
        // next fetch.
        past.forEach((item) => stream.data.trigger(item));
        stream.end.trigger();
      });
      return stream;
    },
  };
  // User, service and session are all in place before init is called below.
  const tolva = new Tolva();
  tolva.addExternalSingletonState(metricClientState, { addEvent: () => {} } as unknown as MetricClient);
  tolva.addExternalSingletonState(tovakGrpcApiState, { Feeds: feeds } as unknown as TovakMobileGrpcApi);
  tolva
    .get(userFragmentStoreState)
    .get()
    .update({ data: { personas: [] } as unknown as UserRecord });
  tolva.set(presenceSessionInitializedState, true);
  const store = tolva.get(feedsFragmentStoreState);
  const stop = store.init();
  const ids = () => store.get().data?.map(({ id }) => id);
  // Goes straight to the listener, even after a cancel, which lets a test send an event that comes
  // too late.
  return { tolva, feeds, order, ids, stop, stream: (item: object) => live.at(-1)?.(item) };
}

test('the ten newest are listed, newest first and once each, fetched or streamed', async () => {
  // Eleven events, e0 to e10, each one second newer than the last, so e0 is the one that finds no
  // room.
  const { ids, order, stream } = follow(Array.from({ length: 11 }, (_, index) => event(`e${index}`, index)));
  await pass();
  expect(order).toEqual(['streamSetup', 'streamRequest', 'GetEvents']);
  expect(ids()).toEqual(['e10', 'e9', 'e8', 'e7', 'e6', 'e5', 'e4', 'e3', 'e2', 'e1']);
  // The new event pushes out e1, e5 is listed already, and the old one is older than all ten.
  stream(event('new', 20));
  stream(event('e5', 5));
  stream(event('old', 0));
  expect(ids()).toEqual(['new', 'e10', 'e9', 'e8', 'e7', 'e6', 'e5', 'e4', 'e3', 'e2']);
});

test('events that say too little, something else or nothing readable block no other', async () => {
  // Each of the first five lacks or spoils one thing, named by its id where it has one. The good
  // one comes last, so it is reached only if none of the others stops the work.
  const { ids } = follow([
    event('', 1),
    event('when', 1, { completedAt: undefined }),
    event('who', 1, { playerId: '' }),
    event('other', 1, {}, { typeUrl: 'type.googleapis.com/other' }),
    event('broken', 1, {}, { value: new Uint8Array([255, 255]) }),
    event('good', 1),
  ]);
  await pass();
  expect(ids()).toEqual(['good']);
});

test('what failed is fetched later, and a lost network costs no event', async () => {
  const past = [event('a', 1)];
  const { tolva, feeds, ids, stream } = follow(past);
  feeds.failures = 1;
  await pass();
  // Arrives while the fetch has yet to succeed and must still be there, in its place by time, once
  // "a" is fetched.
  stream(event('live', 2));
  await pass(10_000);
  expect(ids()).toEqual(['live', 'a']);
  tolva.set(appInternetState, false);
  // Put only among the past events and never streamed, so just a new fetch after the network
  // returns can bring it.
  past.push(event('missed', 3));
  await pass(10_000);
  tolva.set(appInternetState, true);
  await pass();
  expect(ids()).toEqual(['missed', 'live', 'a']);
});

test('the feed of one player ends with their sign-in', async () => {
  const { tolva, ids, stop, stream, order } = follow([event('a', 1)]);
  await pass();
  stop();
  tolva.get(signInState).end();
  // The old listener still gets this event, yet the list must stay undefined. That cancel is the
  // last entry shows that no stream or fetch was begun afterwards.
  stream(event('late', 2));
  expect([ids(), order.at(-1)]).toEqual([undefined, 'cancel']);
});
