/*
 * Drives an `ExperimentsClient` through a fake `post` and checks what its fragments, request
 * bodies and telemetry hold. `setUp` builds the client on a fresh `Tolva`, and `settle` lets
 * pending promises run before a test looks at the outcome. The cases cover shared requests, the
 * fall to the control group, an answer that outlives its sign-in, and the choice between plain and
 * tagged keys.
 */
import { signInState, Tolva } from '#/state';
import { selectResults, type ExperimentResult } from './experimentResults';
import { ExperimentsClient, type CommonExperimentsRequestProps } from './ExperimentsClient';

jest.mock('#/base/logging');

const result = (
  experimentKey: string,
  isRunning = true,
  variantName = 'AlternativeOrder',
): ExperimentResult => ({
  experimentKey,
  experimentId: 12,
  variantId: 3,
  variantName,
  experimentStatus: (isRunning
    ? 'EXPERIMENT_ONGOING'
    : 'EXPERIMENT_NOT_ACTIVE') as ExperimentResult['experimentStatus'],
  testParameters: {},
});
const answer = (...experiments: ExperimentResult[]) => ({
  statusCode: 200,
  text: JSON.stringify({ experiments }),
});

type Post = (url: string, body: string) => Promise<{ statusCode: number; text: string }>;

function setUp(post: Post, commonProps: object | undefined = { isDebug: true }) {
  const tolva = new Tolva();
  const client = new ExperimentsClient({
    baseUrl: 'https://x',
    domainId: '7',
    post,
    trackEvent: jest.fn(),
    getCommonRequestProps: () => commonProps as CommonExperimentsRequestProps | undefined,
    tolva,
    experimentTags: { m_ftue: ['v2'] },
  });
  return { client, signIn: tolva.get(signInState) };
}
/**
 * `setImmediate` runs after the queued promise callbacks, so an answer that `post` has resolved
 * has reached the fragments by then.
 */
const settle = () => new Promise(setImmediate);

test('one request serves all who ask, and its assignments reach telemetry', async () => {
  const post = jest.fn<ReturnType<Post>, Parameters<Post>>(() =>
    Promise.resolve(answer(result('m_ftue#v2'), result('b', false))),
  );
  const { client } = setUp(post);
  const [first, second] = client.getMany(['m_ftue', 'b']);
  // `getMany` has already marked this id as loading, so the single entry in `post.mock.calls`
  // below also proves that this call sends nothing.
  client.get('m_ftue');
  expect(first?.loading).toBe(true);
  await settle();
  expect(post.mock.calls).toEqual([
    [
      'https://x/experimentation/v1/fetch-experiment-grouping',
      '{"experimentKeys":["m_ftue","m_ftue#v2","b"],"isDebug":true,"domain":"7","titleId":"tovak","titleIdType":"service"}',
    ],
  ]);
  expect([first?.data?.variantName, second?.data?.experimentStatus]).toEqual([
    'AlternativeOrder',
    'EXPERIMENT_NOT_ACTIVE',
  ]);
  // `b` was answered too but isn't running, so it is left out; the numeric ids 12 and 3 come out
  // as strings.
  expect(client.toTelemetryInfo()).toEqual([
    { exp_id: '12', variant_id: '3', variant_name: 'AlternativeOrder', source: 'pelk_exp_plat' },
  ]);
});

// The last column is text that the fragment's error has to contain; for an error without a body
// that is the status code itself.
test.each<[string, Post, string | undefined]>([
  ['an answer without the experiment', () => Promise.resolve(answer()), undefined],
  ['an error with a message', () => Promise.resolve({ statusCode: 500, text: '{"message":"down"}' }), 'down'],
  ['an error without a body', () => Promise.resolve({ statusCode: 500, text: '' }), '500'],
  ['no answer', () => Promise.reject(new Error('offline')), 'offline'],
  [
    'an answer of another shape',
    () => Promise.resolve({ statusCode: 200, text: '{}' }),
    'Invalid experiments data',
  ],
])('%s puts the user in the control group', async (_answer, post, message) => {
  const fragment = setUp(post).client.get('m_ftue');
  await settle();
  expect([fragment.loading, fragment.data?.variantName]).toEqual([false, 'control']);
  expect(fragment.error?.message ?? '').toContain(message ?? '');
});

test('the answer for one user never fills the next one, whose own is fetched', async () => {
  const answers: ((value: { statusCode: number; text: string }) => void)[] = [];
  const { client, signIn } = setUp(() => new Promise((resolve) => answers.push(resolve)));
  client.get('m_ftue');
  // Ending the sign-in resets the store, so the `get` after it finds the fragment uninitialized
  // and sends a second request, which `answers[1]` resolves.
  signIn.end();
  const next = client.get('m_ftue');
  answers[0]?.(answer(result('m_ftue', true, 'of the first')));
  await settle();
  expect(next.data).toBeUndefined();
  answers[1]?.(answer(result('m_ftue', true, 'of the next')));
  await settle();
  expect(next.data?.variantName).toBe('of the next');
});

// A running result ranks 2, and a tag adds 1. In the last row plain has 2 and tagged 1, so plain
// wins; with both running the tagged one leads by 3 to 2.
test.each([
  [false, true, 'm_ftue#a'],
  [true, true, 'm_ftue#a'],
  [false, false, 'm_ftue#a'],
  [true, false, 'm_ftue'],
])('plain running: %s, tagged running: %s → %s', (plain, tagged, winner) => {
  const results = [result('m_ftue#a', tagged), result('m_ftue', plain)];
  expect(selectResults(results, ['m_ftue']).get('m_ftue')?.experimentKey).toBe(winner);
});
