/*
 * Runs useLogin against a fake sign-in that stays open until a test rejects it, with fake timers
 * to reach the time limit. setUp gives each test its own state and keeps the requests and their
 * reject functions in order of the attempts. The tests then watch the busy flag and the title of
 * the current toast.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { NativeError } from '#/bridge/NativeError';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { appStateStatus } from '#/device/appStatus';
import { currentToastState, toastState } from '#/overlays/toastQueue';
import { Tolva, TolvaRoot } from '#/state';
import { useLogin } from './useLogin';

// A sign-in without an answer would keep its timer running after the tests.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

function setUp() {
  const tolva = new Tolva();
  const logins: { bypassLoginPage?: boolean }[] = [];
  const failures: ((error: Error) => void)[] = [];
  const login = (request: { bypassLoginPage?: boolean }) => {
    // The promise's executor runs at once, so logins[i] and failures[i] belong to the same
    // attempt.
    logins.push(request);
    return new Promise<never>((_, reject) => failures.push(reject));
  };
  tolva.addExternalSingletonState(tovakBindingsState, fakeBindings({ Identity: { login } }));
  const { result, unmount } = renderHook(useLogin, {
    wrapper: ({ children }: PropsWithChildren) => <TolvaRoot tolva={tolva}>{children}</TolvaRoot>,
  });
  // The promise of login is dropped on purpose: it stays pending until the attempt is rejected, so
  // waiting for it here would hang.
  const press = (bypassLoginPage: boolean) => act(() => void result.current.login(bypassLoginPage));
  // Returning a promise makes act asynchronous, so the hook's catch handler has run before the
  // caller goes on to its expectations.
  const failWith = (error: Error, attempt = 0) => act(() => Promise.resolve(failures[attempt]!(error)));
  return {
    tolva,
    result,
    logins,
    press,
    failWith,
    unmount,
    toast: () => tolva.get(currentToastState)?.content.title,
  };
}

test('two quick presses start one sign-in', () => {
  const { result, logins, press } = setUp();
  press(false);
  press(true);
  // The one request carries the value of the first press, so the second press neither started nor
  // changed anything.
  expect(logins).toEqual([{ bypassLoginPage: false }]);
  expect(result.current.isBusy).toBe(true);
});

test.each([
  ['closing the sign-in page is no failure', new Error('auth: onBrowserCancel() called'), undefined],
  ['a failure shows its code', new NativeError('E42', 'broken'), expect.stringMatching(/ \[E42\]$/)],
  ['a failure without a code shows none', new Error('broken'), expect.not.stringContaining('[')],
])('%s, and one can sign in again', async (_, error, expected) => {
  jest.spyOn(console, 'error').mockImplementation();
  const { result, logins, press, failWith, toast } = setUp();
  press(false);
  await failWith(error);
  // An error with the code E42 gives a title that ends in " [E42]"; for the closed page no toast
  // is expected at all.
  expect(toast()).toEqual(expected);
  expect(result.current.isBusy).toBe(false);
  press(true);
  expect(logins).toHaveLength(2);
  // The new attempt has closed the toast of the failed one.
  expect(toast()).toBeUndefined();
});

test('while one has no answer another may start, which the first one no longer disturbs', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const { tolva, result, logins, press, failWith, toast } = setUp();
  press(false);
  // On the sign-in page.
  tolva.set(appStateStatus, 'background');
  // Five minutes in the background use up nothing of the limit. Only the 29 seconds and the 1
  // second after the return count, and together they reach the 30 seconds at which the attempt is
  // given up.
  act(() => jest.advanceTimersByTime(300_000));
  tolva.set(appStateStatus, 'active');
  act(() => jest.advanceTimersByTime(29_000));
  expect(result.current.isBusy).toBe(true);
  act(() => jest.advanceTimersByTime(1000));
  expect([result.current.isBusy, toast()]).toEqual([false, expect.any(String)]);
  press(false);
  expect(logins).toHaveLength(2);
  // Rejects attempt 0, which was already given up. Each attempt has its own flag, so the second
  // one stays busy and no toast appears.
  await failWith(new Error('late'));
  expect([result.current.isBusy, toast()]).toEqual([true, undefined]);
  await failWith(new Error('broken'), 1);
  expect([result.current.isBusy, toast()]).toEqual([false, expect.any(String)]);
});

test('a missing answer is told of once, also when it comes as a failure after all', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const { tolva, press, failWith, toast } = setUp();
  press(false);
  act(() => jest.advanceTimersByTime(30_000));
  expect(toast()).toEqual(expect.any(String));
  // Takes the first toast away, as otherwise a second one could not be told from it.
  tolva.get(toastState).closeAllToasts();
  await failWith(new Error('late'));
  expect(toast()).toBeUndefined();
});

test('a failure does not follow the user into the app', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const { press, failWith, unmount, toast } = setUp();
  press(false);
  await failWith(new Error('broken'));
  press(false);
  act(() => jest.advanceTimersByTime(30_000));
  expect(toast()).toEqual(expect.any(String));
  // Unmounting runs the cleanup of the hook's effect, which closes the toasts.
  unmount();
  expect(toast()).toBeUndefined();
});

test('who is signed in hears no more of the sign-in', async () => {
  const { press, failWith, unmount, toast } = setUp();
  press(false);
  // Unmounted while the attempt is still under way, so only the check for a mounted screen can
  // hold back the time limit and the rejection that follow.
  unmount();
  act(() => jest.advanceTimersByTime(30_000));
  await failWith(new Error('broken'));
  expect(toast()).toBeUndefined();
});
