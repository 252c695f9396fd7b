/*
 * Exercises PushNotificationState and openNotification against fake bindings, mocked permission
 * calls and mocked storage. For each test setUp builds a Tolva with a stored reminder and hands
 * back the push state with its spies, so that registrations, reported settings and sign-outs can
 * be followed. Tests either set a permission status directly or let the mocked system answer a
 * check, and then settle before they look at what promises have changed.
 */
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { userFragmentStoreState } from '#/data/user/userState';
import { AppConfigState } from '#/device/AppConfigState';
import { appStateObserverState } from '#/device/AppStateObserver';
import { appLocalConfigState, appNativeConfigState } from '#/device/environment';
import * as permission from '#/platform/pushPermission';
import { deviceStorage } from '#/platform/storage';
import { Environment } from '#/platform/tovakMobileModule';
import { signInState, Tolva } from '#/state';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { createVeskClient, veskClientState } from '#/telemetry/veskClientState';
import { openNotification } from './openNotification';
import { pushNotificationState, type PushReminderState } from './PushNotificationState';

jest.mock('#/base/logging');
// Jest lifts this call above the imports, so the state under test gets the same mocks as the test.
// openSystemSettings has to return a promise, since its caller attaches a catch to the result.
jest.mock('#/platform/pushPermission', () => ({
  checkPushPermission: jest.fn(),
  requestPushPermission: jest.fn(),
  openSystemSettings: jest.fn(() => Promise.resolve()),
}));
const { checkPushPermission, requestPushPermission, openSystemSettings } = jest.mocked(permission);

const DAY_MS = 24 * 60 * 60 * 1000;

// Clearing forgets the recorded calls but keeps the implementations, so openSystemSettings goes on
// returning its promise.
beforeEach(() => jest.clearAllMocks());

async function setUp(reminder: Partial<PushReminderState> = {}) {
  jest.spyOn(deviceStorage, 'getItem').mockResolvedValue(JSON.stringify(reminder));
  jest.spyOn(deviceStorage, 'setItem').mockResolvedValue();
  // This is the binding's method, not the helper of the same name that the state calls; its count
  // shows how often a registration got as far as the bindings.
  const registerDevice = jest.fn(() => Promise.resolve({}));
  const tolva = new Tolva();
  const bindings = fakeBindings({
    Notifications: { isNotificationServiceCreated: () => ({ isCreated: true }), registerDevice },
  });
  tolva.addExternalSingletonState(tovakBindingsState, bindings);
  tolva.addExternalSingletonState(appNativeConfigState, { environment: Environment.Dev });
  tolva.addExternalSingletonState(appLocalConfigState, new AppConfigState());
  tolva.addExternalSingletonState(metricClientState, { addEvent: () => {} } as unknown as MetricClient);
  // The spy is in place before the push state exists, so the settings it reports are recorded here
  // and not sent.
  const client = createVeskClient(tolva);
  const settings = jest.spyOn(client, 'triggerSettings').mockImplementation();
  tolva.addExternalSingletonState(veskClientState, client);
  const push = tolva.get(pushNotificationState);
  // The constructor reads the reminder without waiting for it. Until that is done reminderState is
  // undefined, which hides the reminder and makes a request ask the system.
  await settle();
  const reported = () =>
    settings.mock.calls.map(([fields]) => (fields.settings as { value: string }[])[0]?.value);
  return { tolva, push, registerDevice, reported, signOut: () => tolva.get(signInState).end() };
}
/**
 * setImmediate fires after the pending promise callbacks, so a chain of promises that are already
 * resolved has run to its end.
 */
const settle = () => new Promise(setImmediate);

test('the device is registered once allowed, and only a change of mind is reported', async () => {
  const { push, registerDevice, reported } = await setUp();
  push.updatePermissionStatus('granted');
  push.updatePermissionStatus('granted');
  // The first status has no previous one to differ from, so nothing is reported, and the second
  // "granted" finds the registration already held.
  expect([registerDevice.mock.calls.length, reported()]).toEqual([1, []]);
  push.updatePermissionStatus('denied');
  push.updatePermissionStatus('unavailable');
  push.updatePermissionStatus('granted');
  // "denied" reports false and drops the registration. "unavailable" is no change, as neither is a
  // grant. The last "granted" reports true and registers a second time.
  expect([registerDevice.mock.calls.length, reported()]).toEqual([2, ['false', 'true']]);
});

test('a failed registration is tried again when the app returns', async () => {
  const { push, registerDevice } = await setUp();
  registerDevice.mockRejectedValueOnce(new Error('offline'));
  checkPushPermission.mockResolvedValue('granted');
  for (let returns = 1; returns <= 3; returns += 1) {
    await push.checkNotificationPermissions();
    await settle();
  }
  // The first check registers and fails, which clears the registration; the second registers
  // again; the third finds that one held and does nothing.
  expect(registerDevice).toHaveBeenCalledTimes(2);
});

test('the next user gets a registration of their own, also when the last one was signed out elsewhere', async () => {
  const { push, registerDevice, signOut } = await setUp();
  checkPushPermission.mockResolvedValue('granted');
  push.init();
  await settle();
  push.init();
  // The second check is still under way here. Its "granted" belongs to the user who is leaving and
  // must be dropped, or the status would not be undefined below.
  signOut();
  await settle();
  expect(push.permissionStatus).toBeUndefined();
  push.init();
  await settle();
  expect(registerDevice).toHaveBeenCalledTimes(2);
});

test("a registration that fails after its user's sign-out leaves the next user's alone", async () => {
  const { push, registerDevice, signOut } = await setUp();
  let fail: (error: Error) => void = () => {};
  // Keeps the first registration open until the test makes it fail, by which time the next user
  // has one of their own.
  registerDevice.mockReturnValueOnce(new Promise((_resolve, reject) => (fail = reject)));
  push.updatePermissionStatus('granted');
  signOut();
  push.updatePermissionStatus('granted');
  fail(new Error('late'));
  await settle();
  // The late failure may clear the registration only while its own sign-in is current. Otherwise
  // the next check would register this user's device again.
  expect(push.registration).toBeDefined();
});

test('a return to the app in the middle of a sign-out does not register the device again', async () => {
  const { tolva, push, registerDevice } = await setUp();
  // A return to the app does nothing without user data, so the first resume would not register the
  // device.
  tolva
    .get(userFragmentStoreState)
    .get()
    .update({ data: { personas: [] } as never });
  checkPushPermission.mockResolvedValue('granted');
  const resume = () => tolva.get(appStateObserverState).onResume.trigger();
  resume();
  await settle();
  // Stands for the sign-out under way: it drops the registration while the user data is still
  // there. The second resume has to stop at this status, since a check would answer "granted" and
  // register again.
  push.updatePermissionStatus('unavailable');
  resume();
  await settle();
  expect(registerDevice).toHaveBeenCalledTimes(1);
});

test('a failed check is a no at first, and changes nothing later', async () => {
  const { push } = await setUp();
  checkPushPermission.mockRejectedValue(new Error('broken'));
  await push.checkNotificationPermissions();
  // With no earlier status to fall back on, the failed check settles for "denied", so that whoever
  // waits for a first answer gets one.
  expect(push.permissionStatus).toBe('denied');
  push.updatePermissionStatus('granted');
  await push.checkNotificationPermissions();
  expect(push.permissionStatus).toBe('granted');
});

// The cool-down is 14 days, so 13 days hide the reminder and 15 show it again. It counts from a
// refusal to the system as well as from a dismissal. Two dismissals hide it for good, even with a
// last date of 0.
test.each<[string, Partial<PushReminderState>, boolean]>([
  ['never asked', {}, true],
  ['refused just now', { popupShown: true, lastDateMs: Date.now() }, false],
  ['refused 15 days ago', { popupShown: true, lastDateMs: Date.now() - 15 * DAY_MS }, true],
  ['dismissed 13 days ago', { dismissedCount: 1, lastDateMs: Date.now() - 13 * DAY_MS }, false],
  ['dismissed 15 days ago', { dismissedCount: 1, lastDateMs: Date.now() - 15 * DAY_MS }, true],
  ['dismissed twice', { dismissedCount: 2, lastDateMs: 0 }, false],
])('%s: the reminder shows as it should', async (_case, reminder, isVisible) => {
  const { push } = await setUp(reminder);
  // Hidden in each case, because no permission status is known yet.
  expect(push.isReminderVisible).toBe(false);
  push.updatePermissionStatus('denied');
  expect(push.isReminderVisible).toBe(isVisible);
  push.updatePermissionStatus('granted');
  expect(push.isReminderVisible).toBe(false);
});

test('a system that cannot ask leads on as after a no', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const { push } = await setUp();
  const onAnswer = jest.fn();
  requestPushPermission.mockRejectedValue(new Error('no activity'));
  await push.requestNotificationPermission(undefined, onAnswer);
  // The request doesn't wait for the reminder to be stored, so popupShown is true only after this.
  await settle();
  expect(onAnswer).toHaveBeenCalledTimes(1);
  expect([push.permissionStatus, push.reminderState?.popupShown]).toEqual(['denied', true]);
});

test('the system asks once; after that its settings open', async () => {
  const { push } = await setUp();
  const onAnswer = jest.fn();
  requestPushPermission.mockResolvedValue('denied');
  await push.requestNotificationPermission(undefined, onAnswer);
  // Without this the second request could still find popupShown false and ask the system again.
  await settle();
  await push.requestNotificationPermission(undefined, onAnswer);
  expect(requestPushPermission).toHaveBeenCalledTimes(1);
  expect(openSystemSettings).toHaveBeenCalledTimes(1);
  expect(onAnswer).toHaveBeenCalledTimes(2);
});

// A bare name is given ORVEL on both sides; an empty one, a lone separator and one marked XBOX
// open no card.
test.each([
  ['juno', ['ORVEL|juno|ORVEL']],
  ['', []],
  ['|', []],
  ['juno|XBOX', []],
])('a notification from "%s" leads to whom it names', async (senderId, shown) => {
  const { tolva } = await setUp();
  const showPlayerInfo = jest.fn();
  const extras = { templateId: 'favorite_friend_online', 'extra.senderPlayerId': senderId };
  openNotification(tolva, { extras }, { activeState: 'in_background', showPlayerInfo });
  // Flattening joins the arguments of all calls, so an empty list means that no player was passed
  // on.
  expect(showPlayerInfo.mock.calls.flat()).toEqual(shown);
});
