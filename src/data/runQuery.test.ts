/*
 * Checks that runQuery turns a success, a throwing call, a misshapen answer and a failing
 * transform alike into a settled result. The fake clock stands still, so the duration is exactly
 * 0.
 */
import { t } from '#/schema/t';
import { runQuery } from './runQuery';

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
  // A failed result must lack the data key itself, which toMatchObject would not show.
  expect('data' in result).toBe(!result.error);
});
