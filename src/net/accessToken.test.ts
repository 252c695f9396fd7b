import { IdentityStatus } from '#/bridge/services';
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { appStateStatus } from '#/device/appStatus';
import { Tolva } from '#/state';
import { accessTokenState, triggerOnResume } from './accessToken';

const mockListeners = new Set<(state: string) => void>();
jest.mock('#/platform/appLifecycle', () => ({
  onAppStateChange: (listener: (state: string) => void) => {
    mockListeners.add(listener);
    return () => mockListeners.delete(listener);
  },
}));
const goTo = (state: string) => Promise.resolve(mockListeners.forEach((listener) => listener(state)));

/** A bridge that answers status checks when the test says so. */
function setUp() {
  const checks: ((status: IdentityStatus) => Promise<void>)[] = [];
  const bindings = fakeBindings({
    Identity: {
      getStatus: () =>
        new Promise((resolve) => {
          checks.push((status) => Promise.resolve(resolve({ status })));
        }),
    },
  });
  const tolva = new Tolva();
  tolva.addExternalSingletonState(tovakBindingsState, bindings);
  return { checks, identity: bindings.Identity, tolva, manager: tolva.get(accessTokenState) };
}

beforeEach(() => {
  mockListeners.clear();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('the token is usable from a READY check or a refresh, until a refresh, a sign-out or leaving the app', async () => {
  const { checks, identity, manager } = setUp();
  expect(manager.isTokenTreatedAsValid).toBe(false);
  await checks[0]?.(IdentityStatus.READY);
  expect(manager.isTokenTreatedAsValid).toBe(true);
  identity.userAuthenticationRefreshing.trigger({});
  expect(manager.isTokenTreatedAsValid).toBe(false);
  identity.userAuthenticationRefreshed.trigger({});
  expect(manager.isTokenTreatedAsValid).toBe(true);
  await goTo('inactive');
  expect(manager.isTokenTreatedAsValid).toBe(false);
  await goTo('active');
  await checks[1]?.(IdentityStatus.READY);
  expect(manager.isTokenTreatedAsValid).toBe(true);
  identity.userDeauthenticated.trigger({});
  expect(manager.isTokenTreatedAsValid).toBe(false);
});

test('a check that is answered after the app was left again changes nothing', async () => {
  const { checks, manager } = setUp();
  await goTo('background');
  await goTo('active');
  await goTo('background');
  await checks[1]?.(IdentityStatus.READY);
  expect(manager.isTokenTreatedAsValid).toBe(false);
  await goTo('active');
  expect(checks).toHaveLength(3);
});

test('the resume trigger waits for a usable token, but no longer than ten seconds, nor after the app was left again', async () => {
  const { checks, tolva } = setUp();
  const resumed = jest.fn();
  triggerOnResume(tolva, resumed);
  const bring = (state: string) => {
    tolva.set(appStateStatus, state);
    return goTo(state);
  };

  await bring('background');
  await bring('active');
  expect(resumed).not.toHaveBeenCalled();
  await checks[1]?.(IdentityStatus.READY);
  expect(resumed).toHaveBeenCalledTimes(1);

  await bring('background');
  await bring('active');
  await bring('background');
  jest.advanceTimersByTime(60_000);
  expect(resumed).toHaveBeenCalledTimes(1);
  await bring('active');
  jest.advanceTimersByTime(9_999);
  expect(resumed).toHaveBeenCalledTimes(1);
  jest.advanceTimersByTime(1);
  expect(resumed).toHaveBeenCalledTimes(2);
});
