import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { NativeError } from '#/bridge/NativeError';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { currentToastState } from '#/overlays/toastQueue';
import { Tolva, TolvaRoot } from '#/state';
import { useLogin } from './useLogin';

function setUp() {
  const tolva = new Tolva();
  const logins: { bypassLoginPage?: boolean }[] = [];
  let fail: (error: Error) => void = () => {};
  const login = (request: { bypassLoginPage?: boolean }) => {
    logins.push(request);
    return new Promise<never>((_, reject) => (fail = reject));
  };
  tolva.addExternalSingletonState(tovakBindingsState, fakeBindings({ Identity: { login } }));
  const { result } = renderHook(useLogin, {
    wrapper: ({ children }: PropsWithChildren) => <TolvaRoot tolva={tolva}>{children}</TolvaRoot>,
  });
  const press = (bypassLoginPage: boolean) => act(() => void result.current.login(bypassLoginPage));
  const failWith = (error: Error) => act(() => Promise.resolve(fail(error)));
  return { result, logins, press, failWith, toast: () => tolva.get(currentToastState)?.content.title };
}

test('two quick presses start one sign-in', () => {
  const { result, logins, press } = setUp();
  press(false);
  press(true);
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
  expect(toast()).toEqual(expected);
  expect(result.current.isBusy).toBe(false);
  press(true);
  expect(logins).toHaveLength(2);
  expect(toast()).toBeUndefined();
});
