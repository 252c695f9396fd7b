/*
 * Tests useQuery inside an observer component whose calls stay open until the test answers them.
 * That control over timing lets the tests check loading states, answers in the wrong order and
 * answers that come too late. The hook's latest return value is captured on render, and new props
 * are given by rendering the same tree again.
 */
import { act, render } from '@testing-library/react-native';
import { observer } from 'mobx-react-lite';
import { t } from '#/schema/t';
import { Tolva, TolvaRoot, type TolvaState, tolvaState } from '#/state';
import type { QueryResult } from './runQuery';
import { useQuery } from './useQuery';

type Result = QueryResult<string>;
type Options = {
  id?: string;
  cache?: TolvaState<Result>;
  queryIsReady?: boolean;
  skipQueryOnMount?: boolean;
};

/**
 * Shared by several tests without leaking between them, since setUp makes a new Tolva for each.
 */
const searchCache = tolvaState<Result>({
  debugName: 'searchCache',
  default: { loading: false, skipped: true },
});

/** Calls that answer when the test says so, in any order. */
function setUp(first: Options = {}) {
  const calls: { id: string; answer(text: unknown): Promise<void> }[] = [];
  let latest: ReturnType<typeof useQuery<string, string, string>> | undefined;
  const Part = observer(function Part({ id = 'a', ...options }: Options) {
    latest = useQuery<string, string, string>(
      (argument) =>
        new Promise((resolve) => {
          // act lets React finish the updates an answer causes before the test goes on. The cast
          // allows answers of the wrong type, such as 5.
          const answer = (text: unknown) => act(() => Promise.resolve(resolve(text as string)));
          // Calls that run by themselves have no argument and are recorded under the id prop;
          // manual ones under their argument.
          calls.push({ id: argument ?? id, answer });
        }),
      [id],
      t.string,
      options,
    );
    return null;
  });
  const tolva = new Tolva();
  const tree = (options: Options) => (
    <TolvaRoot tolva={tolva}>
      <Part {...options} />
    </TolvaRoot>
  );
  const view = render(tree(first));
  return { calls, tolva, result: () => latest, change: (options: Options) => view.rerender(tree(options)) };
}

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation());

test('runs by itself once ready and for each new dependency, keeping the earlier data while it loads', async () => {
  const { calls, result, change } = setUp({ queryIsReady: false });
  expect(calls).toEqual([]);
  expect(result()?.fetch).toBeUndefined();

  change({});
  await calls[0]?.answer('first');
  expect(result()).toMatchObject({ data: 'first', loading: false });

  change({ id: 'b' });
  // The dependency change starts the second run, which keeps the first run's data next to loading.
  expect(result()).toMatchObject({ data: 'first', loading: true });
  await calls[1]?.answer(5);
  expect(result()).toMatchObject({ error: expect.any(Error) as Error, loading: false });
  // 5 fails the t.string schema, and the error result replaces the held one whole, so 'first' is
  // gone too.
  expect(result()).not.toHaveProperty('data');
  expect(calls.map((call) => call.id)).toEqual(['a', 'b']);
});

test.each<[string, TolvaState<Result> | undefined]>([
  ['screen state', undefined],
  ['a store entry', searchCache],
])('an older run that answers last never replaces a newer result in %s', async (_, cache) => {
  const { calls, result } = setUp({ cache, skipQueryOnMount: true });
  expect(calls).toEqual([]);
  act(() => void result()?.fetch?.('old'));
  act(() => void result()?.fetch?.('new'));
  await calls[1]?.answer('new');
  // The second run has replaced the first one's loading object, so this answer no longer finds its
  // own mark and isn't stored.
  await calls[0]?.answer('old');
  expect(result()).toMatchObject({ data: 'new', loading: false });
});

test('an answer that comes after the store entry was reset is dropped', async () => {
  const { calls, result, tolva } = setUp({ cache: searchCache });
  // The reset restores the default in place of the loading mark. It doesn't change fetch, so the
  // query isn't run again either.
  act(() => tolva.reset(searchCache));
  await calls[0]?.answer('late');
  expect(result()).toMatchObject({ loading: false, skipped: true });
});
