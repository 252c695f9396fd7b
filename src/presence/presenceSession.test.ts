/*
 * Drives the presence session against a fake native service and a fake clock. The service notes
 * its calls in order, and the tests compare that list, together with the initialized state, with
 * what should have happened. Answers can be queued to make a call fail or hang, and the sender of
 * presence changes runs alongside, so updates show up in the same list. Many tests leave `init`
 * and `leave` unawaited, because they finish only as the clock is moved on.
 */
import { sleep } from '#/base/sleep';
import { IdentityStatus, type PresenceSessionService } from '#/bridge/services';
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { appStateStatus } from '#/device/appStatus';
import { pushNotificationState } from '#/push/PushNotificationState';
import { signInState, Tolva } from '#/state';
import { followPresence } from './followPresence';
import { userStatusState } from './ownPresence';
import { PresenceStatus } from './presenceProperties';
import { isSigningOutState, PresenceSession, presenceSessionInitializedState } from './presenceSession';
import { sendPresenceChanges } from './sendPresenceChanges';

type Answer = () => Promise<unknown>;

let tolva: Tolva;
let session: PresenceSession;
/**
 * Plays the native side's memory of a session. The service reads this variable at each call, so a
 * test can change it midway.
 */
let hasSession: boolean;
let calls: string[];
/**
 * Used up from the front, one per call; once a queue is empty, calls succeed.
 */
let createAnswers: Answer[];
let updateAnswers: Answer[];
let stop: () => void;

const fail: Answer = () => Promise.reject(new Error('down'));
const succeed: Answer = () => Promise.resolve({});
/**
 * Lets pending promises run as well as timers, so `pass(0)` carries through work that waits for no
 * time.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
const isInitialized = () => tolva.getUntracked(presenceSessionInitializedState);

beforeEach(() => {
  // The clock stands at 5 s, and a fixed random number keeps whatever draws on it the same in each
  // run.
  jest.useFakeTimers({ now: 5000 });
  jest.spyOn(Math, 'random').mockReturnValue(0);
  for (const level of ['error', 'warn', 'info', 'debug'] as const)
    jest.spyOn(console, level).mockImplementation();
  [hasSession, calls, createAnswers, updateAnswers] = [false, [], [], []];
  const service: Partial<PresenceSessionService> = {
    hasPresenceSession: () => ({ hasSession }),
    // The session exists only after the answer has succeeded; a failed creation leaves
    // `hasSession` as it was.
    createPresence: async ({ appearOffline, properties }) => {
      calls.push(`create ${JSON.stringify({ appearOffline, ...properties })}`);
      await (createAnswers.shift() ?? succeed)();
      hasSession = true;
    },
    // Leaves `hasSession` alone, so by default a session outlives its detachment.
    detachFromPresenceSession: () => {
      calls.push('detach');
      return succeed();
    },
    partialUpdatePresence: ({ presenceUpdate }) => {
      // Prints just string values. `tovak_mobileLastSeenReachable=undefined` therefore means that
      // the property was part of the update without a text value.
      const properties = Object.entries(presenceUpdate?.properties ?? {});
      calls.push(
        `update ${properties.map(([key, update]) => `${key}=${update?.value?.stringValue}`).join()}`,
      );
      return (updateAnswers.shift() ?? succeed)();
    },
  };
  tolva = new Tolva();
  tolva.addExternalSingletonState(tovakBindingsState, fakeBindings({ PresenceSession: service }));
  session = new PresenceSession(tolva);
  stop = sendPresenceChanges(tolva);
});
afterEach(() => {
  stop();
  session.end();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/**
 * The creation without push permission: properties that have no value are left out of it.
 */
const CREATE = 'create {"appearOffline":false,"tovak_status":{"stringValue":"ONLINE"}}';

test('a session that can’t be made is tried again, with all it has to tell', async () => {
  tolva.get(pushNotificationState).permissionStatus = 'granted';
  createAnswers = [fail, fail];
  void session.init();
  await pass(60_000);
  expect(isInitialized()).toBe(true);
  expect(calls).toHaveLength(3);
  // The clock began at 5 s, so 12 shows that the third attempt gathered its properties anew
  // instead of repeating those of the first.
  expect(calls[2]).toContain('"tovak_mobileLastSeenReachable":{"integerValue":12}');
});

test('a native call that fails late holds up nothing for good', async () => {
  // The native steps take turns, so the leave and the second start wait behind this call. When it
  // fails after 30 s, the leave finds a newer run and does nothing, and the second start makes its
  // session.
  createAnswers = [() => sleep(30_000).then(fail)];
  void session.init();
  await pass(0);
  void session.leave('background');
  void session.init();
  await pass(30_000);
  expect([isInitialized(), calls]).toEqual([true, [CREATE, CREATE]]);
});

test('a session that was kept is taken over, and told the current state', async () => {
  // The session is still there after the detachment, so `open` takes it over without a creation.
  // Its cleared cache makes the sender tell everything again.
  hasSession = true;
  void session.init();
  await pass(0);
  expect(calls).toEqual(['detach', 'update tovak_status=ONLINE,tovak_mobileLastSeenReachable=undefined']);
});

test('a session that ends with its detachment is replaced', async () => {
  hasSession = true;
  // Replaces the service's own method, so this detachment is not noted in `calls`; the creation is
  // thus the sole entry.
  tolva.get(tovakBindingsState).PresenceSession.detachFromPresenceSession = () => {
    hasSession = false;
    return Promise.resolve({});
  };
  void session.init();
  await pass(0);
  expect([isInitialized(), calls]).toEqual([true, [CREATE]]);
});

test('a change that could not be told is told again, with everything else', async () => {
  void session.init();
  await pass(0);
  // The first update names just the status that changed. After its failure the repeat also names
  // the property that did not change.
  updateAnswers = [fail];
  tolva.set(userStatusState, PresenceStatus.DOWN_TO_PLAY);
  await pass(60_000);
  expect(calls).toEqual([
    CREATE,
    'update tovak_status=DOWN_TO_PLAY',
    'update tovak_status=DOWN_TO_PLAY,tovak_mobileLastSeenReachable=undefined',
  ]);
});

test('who leaves while the session is being made is not shown online; who returns meanwhile is', async () => {
  // Gets its real value when the creation is called, so `pass(0)` has to come before `finish()`.
  let finish = () => {};
  const slowly = () => new Promise<void>((resolve) => (finish = resolve));
  createAnswers = [slowly];
  void session.init();
  await pass(0);
  // Queued behind the unfinished creation. Once that has succeeded there is a session and no
  // current run, so the leave detaches it, and the outdated start must not set the initialized
  // state.
  void session.leave('background');
  finish();
  await pass(0);
  expect([isInitialized(), calls]).toEqual([false, [CREATE, 'detach']]);

  [hasSession, calls, createAnswers] = [false, [], [slowly]];
  void session.init();
  await pass(0);
  // This time a new run exists before the leave gets its turn, so the leave does nothing. The
  // `detach` in the list comes from the second start, which takes over the session just made; the
  // slice leaves out updates that follow.
  void session.leave('background');
  void session.init();
  finish();
  await pass(0);
  expect([isInitialized(), calls.slice(0, 2)]).toEqual([true, [CREATE, 'detach']]);
});

test('who signs in on a page outside the app is online once they are back in it', async () => {
  const { Identity } = tolva.get(tovakBindingsState);
  Identity.getStatus = () => Promise.resolve({ status: IdentityStatus.READY });
  // Set before following begins, so the user is signed in but not in the app, and no session is
  // wanted yet.
  tolva.set(appStateStatus, 'background');
  const stopFollowing = followPresence(tolva);
  await pass(0);
  expect(calls).toEqual([]);
  tolva.set(appStateStatus, 'active');
  await pass(0);
  expect([isInitialized(), calls]).toEqual([true, [CREATE]]);
  stopFollowing();
});

test.each<[string, () => void]>([
  ['in the background', () => tolva.set(appStateStatus, 'background')],
  ['during a sign-out', () => tolva.set(isSigningOutState, true)],
  ['after it', () => tolva.get(signInState).end()],
])('no session is made %s', async (_name, prepare) => {
  // Each case breaks one of the three conditions that `init` checks. There is no native session
  // here, so `handleShutdown` does get as far as `init`.
  prepare();
  await session.handleShutdown();
  expect(calls).toEqual([]);
});

test('a lost session is replaced, an event about an older one ignored', async () => {
  void session.init();
  await pass(0);
  // The native side still has a session, so this shutdown must be about an older one.
  void session.handleShutdown();
  await pass(0);
  expect(calls).toEqual([CREATE]);
  hasSession = false;
  void session.handleShutdown();
  await pass(0);
  expect(calls).toEqual([CREATE, CREATE]);
  // The initialized state is bound to the user, so the end of the sign-in resets it without a call
  // to `session.end()`.
  tolva.get(signInState).end();
  expect(isInitialized()).toBe(false);
});
