/*
 * Checks which values each wait takes as ready, that a wait either runs its effect or times out,
 * and that cancelling undoes the effect. Timeouts run on fake timers, so the tests move time by
 * hand.
 */
import { Tolva, tolvaState, whenDefined, whenNonNull, whenTruthy, WHEN_TIMEOUT } from '.';

const value = tolvaState<string | null | undefined>({ debugName: 'value', default: undefined });

let tolva: Tolva;
beforeEach(() => {
  tolva = new Tolva();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test.each([
  ['whenDefined', whenDefined, [false, true, true]],
  ['whenNonNull', whenNonNull, [true, false, true]],
  ['whenTruthy', whenTruthy, [false, false, false]],
])('%s tells absent, null and empty apart', (_name, wait, expected) => {
  const ready = [undefined, null, ''].map((candidate) => {
    const effect = jest.fn();
    // The getter reads nothing observable, so the wait evaluates it once, synchronously: the
    // effect has run by the time `wait` returns, or it never will.
    wait(() => candidate, effect);
    return effect.mock.calls.length === 1;
  });
  expect(ready).toEqual(expected);
});

test('a wait runs its effect once and never times out afterwards', () => {
  const effect = jest.fn();
  const onError = jest.fn();
  whenTruthy(() => tolva.get(value), effect, { timeout: 100, onError });
  tolva.set(value, 'first');
  // The first ready value disposed the autorun and cleared the timer, so neither this change nor
  // the 100 ms reach the callbacks.
  tolva.set(value, 'second');
  jest.runAllTimers();
  expect(effect.mock.calls).toEqual([['first']]);
  expect(onError).not.toHaveBeenCalled();
});

test('a wait that timed out reports it and stays over', async () => {
  const effect = jest.fn();
  const onError = jest.fn();
  whenTruthy(() => tolva.get(value), effect, { timeout: 100, onError });
  const promise = whenTruthy.promise(() => tolva.get(value), { timeout: 100 });
  jest.advanceTimersByTime(100);
  tolva.set(value, 'late');
  expect(onError).toHaveBeenCalledWith(new Error(WHEN_TIMEOUT));
  expect(effect).not.toHaveBeenCalled();
  await expect(promise).rejects.toThrow(WHEN_TIMEOUT);
});

test('cancelling undoes the effect once', () => {
  const undo = jest.fn();
  const cancel = whenDefined(
    () => 'ready',
    () => undo,
  );
  cancel();
  // The first call cleared the stored undo function before running it, so this one finds nothing
  // to run.
  cancel();
  expect(undo).toHaveBeenCalledTimes(1);
});
