import { t } from '#/schema/t';
import { runQuery } from './runQuery';
import { SimpleAbortSignal, withRetries } from './withRetries';

const failure = { error: new Error('offline'), loading: false, skipped: false };

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
});
afterEach(() => jest.useRealTimers());

test.each<[string, () => unknown, object]>([
  ['an answer is transformed', () => Promise.resolve(2), { data: 4 }],
  [
    'a call that throws',
    () => {
      throw new Error('no call');
    },
    { error: new Error('no call') },
  ],
  ['an answer of another shape', () => '2', { error: { name: 'ValidationError' } }],
  ['a transform that fails', () => 0, { error: new Error('zero') }],
])('%s gives a result', async (_name, query, expected) => {
  const transformResponse = (value: number) => {
    if (value === 0) throw new Error('zero');
    return value * 2;
  };
  const result = await runQuery(query, t.number, { transformResponse });
  expect(result).toMatchObject({ ...expected, loading: false, skipped: false, duration: 0 });
  expect('data' in result).toBe(!result.error);
});

test.each<[string, Parameters<typeof withRetries>[1], number[]]>([
  ['three attempts', {}, [0, 2000, 4000]],
  ['growing waits', { withBackoff: true }, [0, 2000, 6000]],
  ['a failure that is not worth repeating', { shouldSkipRetry: () => true }, [0]],
])('%s', async (_name, options, expected) => {
  const start = Date.now();
  const times: number[] = [];
  const result = withRetries(() => {
    times.push(Date.now() - start);
    return Promise.resolve(failure);
  }, options);
  await jest.runAllTimersAsync();
  expect(await result).toBe(failure);
  expect(times).toEqual(expected);
});

test('an aborted chain drops what was in flight', async () => {
  const abortSignal = new SimpleAbortSignal();
  const run = jest.fn(() => Promise.resolve(failure));
  const result = withRetries(run, { abortSignal });
  abortSignal.abort();
  expect(await result).toEqual({ loading: false, skipped: true, error: new Error('Aborted') });
  expect(run).toHaveBeenCalledTimes(1);
});
