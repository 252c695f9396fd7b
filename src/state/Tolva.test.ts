/*
 * Checks the store's promises one at a time: what counts as a change, how long derived and cached
 * values are kept, how singletons come into being, and what the end of a sign-in clears.
 * Descriptors can be shared between tests because the values live in the `Tolva`, which is new for
 * each test. Time is faked, so cache lifetimes pass when a test advances the clock.
 */
import { autorun, computed, runInAction } from 'mobx';
import {
  signInState,
  Tolva,
  tolvaCache,
  tolvaComputed,
  tolvaExternalSingleton,
  tolvaSingleton,
  type TolvaSingleton,
  tolvaState,
  tolvaStateMap,
} from '.';

const names = tolvaState<readonly string[]>({ debugName: 'names', default: [] });
const scores = tolvaStateMap<number>({ debugName: 'scores', default: () => 0 });

let tolva: Tolva;
beforeEach(() => {
  tolva = new Tolva();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('a value equal to its default gives way to the one default instance', () => {
  const initial = tolva.get(names);
  tolva.set(names, (current) => [...current, 'Ada']);
  expect(tolva.get(names)).toEqual(['Ada']);
  tolva.set(names, []);
  // `toBe` asks for the same array instance: the new `[]` equals the default, so the entry was
  // deleted and the read falls back to the default.
  expect(tolva.get(names)).toBe(initial);
});

test('an equal value wakes raw readers, but neither derivations nor subscriptions', () => {
  const derive = jest.fn((list: readonly string[]) => list);
  const joined = tolvaComputed({ debugName: 'joined', get: ({ get }) => derive(get(names)) });
  const raw = jest.fn<void, [unknown]>();
  const derived = jest.fn<void, [unknown]>();
  const subscribed = jest.fn();
  tolva.set(names, ['Ada']);
  autorun(() => raw(tolva.get(names)));
  autorun(() => derived(tolva.get(joined)));
  tolva.subscribeToUpdates(names, subscribed);
  // A new array with equal content: the raw reader runs a second time and `joined` is derived
  // again, but its result equals the old one, so `derived` stays at 1. The subscription compares
  // by value and hasn't fired at all.
  tolva.set(names, ['Ada']);
  expect([raw, derive, derived, subscribed].map((call) => call.mock.calls.length)).toEqual([2, 2, 1, 0]);
});

test('changing one item wakes its reader alone, also the reader of an absent item', () => {
  const runs: string[] = [];
  for (const id of ['a', 'b']) autorun(() => runs.push(`${id}${tolva.getItem(scores, id)}`));
  tolva.setItem(scores, 'a', 1);
  tolva.setItem(scores, 'a', 2);
  tolva.resetItem(scores, 'a');
  expect(runs).toEqual(['a0', 'b0', 'a1', 'a2', 'a0']);
});

test('a derived value is shared while observed and never kept by plain reads', () => {
  const derive = jest.fn(() => 1);
  const value = tolvaComputed({ debugName: 'value', get: derive });
  tolva.get(value);
  tolva.get(value);
  expect(derive).toHaveBeenCalledTimes(2);
  // While the autorun observes, its derivation is shared: this start makes the third call and the
  // plain read after it makes none. After `stop` the derivation is dropped, so the next read is
  // the fourth.
  const stop = autorun(() => tolva.get(value));
  tolva.get(value);
  expect(derive).toHaveBeenCalledTimes(3);
  stop();
  tolva.get(value);
  expect(derive).toHaveBeenCalledTimes(4);
});

test('a circular or failed creation leaves nothing behind', () => {
  jest.spyOn(console, 'error').mockImplementation();
  let isBroken = true;
  const first: TolvaSingleton<object> = tolvaSingleton({
    debugName: 'first',
    create: (store): object => (isBroken ? store.get(second) : {}),
  })[0];
  const second: TolvaSingleton<object> = tolvaSingleton({
    debugName: 'second',
    create: (store): object => ({ of: store.get(first) }),
  })[0];
  expect(() => tolva.get(first)).toThrow(`Circular creation of singleton ${first.key}`);
  isBroken = false;
  // Works only if the failed attempt above took both descriptors off the list of those being
  // created and stored no instance.
  expect(tolva.get(second)).toEqual({ of: tolva.get(first) });
});

test('an external singleton is put in once, before its first read', () => {
  const [external] = tolvaExternalSingleton<object>({ debugName: 'external' });
  const instance = {};
  expect(() => tolva.get(external)).toThrow('needs to be added to tolva before use');
  tolva.addExternalSingletonState(external, instance);
  tolva.addExternalSingletonState(external, instance);
  expect(() => tolva.addExternalSingletonState(external, {})).toThrow('already initiated singleton');
  expect(tolva.get(external)).toBe(instance);
});

test('an object born during a derivation leaves no dependencies there', () => {
  const [born] = tolvaSingleton({ debugName: 'born', create: (store) => ({ names: store.get(names) }) });
  const derive = jest.fn(() => tolva.get(born));
  const stop = autorun(() => computed(derive).get());
  // Creating `born` read `names`, but untracked. Had the derivation picked that up, this write
  // would run it a second time.
  tolva.set(names, ['Ada']);
  expect(derive).toHaveBeenCalledTimes(1);
  stop();
});

describe('a cache value', () => {
  const cache = tolvaCache({ debugName: 'cache', default: '', ttl: 500 });

  test('goes at once with its last keep-alive', () => {
    const release = tolva.keepAlive(cache);
    tolva.set(cache, 'kept');
    release();
    expect(tolva.get(cache)).toBe('');
  });

  test('outlives its last reader by its time, and stays when a reader returns', () => {
    tolva.set(cache, 'kept');
    const release = tolva.keepAlive(cache);
    let stop = autorun(() => tolva.get(cache));
    // The autorun still reads, so releasing starts a watch instead of a reset. The reader leaves,
    // returns after 400 ms and cancels the timer; when it leaves again the full 500 ms start over:
    // kept at 499, gone at 500.
    release();
    stop();
    jest.advanceTimersByTime(400);
    stop = autorun(() => tolva.get(cache));
    jest.advanceTimersByTime(1000);
    expect(tolva.get(cache)).toBe('kept');
    stop();
    jest.advanceTimersByTime(499);
    expect(tolva.get(cache)).toBe('kept');
    jest.advanceTimersByTime(1);
    expect(tolva.get(cache)).toBe('');
  });
});

test('the end of a sign-in clears what was its user’s, in one step, whatever fails', () => {
  jest.spyOn(console, 'error').mockImplementation();
  const draft = tolvaState({ debugName: 'draft', default: '', userBound: true });
  const drafts = tolvaStateMap({ debugName: 'drafts', default: () => '', userBound: true });
  const signIn = tolva.get(signInState);
  const seen: unknown[] = [];
  runInAction(() => {
    tolva.set(names, ['device']);
    tolva.set(draft, 'mine');
    tolva.setItem(drafts, 'ada', 'mine too');
  });
  autorun(() => seen.push([tolva.get(draft), tolva.getItem(drafts, 'ada'), tolva.get(names)]));
  // The first listener throws, yet the second must still be called and the values cleared.
  signIn.onEnd(() => {
    throw new Error('broken store');
  });
  const clear = jest.fn();
  signIn.onEnd(clear);
  const isCurrent = signIn.hold();
  expect(isCurrent()).toBe(true);

  signIn.end();

  expect(isCurrent()).toBe(false);
  expect(signIn.hold()()).toBe(true);
  expect(clear).toHaveBeenCalledTimes(1);
  // Two entries, not three: both user-bound values went back in one step. `names` isn't user-bound
  // and keeps its value.
  expect(seen).toEqual([
    ['mine', 'mine too', ['device']],
    ['', '', ['device']],
  ]);
});
