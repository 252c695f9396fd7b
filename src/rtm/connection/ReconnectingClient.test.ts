/*
 * Drives a ReconnectingClient through failures, breaks, restarts and stops on fake timers. The
 * factory given to the client leaves its promise open and records the attempt, so a test settles
 * it with succeed or fail and then learns from nextAttempt how long the client waited. The
 * subscriber's cleanup collects in notices why connections were left.
 */
import type { ConnectParams } from './ClientFactory';
import { ClientDisconnectReasons, ReconnectingClient } from './ReconnectingClient';

interface Attempt extends ConnectParams<string> {
  succeed(): Promise<void>;
  fail(message: string): Promise<void>;
}

let attempts: Attempt[];
let client: ReconnectingClient<string, string, typeof connection>;
const connection = { sendData: jest.fn<void, [string]>() };
const notices: unknown[] = [];

beforeEach(() => {
  jest.useFakeTimers();
  attempts = [];
  notices.length = 0;
  client = new ReconnectingClient(
    (params) =>
      new Promise((resolve, reject) => {
        const settle = (act: () => void) => async () => {
          act();
          // Lets the client's code after its await run before the test goes on, so that its state
          // and its next timer are in place.
          await jest.advanceTimersByTimeAsync(0);
        };
        attempts.push({
          ...params,
          succeed: settle(() => resolve(connection)),
          fail: (message) => settle(() => reject(new Error(message)))(),
        });
      }),
  );
  client.onConnected(() => (notice) => notices.push(notice));
});
afterEach(() => {
  client.stop();
  jest.useRealTimers();
});

const latest = () => attempts.at(-1)!;

/** How long it takes until the next attempt, in milliseconds. */
async function nextAttempt(): Promise<number> {
  const { length } = attempts;
  // The first step of 0 ms catches an attempt that is due at once. After that the clock moves by
  // 500 ms, so pauses are known to that precision, and a little over a minute without an attempt
  // counts as never.
  for (let ms = 0; ; ms += 500) {
    await jest.advanceTimersByTimeAsync(ms === 0 ? 0 : 500);
    if (attempts.length > length) return ms;
    if (ms > 60_000) return Infinity;
  }
}

test('failures are followed by growing pauses, a return of the app or the network by an attempt at once', async () => {
  client.start();
  const pauses = [await nextAttempt()];
  for (let failures = 0; failures < 4; failures++) {
    await latest().fail('no');
    pauses.push(await nextAttempt());
  }
  // The pause is 3000 ms for each failure since the last success, and the fourth would give 12,000
  // but is capped at 10,000.
  expect(pauses).toEqual([0, 3000, 6000, 9000, 10_000]);
  await latest().fail('no');
  // Starting during the pause sets the count back, so the next failure costs 3000 ms again.
  client.start();
  expect(await nextAttempt()).toBe(0);
  await latest().fail('no');
  expect(await nextAttempt()).toBe(3000);
});

test('a connection that keeps breaking within seconds is made again ever more slowly', async () => {
  client.start();
  await nextAttempt();
  const pauses: number[] = [];
  for (let breaks = 0; breaks < 3; breaks++) {
    await latest().succeed();
    latest().reconnect();
    pauses.push(await nextAttempt());
  }
  await latest().succeed();
  // After 10 seconds the connection counts as lasting and the number of broken ones returns to 0,
  // so the next break costs no pause, where it would have cost 9000 ms.
  await jest.advanceTimersByTimeAsync(10_000);
  latest().reconnect();
  pauses.push(await nextAttempt());
  expect(pauses).toEqual([0, 3000, 6000, 0]);
});

test('what an abandoned attempt still brings changes nothing', async () => {
  const errors = jest.fn();
  client.onError(errors);
  client.start();
  await nextAttempt();
  const abandoned = latest();
  client.start();
  await nextAttempt();
  expect(abandoned.lifetime.disposed).toBe(true);
  await latest().succeed();
  // This attempt's lifetime ended with the second start, so neither its error nor its late success
  // may touch the connection that stands now.
  abandoned.reconnect(new Error('late'));
  await abandoned.succeed();
  expect(await nextAttempt()).toBe(Infinity);
  expect(errors).not.toHaveBeenCalled();
  expect(notices).toEqual([]);
});

test('subscribers learn why a connection was left, and no attempt follows a stop', async () => {
  const { Reconnecting, ClientStopped } = ClientDisconnectReasons;
  const error = new Error('broken');
  client.start();
  await nextAttempt();
  await latest().succeed();
  client.sendData('hello');
  expect(connection.sendData).toHaveBeenCalledWith('hello');
  latest().reconnect(error);
  expect(() => client.sendData('hello')).toThrow('Client not ready');
  await nextAttempt();
  await latest().succeed();
  client.start();
  await nextAttempt();
  await latest().succeed();
  client.stop();
  latest().reconnect(error);
  expect(await nextAttempt()).toBe(Infinity);
  // Three connections stood and each is left with one notice; the reconnect that comes after the
  // stop adds none.
  expect(notices).toEqual([
    { reason: Reconnecting, error },
    { reason: Reconnecting },
    { reason: ClientStopped },
  ]);
});
