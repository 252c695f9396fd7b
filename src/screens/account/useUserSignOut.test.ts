/*
 * Runs the sign-out against fake bindings that write each call into one list, then compares the
 * list with the expected order. The cases cover a device with and without registration, a step
 * that rejects, steps that don't answer and a failed logout. Fake timers let the deadlines pass
 * without real waiting.
 */
import { sleep } from '#/base/sleep';
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { currentToastState } from '#/overlays/toastQueue';
import { isSigningOutState } from '#/presence/presenceSession';
import { pushNotificationState } from '#/push/PushNotificationState';
import { Tolva } from '#/state';
import { LONGEST_PRESENCE_STEP_MS, signOut } from './useUserSignOut';

// The confirmation dialog plays no part here, as the tests call signOut directly.
jest.mock('#/ui/modals/showConfirmModal', () => ({}));
jest.mock('#/push/PushNotificationState', () => ({
  pushNotificationState: { kind: 'tolvaSingleton', key: 'push', create: () => ({}) },
}));

afterEach(() => jest.useRealTimers());

test.each([
  [true, '', ['unavailable', 'unregister', 'detach', 'shutdown', 'logout']],
  [false, '', ['unavailable', 'detach', 'shutdown', 'logout']],
  [true, 'detach', ['unavailable', 'unregister', 'detach', 'shutdown', 'logout']],
  [true, 'silent detach, silent shutdown', ['unavailable', 'unregister', 'detach', 'shutdown', 'logout']],
  [true, 'logout', ['unavailable', 'unregister', 'detach', 'shutdown', 'logout', 'check']],
])('registered: %s, failing: "%s" → %j', async (isRegistered, failing, expected) => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  const steps: string[] = [];
  // The name is noted before the outcome is chosen, so a failing step is listed too. A "silent"
  // one returns a promise that doesn't settle and can end only by its deadline.
  const step = (name: string) => () => {
    steps.push(name);
    if (failing.includes(`silent ${name}`)) return new Promise<never>(() => {});
    return name === failing ? Promise.reject(new Error(name)) : Promise.resolve({});
  };
  const tolva = new Tolva();
  let isDone = false;
  tolva.addExternalSingletonState(
    tovakBindingsState,
    fakeBindings({
      Notifications: {
        // True only after the registration has finished. A sign-out that didn't wait for it would
        // skip "unregister" and fail the first case.
        isDeviceRegistered: () => ({ isRegistered: isRegistered && isDone }),
        unregisterDevice: step('unregister'),
      },
      PresenceSession: {
        detachFromPresenceSession: step('detach'),
        shutdownPresenceSession: step('shutdown'),
      },
      Identity: { logout: step('logout') },
    }),
  );
  Object.assign(tolva.get(pushNotificationState), {
    updatePermissionStatus: (status: string) => steps.push(status),
    init: () => steps.push('check'),
    registration: sleep(1000).then(() => (isDone = true)),
  });
  // An impatient second press starts nothing.
  void signOut(tolva);
  void signOut(tolva);
  // One second for the registration and a full deadline for both presence steps: 1000 + 2 * 2500 =
  // 6000 ms, enough for the case where both are silent.
  await jest.advanceTimersByTimeAsync(1000 + 2 * LONGEST_PRESENCE_STEP_MS);
  expect(steps).toEqual(expected);
  // The flag stays set after a successful logout, even if an earlier step failed; a failed logout
  // clears it and shows a toast.
  expect(tolva.get(isSigningOutState)).toBe(failing !== 'logout');
  expect(tolva.get(currentToastState) !== undefined).toBe(failing === 'logout');
});
