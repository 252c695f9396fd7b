/*
 * Runs keepStreamAttached on real BaseStream objects under fake timers and checks when a lost
 * stream is replaced. Each attach adds to streams, so its length counts the attempts, and received
 * marks an item with "re" if its stream follows a failed one. The setup supplies user data and an
 * initialized session, which the gate needs before it attaches anything.
 */
import { userFragmentStoreState } from '#/data/user/userState';
import type { UserRecord } from '#/data/user/UserRecord';
import { appInternetState } from '#/device/appStatus';
import { Tolva } from '#/state';
import { BaseStream } from '#/streams/BaseStream';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { presenceSessionInitializedState } from './presenceSession';
import { keepStreamAttached } from './streamAttachment';

let tolva: Tolva;
let streams: BaseStream<string>[];
let isServerDown: boolean;
let received: string[];
let stop: () => void;

beforeEach(() => {
  jest.useFakeTimers();
  // Waits that draw on Math.random come out the same in each run.
  jest.spyOn(Math, 'random').mockReturnValue(0);
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
  tolva = new Tolva();
  tolva.addExternalSingletonState(metricClientState, { addEvent: jest.fn() } as unknown as MetricClient);
  tolva
    .get(userFragmentStoreState)
    .get()
    .update({ data: { personas: [] } as unknown as UserRecord });
  tolva.set(presenceSessionInitializedState, true);
  streams = [];
  isServerDown = false;
  received = [];
  stop = keepStreamAttached<string>(tolva, {
    name: 'News',
    attach: () => {
      const stream = new BaseStream<string>();
      stream.onStart(() => {
        // Makes the start itself fail, which has to lead to another attempt just as a later error
        // does.
        if (isServerDown) throw new Error('down');
      });
      streams.push(stream);
      return stream;
    },
    onStream: (stream, { isReconnect }) => {
      stream.data.subscribe((item) => received.push(`${isReconnect ? 're' : ''}${item}`));
      stream.start();
      return () => stream.close();
    },
  });
});
afterEach(() => {
  stop();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);

test('an error and the end after it are one failure; the next stream takes the place of the first', async () => {
  await pass(0);
  streams[0]?.error.trigger(new Error('lost'));
  await pass(200);
  // The error has already disposed the subscriptions to this stream, so its end 200 ms later must
  // not count as a second failure or begin a second wait.
  streams[0]?.end.trigger();
  await pass(20_000);
  expect(streams).toHaveLength(2);
  streams[0]?.data.trigger('late');
  streams[1]?.data.trigger('news');
  expect(received).toEqual(['renews']);
});

test('a stream is attached again however long the server was away, and at once with the network', async () => {
  await pass(0);
  isServerDown = true;
  streams[0]?.end.trigger();
  await pass(3_600_000);
  const attempts = streams.length;
  // Between 60 and 80 attempts in 3600 seconds means a wait of roughly 45 to 60 seconds on
  // average, so the waits stop growing at some point.
  expect(attempts).toBeGreaterThan(60);
  expect(attempts).toBeLessThan(80);
  isServerDown = false;
  await pass(60_000);
  expect(streams).toHaveLength(attempts + 1);

  tolva.set(appInternetState, false);
  await pass(600_000);
  tolva.set(appInternetState, true);
  await pass(0);
  expect(streams).toHaveLength(attempts + 2);
  streams.at(-1)?.data.trigger('news');
  // There is no "re" in front, because the return of the network opens the gate anew and a fresh
  // attachment starts without a failure behind it.
  expect(received).toEqual(['news']);
});

test('a stream that held for a while is replaced soon', async () => {
  await pass(0);
  for (let round = 1; round <= 5; round += 1) {
    streams[round - 1]?.end.trigger();
    await pass(3000);
    expect(streams).toHaveLength(round + 1);
    // Together with the rest of the 3 seconds this reaches the 15 seconds after which the failure
    // count returns to 0. Without that the wait would grow from round to round and outlast the 3
    // seconds.
    await pass(15_000);
  }
});

test('when the gate closes, its stream is closed and a waiting attempt is off', async () => {
  tolva.set(presenceSessionInitializedState, false);
  await pass(0);
  // The closed gate has released this stream, so neither a late start nor late data may bring
  // anything through.
  streams[0]?.start();
  streams[0]?.data.trigger('late');
  tolva.set(presenceSessionInitializedState, true);
  await pass(0);
  streams[1]?.end.trigger();
  // Closes the gate while the next attempt is still waiting; the count stays at 2 only if the wait
  // is disposed too.
  tolva.set(presenceSessionInitializedState, false);
  await pass(60_000);
  expect([streams.length, received]).toEqual([2, []]);
});
