/*
 * Checks what the call layers record and what still reaches the caller. setUp replaces the
 * client's two request methods with an answer from the test, so nothing goes over the network, and
 * then applies withMetrics and withLogging. Stream tests use a ManualHandle, whose events they
 * fire by hand.
 */
import { StringValue } from '#/proto/common/v1/common';
import { withLogging, withMetrics } from './callLayers';
import { GrpcWebWrapper } from './GrpcWebWrapper';
import type { ServerStreamHandle } from './streamHandles';

const FOLLOW = '/pelk.social.follow.v1.FollowService/ListFollowedPlayersStreaming';

/** A stream whose events the test gives. */
class ManualHandle implements ServerStreamHandle<StringValue> {
  data: (message: StringValue) => void = () => {};
  end: () => void = () => {};
  error: (error: unknown) => void = () => {};
  /**
   * Each registration replaces the one before, so there is one handler for each event, as
   * observeHandle expects.
   */
  onData = (handler: (message: StringValue) => void) => void (this.data = handler);
  onEnd = (handler: () => void) => void (this.end = handler);
  onError = (handler: (error: unknown) => void) => void (this.error = handler);
  cancel = () => {};
}

function setUp(answer: () => Promise<unknown>) {
  const client = new GrpcWebWrapper('', false, () => ({}));
  // Must come before the layers are applied, because they bind the methods that they find on the
  // client at that moment.
  client.makeUnaryRequest = client.makeServerStreamingRequest = answer as never;
  const recorded: unknown[] = [];
  const addDurationEvent = (metric: string, duration: number, value: string, message?: string) => {
    // Durations differ from run to run, so they are only checked for not being negative and are
    // left out of the recorded list.
    expect(duration).toBeGreaterThanOrEqual(0);
    recorded.push([metric, value, message]);
  };
  return { client: withLogging(withMetrics(client, { addDurationEvent }), 'compact'), recorded };
}

const call = (path: string) => [path, StringValue, StringValue, { value: '' }] as const;

beforeEach(() => void jest.spyOn(console, 'info').mockImplementation());

test.each([
  ['/a.B/C', 'it failed', 'it failed'],
  [
    FOLLOW,
    `Grpc error received for ${FOLLOW} (status = 9, message = Pid 123 doesn't exist)`,
    `Grpc error received for ${FOLLOW} (status = 9, message = Pid <PID> doesn't exist)`,
  ],
  [FOLLOW, 'No access token available', 'No access token available'],
])(
  'a failed call of %s is one metric without player ids, and reaches the caller as it was',
  async (path, message, metric) => {
    const error = new Error(message);
    const { client, recorded } = setUp(() => Promise.reject(error));
    // toBe asks for the very same error object: the player id is replaced only in the metric, and
    // the caller keeps the full message.
    await expect(client.makeUnaryRequest(...call(path))).rejects.toBe(error);
    expect(recorded).toEqual([['query_error', path, metric]]);
  },
);

test('an answered call is one metric', async () => {
  const { client, recorded } = setUp(() => Promise.resolve({ value: 'hi' }));
  await expect(client.makeUnaryRequest(...call('/a.B/C'))).resolves.toEqual({ value: 'hi' });
  expect(recorded).toEqual([['query', '/a.B/C', undefined]]);
});

test('a stream passes every event through both layers; its first end and each error are measured', async () => {
  const handle = new ManualHandle();
  const { client, recorded } = setUp(() => Promise.resolve(handle));
  const stream = await client.makeServerStreamingRequest(...call('/a.B/C'));
  const received: unknown[] = [];
  stream.onData(({ value }) => received.push(value));
  stream.onEnd(() => received.push('end'));
  stream.onError((error) => received.push(error));

  handle.data({ value: 'one' });
  // A delivered message is not measured; the stream is recorded once it ends or fails.
  expect(recorded).toEqual([]);
  handle.end();
  handle.end();
  // A plain string instead of an Error, which still gives the metric its text.
  handle.error('broken');
  handle.error('again');
  expect(received).toEqual(['one', 'end', 'end', 'broken', 'again']);
  expect(recorded).toEqual([
    ['query', '/a.B/C', undefined],
    ['query_error', '/a.B/C', 'broken'],
    ['query_error', '/a.B/C', 'again'],
  ]);
});
