/*
 * Checks fragments, their combined state, the promises that wait for them, the two kinds of store
 * and the schedulers that decide when to fetch. Time is faked throughout: a test starts a fetch or
 * a wait, moves the clock by a known amount and compares what readers saw or how often something
 * was called. Where promises are involved, the clock is moved with the async functions or a
 * resolved promise is awaited, because results arrive in microtasks that a plain timer step does
 * not run.
 */
import { autorun, computed } from 'mobx';
import { appInternetState, appStateStatus } from '#/device/appStatus';
import { signInState, Tolva, type TolvaState } from '#/state';
import { BaseStream } from '#/streams/BaseStream';
import { ComputedFragment } from './ComputedFragment';
import { Fragment, type FragmentProps } from './Fragment';
import type { SeedResult } from './fragmentResults';
import { fragmentsState } from './fragmentsState';
import { FragmentStore } from './FragmentStore';
import { FragmentPatience, fragmentPromise, fragmentsPromise } from './fragmentWaits';
import { OnDemandScheduler, OnExpiredScheduler } from './schedulers';
import { SingletonFragmentStore } from './SingletonFragmentStore';

const loaded = <T>(data: T): SeedResult<T> => ({ data: { data, loading: false, uninitialized: false } });
/**
 * Typed with `never`, so that it fits a store of any content.
 */
const failed: SeedResult<never> = { error: new Error('offline') };

// With `Math.random` fixed at 0, whatever draws on it gives the same times in each run, and the
// exact milliseconds below can be expected.
beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(Math, 'random').mockReturnValue(0);
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test('an update replaces the props whole and tells readers, also of equal content', () => {
  const fragment = new Fragment<string>('a', { data: 'x' });
  const seen: FragmentProps<string>[] = [];
  autorun(() => seen.push(fragment.toProps()));
  fragment.update({ ...fragment.toProps(), loading: true });
  // This update brings no data, so `x` is gone. The given timestamp of 5 is not kept either: the
  // fragment is stamped with the current time.
  fragment.update({ loading: true, timestamp: 5 });
  fragment.update({ loading: true });
  fragment.invalidateTimestamp();
  // The timestamp is already -1, so this second call changes nothing and adds no sixth entry.
  fragment.invalidateTimestamp();
  const timestamp = Date.now();
  expect(seen).toEqual([
    { data: 'x' },
    { data: 'x', loading: true, timestamp },
    { loading: true, timestamp },
    { loading: true, timestamp },
    { loading: true, timestamp: -1 },
  ]);
});

test('a computed fragment tells of real changes only', () => {
  const source = new Fragment<string[]>('a', { data: ['x'] });
  const derived = new ComputedFragment('b', () => ({
    data: [...(source.data ?? [])],
    loading: source.loading,
  }));
  const reader = jest.fn<void, [unknown]>();
  autorun(() => reader(derived.data));
  // The source tells its readers of an update even with equal content, and the derived fragment
  // builds a new array. Its reader is still not run again, because the content is the same.
  source.update({ data: ['x'] });
  expect(reader).toHaveBeenCalledTimes(1);
  source.update({ data: ['y'] });
  expect(reader).toHaveBeenCalledTimes(2);
});

test('several fragments are as far as the last of them', () => {
  const error = new Error('first');
  // With no fragments, `every` gives true and `some` gives false: nothing is missing and nothing
  // is under way.
  expect(fragmentsState([])).toEqual({
    hasData: true,
    loading: false,
    uninitialized: false,
    error: undefined,
  });
  // A data value of 0 counts as data, since the check is for undefined. The other two have none,
  // so `hasData` is false, and the earlier of the two errors is taken.
  expect(fragmentsState([{ data: 0 }, { error, loading: true }, { error: new Error('second') }])).toEqual({
    hasData: false,
    loading: true,
    uninitialized: false,
    error,
  });
  // The second entry is an already combined state, known by its `hasData` field, so states can be
  // combined again.
  expect(
    fragmentsState([{ data: 1 }, { hasData: false, loading: false, uninitialized: true }]),
  ).toMatchObject({
    hasData: false,
    uninitialized: true,
  });
});

describe('waiting for first data ends', () => {
  async function settledAfter(steps: [number, FragmentProps<string>][]): Promise<number | undefined> {
    const fragment = new Fragment<string>('a', { uninitialized: true });
    const start = Date.now();
    let end: number | undefined;
    void fragmentPromise(fragment, FragmentPatience.Page).then(() => (end = Date.now() - start));
    for (const [time, props] of steps) setTimeout(() => fragment.update(props), time);
    // Runs past the 8000 ms of `Page`, so that a wait ended by its patience is measured as well.
    await jest.advanceTimersByTimeAsync(9000);
    return end;
  }

  // An update replaces the props whole. The error alone therefore also removes `uninitialized`,
  // and the fragment counts as settled at 300. With `loading` set it stays unsettled until 8000.
  test.each<[string, number, [number, FragmentProps<string>][]]>([
    ['with the data', 300, [[300, { data: 'x' }]]],
    ['with an error', 300, [[300, { error: new Error() }]]],
    ['with nothing found', 300, [[300, { loading: false, uninitialized: false }]]],
    ['when the patience runs out', 8000, [[300, { loading: true }]]],
  ])('%s', async (_name, expected, steps) => {
    expect(await settledAfter(steps)).toBe(expected);
  });

  // No timer is moved in this test, so an await that depended on the patience would never come
  // back.
  test('at once for nothing, or without patience', async () => {
    expect((await fragmentsPromise([])).data).toEqual([]);
    const fragment = new Fragment<string>('a', { loading: true });
    expect((await fragmentPromise(fragment, FragmentPatience.None)).data).toBeUndefined();
  });
});

test('fragments come into being while a derived value is evaluated', () => {
  const store = new FragmentStore<string>(new Tolva());
  const sizes: number[] = [];
  autorun(() => sizes.push(store.fragmentsList.get().length));
  const read = jest.fn((): string => store.get('a').data ?? 'none');
  const values: string[] = [];
  const derived = computed<string>(read);
  autorun(() => values.push(derived.get()));
  store.get('a').update({ data: 'x' });
  expect(values).toEqual(['none', 'x']);
  expect(store.getMaybeUntracked('b')).toBeUndefined();
  store.getByIds(['a', 'b', 'c']);
  // The first `a` is made inside the computed value and takes the list from 0 to 1. `getByIds`
  // then makes `b` and `c` in one transaction, so the list goes from 1 to 3 without showing 2.
  expect(sizes).toEqual([0, 1, 3]);
});

describe('a seeded store', () => {
  function seeded(results: SeedResult<string>[]) {
    const tolva = new Tolva();
    const store = new SingletonFragmentStore<string>(tolva);
    // Once the given results are used up, every further fetch fails.
    const fetch = jest.fn(() => Promise.resolve(results.shift() ?? failed));
    const dispose = store.setSeedStrategy({ fetch });
    return { tolva, store, fetch, dispose };
  }

  test('asks again after growing pauses until it succeeds; a failure shows only once it lasts', async () => {
    const { store, fetch } = seeded([failed, failed, failed, failed, loaded('first')]);
    const seen: string[] = [];
    const start = Date.now();
    for (const calls of [1, 2, 3, 4, 5]) {
      // Goes from timer to timer until the next fetch has begun. The step of 0 ms after it lets
      // the result arrive without moving the clock.
      while (fetch.mock.calls.length < calls) jest.advanceTimersToNextTimer();
      await jest.advanceTimersByTimeAsync(0);
      const { data, error, loading } = store.get();
      seen.push(`${Date.now() - start} ${data ?? error?.message ?? (loading && 'loading')}`);
    }
    // The pauses are 3000, 4800, 7680 and 12288 ms, each 1.6 times the one before. The first two
    // failures still read as loading; the error appears with the third, at 7800.
    expect(seen).toEqual(['0 loading', '3000 loading', '7800 offline', '15480 offline', '27768 first']);
    await jest.advanceTimersByTimeAsync(600_000);
    expect(fetch).toHaveBeenCalledTimes(5);
  });

  test('keeps what it has when a renewal fails, and is renewed later', async () => {
    const { store } = seeded([loaded('first'), failed, loaded('second')]);
    await jest.advanceTimersByTimeAsync(0);
    await store.reseed();
    expect(store.get()).toMatchObject({ data: 'first', loading: false, error: undefined });
    // The failed renewal is tried again after the first pause of 3000 ms, though the reader saw no
    // error.
    await jest.advanceTimersByTimeAsync(3000);
    expect(store.get().data).toBe('second');
  });

  test.each([
    ['network', appInternetState, false, true],
    ['app', appStateStatus, 'background', 'active'],
  ] as const)('asks at once when the %s returns, and then as after a first failure', async (...row) => {
    const [, state, away, back] = row;
    const { tolva, fetch } = seeded([]);
    // With no results each fetch fails, and in ten minutes the pauses grow far beyond 3000 ms. A
    // second call 3000 ms after the return thus shows that the pauses began anew.
    await jest.advanceTimersByTimeAsync(600_000);
    tolva.set(state as TolvaState<unknown>, away);
    fetch.mockClear();
    tolva.set(state as TolvaState<unknown>, back);
    expect(fetch).toHaveBeenCalledTimes(1);
    await jest.advanceTimersByTimeAsync(3000);
    expect(fetch).toHaveBeenCalledTimes(2);
  });

  test('hears nothing of a disposed seed', async () => {
    const { store, fetch, dispose } = seeded([loaded('late')]);
    // The first fetch is already in flight here. Its result must not reach the store, and `reseed`
    // must not start another.
    dispose();
    await jest.advanceTimersByTimeAsync(10_000);
    await store.reseed();
    expect(fetch).toHaveBeenCalledTimes(1);
    expect(store.get().data).toBeUndefined();
  });

  test('starts afresh when the sign-in ends, whatever is in flight', async () => {
    const tolva = new Tolva();
    const store = new SingletonFragmentStore<string>(tolva);
    const results = [loaded('mine'), loaded('late')];
    store.setSeedStrategy({ fetch: () => Promise.resolve(results.shift() ?? failed) });
    await jest.advanceTimersByTimeAsync(0);
    // Left in flight on purpose: `late` arrives after the sign-in has ended and must not fill the
    // emptied fragment.
    void store.reseed();
    tolva.get(signInState).end();
    await jest.advanceTimersByTimeAsync(10_000);
    expect(store.get().toProps()).toMatchObject({ loading: false, uninitialized: true });
    expect(store.get().data).toBeUndefined();
  });
});

test('a store of one fragment gives it every item of its stream, until the stream ends', () => {
  const store = new SingletonFragmentStore<number[]>(new Tolva());
  const stream = new BaseStream<number>();
  store.setStreamStrategy({
    stream,
    // Each item is added to what the fragment holds, so a lost, repeated or reordered item would
    // show in the final list.
    updater: (fragment, { data }) => fragment.update({ data: [...(fragment.data ?? []), data ?? 0] }),
  });
  stream.data.trigger(1);
  stream.data.trigger(2);
  jest.advanceTimersByTime(10);
  stream.data.trigger(3);
  // Item 3 came before the end and is still delivered, though no timer has run since; item 4 came
  // after it and is dropped.
  stream.end.trigger();
  stream.data.trigger(4);
  jest.runAllTimers();
  expect(store.get().data).toEqual([1, 2, 3]);
});

test('an on-demand scheduler hands over each fragment whenever it is uninitialized', async () => {
  const store = new FragmentStore<string>(new Tolva());
  const fetched: string[] = [];
  const scheduler = new OnDemandScheduler(store.fragmentsList, (fragment) => {
    fetched.push(fragment.id);
    // Clearing the flag takes the fragment out of the scheduler's search. Setting it again further
    // down is what brings `a` a second time.
    store.updateFragments([fragment], { uninitialized: false });
  });
  store.get('a');
  await Promise.resolve();
  store.get('b');
  await Promise.resolve();
  store.updateFragments([store.get('a')], { uninitialized: true });
  await Promise.resolve();
  scheduler.dispose();
  store.get('c');
  await Promise.resolve();
  expect(fetched).toEqual(['a', 'b', 'a']);
});

test('data that somebody reads is renewed when it has grown old', async () => {
  const store = new FragmentStore<string>(new Tolva());
  const expired: string[] = [];
  const scheduler = new OnExpiredScheduler(
    store.fragmentsList,
    (fragment) => {
      expired.push(fragment.id);
      fragment.update({ data: 'new' });
    },
    { maxAge: 1000 },
  );
  for (const id of ['read', 'unread']) store.get(id).update({ data: 'old' });
  const stop = autorun(() => store.get('read').data);
  // At a `maxAge` of 1000, 2500 ms have room for two renewals, as each update stamps the data
  // anew. The other fragment is as old, but nobody reads it.
  await jest.advanceTimersByTimeAsync(2500);
  expect(expired).toEqual(['read', 'read']);
  store.get('unread').invalidateTimestamp();
  const stopOther = autorun(() => store.get('unread').data);
  // The scheduler checks a newly arrived reader in a microtask, which runs here. The invalidated
  // timestamp of -1 makes the data long expired.
  await jest.advanceTimersByTimeAsync(0);
  expect(expired).toEqual(['read', 'read', 'unread']);
  stop();
  stopOther();
  scheduler.dispose();
});
