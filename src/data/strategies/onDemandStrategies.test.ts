/*
 * Tests on-demand loading through a real FragmentStore, first with a plain fetch and then with
 * OnDemandStreamStrategyExecutor. Fake timers drive batching and retries, so a test moves the
 * clock before it looks at the calls made. The streaming tests share a helper that records the
 * requested ids and keeps the streams, through which the test plays the server.
 */
import { signInState, Tolva } from '#/state';
import { BaseStream } from '#/streams/BaseStream';
import { defaultFragmentUpdater } from '../fragments/fragmentResults';
import { FragmentStore } from '../fragments/FragmentStore';
import { OnDemandStreamStrategyExecutor } from './OnDemandStreamStrategyExecutor';

interface Card {
  id: string;
}

const success = { loading: false, skipped: false };

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
});
afterEach(() => jest.useRealTimers());

test('fragments asked for together are fetched in one call; one without a result ends empty', async () => {
  const store = new FragmentStore<string>(new Tolva());
  // Answers for every id but c, to show what becomes of a fragment the answer leaves out.
  const fetch = jest.fn((ids: string[]) =>
    Promise.resolve(ids.filter((id) => id !== 'c').map((id) => ({ id, props: { data: id.toUpperCase() } }))),
  );
  store.setOnDemandStrategy({ fetch, maxBatchSize: 2 });
  store.getByIds(['a', 'b', 'c']);
  await jest.advanceTimersByTimeAsync(10);
  // With at most two ids in a batch, three ids make two calls.
  expect(fetch.mock.calls).toEqual([[['a', 'b']], [['c']]]);
  expect(store.getByIds(['a', 'c']).map(({ data, loading }) => [data, loading])).toEqual([
    ['A', undefined],
    [undefined, false],
  ]);
  // An empty outcome counts as loaded, so c is fetched again only once it is marked uninitialized.
  // That makes the third call.
  store.updateFragments([store.get('c')], { uninitialized: true });
  await jest.advanceTimersByTimeAsync(10);
  expect(fetch).toHaveBeenCalledTimes(3);
});

describe('a streaming call', () => {
  function create(tolva = new Tolva()) {
    const store = new FragmentStore<Card>(tolva);
    const streams: BaseStream<Card>[] = [];
    const requests: string[][] = [];
    // Installing again under the same key puts a new executor in place of the earlier one, while
    // store, streams and requests stay the same.
    const install = () =>
      store.useStrategy(
        'cards',
        new OnDemandStreamStrategyExecutor<Card, Card>(
          {
            fetch: (ids) => {
              requests.push(ids);
              const stream = new BaseStream<Card>();
              streams.push(stream);
              return Promise.resolve({ data: stream, ...success });
            },
            toFragmentId: ({ id }) => id,
            updater: defaultFragmentUpdater,
          },
          store.applyFragmentResults,
          store.updateFragments,
          store.fragmentsList,
        ),
      );
    install();
    return { store, streams, requests, install };
  }

  test('that is cut off is made again for those it had not told of', async () => {
    const { store, streams, requests } = create();
    store.getByIds(['a', 'b']);
    await jest.advanceTimersByTimeAsync(10);
    streams[0]?.data.trigger({ id: 'a' });
    streams[0]?.fail(new Error('cut off'));
    // Checked without moving the clock: the failure passes on the a that was still waiting in its
    // batch, while b is still loading.
    expect([store.get('a').data, store.get('b').loading]).toEqual([{ id: 'a' }, true]);
    // Long enough for the retry, which asks for b alone because a has its result.
    await jest.advanceTimersByTimeAsync(3010);
    streams[1]?.end.trigger();
    // Ten more minutes bring no third request: a clean end without an item settles b as empty.
    await jest.advanceTimersByTimeAsync(600_000);
    expect(requests).toEqual([['a', 'b'], ['b']]);
    expect(store.get('b')).toMatchObject({ data: undefined, error: undefined, loading: false });
  });

  test('that is never answered is made again', async () => {
    const { store, streams } = create();
    store.get('a');
    // The first stream stays silent throughout; by now a second call must have opened streams[1].
    await jest.advanceTimersByTimeAsync(40_000);
    streams[1]?.data.trigger({ id: 'a' });
    streams[1]?.end.trigger();
    expect(store.get('a').data).toEqual({ id: 'a' });
  });

  test('that is abandoned leaves its fragments to be asked for again', async () => {
    const { store, streams, install } = create();
    store.get('a');
    await jest.advanceTimersByTimeAsync(10);
    install();
    // The first stream belongs to the replaced executor, so its item must not reach the store. The
    // fragment was handed back as uninitialized, which is why the new executor makes a second
    // call.
    streams[0]?.data.trigger({ id: 'a' });
    await jest.advanceTimersByTimeAsync(10);
    expect(store.get('a').data).toBeUndefined();
    expect(streams).toHaveLength(2);
    streams[1]?.data.trigger({ id: 'a' });
    streams[1]?.end.trigger();
    expect(store.get('a').data).toEqual({ id: 'a' });
  });

  test('of one user fetches nothing for the next', async () => {
    const tolva = new Tolva();
    const { store, streams, install } = create(tolva);
    // Taken before the sign-out, so the final check is on the very fragment a screen would still
    // be holding.
    const shown = store.get('a');
    await jest.advanceTimersByTimeAsync(10);
    tolva.get(signInState).end();
    install();
    streams[0]?.data.trigger({ id: 'a' });
    await jest.advanceTimersByTimeAsync(5000);
    expect(streams).toHaveLength(1);
    expect(shown).toMatchObject({ data: undefined, loading: false });
  });
});
