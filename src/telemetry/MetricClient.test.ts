/*
 * Drives a `MetricClient` through a mocked `post`, which takes the JSON text of a batch and
 * answers with a status or undefined. The clock starts at 5, so `createdAt` is known, and batches
 * go out through the timer, the size limit or an explicit flush.
 */
import { MetricClient, MetricTypeDuration, MetricTypeSession } from './MetricClient';

jest.mock('#/base/logging');

const MINUTE_MS = 60_000;
const general = {
  deviceId: 'd',
  accountId: 1,
  appId: 2,
  eventType: 'tovak_mobile_generic',
  platform: 'android',
  env: 'test',
  bundle: '7',
  game: '1.0.0',
  locale: 'en-us',
  state: 'active',
};

const post = jest.fn<Promise<number | undefined>, [string]>();
let client: MetricClient;

beforeEach(() => {
  jest.useFakeTimers({ now: 5 });
  post.mockReset().mockResolvedValue(200);
  client = new MetricClient(post, general);
});
afterEach(() => jest.useRealTimers());

/** Fills the queue to an exact number of characters. */
function fill(length: number) {
  client.addEvent({ message: '' });
  const empty = JSON.stringify({ ...general, bootEndCount: 0, createdAt: 5, message: '' }).length;
  // The two events together come to `length`: the first has `empty` characters, the second `empty`
  // plus a message of `length - 2 * empty`. Brackets and commas of the batch aren't counted. The
  // sum holds only while `createdAt` is still 5.
  client.addEvent({ message: 'x'.repeat(length - 2 * empty) });
}

test('an event is the general information, its time and its own fields, which win in place', async () => {
  // The overriding `eventType` stays at its place among the general fields, and the undefined
  // `message` is left out of the JSON.
  client.addEvent({ eventType: 'tovak_mobile_chat', value: 'error', message: undefined });
  await client.flushQueue();
  expect(post.mock.lastCall).toEqual([
    '[{"deviceId":"d","accountId":1,"appId":2,"eventType":"tovak_mobile_chat","platform":"android","env":"test",' +
      '"bundle":"7","game":"1.0.0","locale":"en-us","state":"active","bootEndCount":0,"createdAt":5,"value":"error"}]',
  ]);
});

test('20,000 characters wait for the timer, one more goes out at once with the rest', () => {
  fill(20_000);
  expect(post).not.toHaveBeenCalled();
  client.addEvent({});
  expect(post).toHaveBeenCalledTimes(1);
});

test.each([
  ['503', 503, 2],
  ['429', 429, 2],
  ['no answer', undefined, 2],
  ['502', 502, 1],
  ['400', 400, 1],
])('after %s the next batch waits accordingly', async (_answer, status, minutes) => {
  post.mockResolvedValueOnce(status);
  client.addEvent({});
  await jest.advanceTimersByTimeAsync(MINUTE_MS);
  client.addEvent({});
  // Stops one millisecond short of the expected wait, so the step after it pins the exact moment:
  // two minutes after the first post for 503, 429 and no answer, one minute for 502 and 400.
  await jest.advanceTimersByTimeAsync(minutes * MINUTE_MS - 1);
  expect(post).toHaveBeenCalledTimes(1);
  await jest.advanceTimersByTimeAsync(1);
  expect(post).toHaveBeenCalledTimes(2);
});

test('after six failures in a row nothing is posted any more', async () => {
  post.mockRejectedValue(new Error('offline'));
  for (let attempt = 0; attempt < 8; attempt++) {
    client.addDurationEvent(MetricTypeDuration.Query, 1, 'method');
    // Awaiting each flush makes the failures follow one another; of eight attempts the last two
    // never reach `post`.
    await client.flushQueue();
  }
  expect(post).toHaveBeenCalledTimes(6);
});

test('a session metric counts once until the session is refreshed', async () => {
  client.addSessionEvent(MetricTypeSession.AppOpened, 1);
  client.addSessionEvent(MetricTypeSession.AppOpened, 1);
  client.refreshSession();
  client.addSessionEvent(MetricTypeSession.AppOpened, 1);
  await client.flushQueue();
  // The repeated event before the refresh is dropped, and the one after it counts again, which
  // makes two.
  expect(JSON.parse(post.mock.lastCall![0])).toHaveLength(2);
});
