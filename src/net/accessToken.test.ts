/*
 * Checks when the access token counts as usable, and when the resume trigger fires, by driving
 * fake bindings and the app state. Status checks stay open in the list checks until a test answers
 * them, so each test decides the order of answers and events. The first entry is the check that
 * the manager starts when it is created; each return to 'active' adds another.
 */
import { IdentityStatus } from '#/bridge/services';
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { appStateStatus } from '#/device/appStatus';
import { Tolva } from '#/state';
import { accessTokenState, triggerOnResume } from './accessToken';

/** A bridge that answers status checks when the test says so. */
function setUp() {
  const checks: ((status: IdentityStatus) => Promise<void>)[] = [];
  const bindings = fakeBindings({
    Identity: {
      getStatus: () =>
        new Promise((resolve) => {
          // Returns a promise so that a test can await it and let the code waiting for the status
          // go on before the next expectation.
          checks.push((status) => Promise.resolve(resolve({ status })));
        }),
    },
  });
  const tolva = new Tolva();
  tolva.addExternalSingletonState(tovakBindingsState, bindings);
  const goTo = (state: string) => tolva.set(appStateStatus, state);
  // Getting the state creates the manager, which subscribes to the bindings at once, so they must
  // be registered before this.
  return { goTo, checks, identity: bindings.Identity, tolva, manager: tolva.get(accessTokenState) };
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('the token is usable from a READY check or a refresh, until a refresh, a sign-out or leaving the app', async () => {
  const { goTo, checks, identity, manager } = setUp();
  expect(manager.isTokenTreatedAsValid).toBe(false);
  await checks[0]?.(IdentityStatus.READY);
  expect(manager.isTokenTreatedAsValid).toBe(true);
  identity.userAuthenticationRefreshing.trigger({});
  expect(manager.isTokenTreatedAsValid).toBe(false);
  identity.userAuthenticationRefreshed.trigger({});
  expect(manager.isTokenTreatedAsValid).toBe(true);
  goTo('inactive');
  expect(manager.isTokenTreatedAsValid).toBe(false);
  goTo('active');
  await checks[1]?.(IdentityStatus.READY);
  expect(manager.isTokenTreatedAsValid).toBe(true);
  identity.userDeauthenticated.trigger({});
  expect(manager.isTokenTreatedAsValid).toBe(false);
});

test('a check that is answered after the app was left again changes nothing', async () => {
  const { goTo, checks, manager } = setUp();
  goTo('background');
  goTo('active');
  goTo('background');
  // Answers the check from the first return to 'active'. Leaving the app again has raised the
  // revision since, so READY is dropped.
  await checks[1]?.(IdentityStatus.READY);
  expect(manager.isTokenTreatedAsValid).toBe(false);
  goTo('active');
  expect(checks).toHaveLength(3);
});

test('the resume trigger waits for a usable token, but no longer than ten seconds, nor after the app was left again', async () => {
  const { goTo, checks, tolva } = setUp();
  const resumed = jest.fn();
  triggerOnResume(tolva, resumed);

  goTo('background');
  goTo('active');
  expect(resumed).not.toHaveBeenCalled();
  await checks[1]?.(IdentityStatus.READY);
  expect(resumed).toHaveBeenCalledTimes(1);

  goTo('background');
  goTo('active');
  goTo('background');
  // Far more than the ten seconds pass, yet nothing fires, because leaving the app has ended the
  // wait.
  jest.advanceTimersByTime(60_000);
  expect(resumed).toHaveBeenCalledTimes(1);
  goTo('active');
  // No check is answered this time, so only the timeout can fire: 9,999 ms is too early, and one
  // more makes 10,000.
  jest.advanceTimersByTime(9_999);
  expect(resumed).toHaveBeenCalledTimes(1);
  jest.advanceTimersByTime(1);
  expect(resumed).toHaveBeenCalledTimes(2);
});
