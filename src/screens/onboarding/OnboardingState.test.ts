/*
 * Checks when the welcome flow is shown, by running the real OnboardingState on faked storage,
 * push state and experiments. setUp prepares a phone, records each answer through an autorun and
 * waits until loading is over. The tests then compare the whole history of answers, so a wrong one
 * in between fails as well as a wrong last one.
 */
import { autorun } from 'mobx';
import { experimentsState } from '#/data/experiments/experimentsState';
import { deviceStorage } from '#/platform/storage';
import { pushNotificationState } from '#/push/PushNotificationState';
import { Tolva } from '#/state';
import { onboardingState } from './OnboardingState';

jest.mock('#/base/logging');
// The factory gives a bare singleton whose empty object setUp fills in; the real push module is
// never loaded.
jest.mock('#/push/PushNotificationState', () => ({
  pushNotificationState: { kind: 'tolvaSingleton', key: 'push', create: () => ({}) },
}));
jest.mock('#/data/experiments/experimentsState', () => ({
  experimentsState: { kind: 'tolvaSingleton', key: 'experiments', create: () => ({}) },
}));

/**
 * setImmediate fires after the waiting promise callbacks, so the chain of storage calls has run by
 * then.
 */
const settle = () => new Promise(setImmediate);

async function setUp({ record = {}, push = {}, isStorageBroken = false }) {
  jest.spyOn(console, 'error').mockImplementation();
  const broken = () => Promise.reject(new Error('full'));
  jest
    .spyOn(deviceStorage, 'getItem')
    .mockImplementation((key) =>
      isStorageBroken ? broken() : Promise.resolve(key === 'onboarding' ? JSON.stringify(record) : null),
    );
  // Writes fail in each test; only reads depend on isStorageBroken.
  jest.spyOn(deviceStorage, 'setItem').mockImplementation(broken);
  const getExperiment = jest.fn(() => ({ data: {} }));
  const tolva = new Tolva();
  // Any permissionStatus but undefined lets the state become ready; 'denied' does so without
  // allowing notifications.
  Object.assign(tolva.get(pushNotificationState), { permissionStatus: 'denied', ...push });
  Object.assign(tolva.get(experimentsState), { get: getExperiment });
  const state = tolva.get(onboardingState);
  // Undefined stands for not ready. The autorun pushes once at once, before the record has loaded,
  // and again when the answer's sources change.
  const shown: (boolean | undefined)[] = [];
  autorun(() => shown.push(state.isOnboardingStateReady ? state.showOnboardingFlow : undefined));
  await settle();
  return { state, shown, getExperiment };
}

test.each([
  ['a new player', {}, true],
  ['who was welcomed', { record: { isOnboardingCompleted: true } }, false],
  ['who allows notifications', { push: { hasPushNotificationsEnabled: true } }, false],
  ['who was asked by the system', { push: { reminderState: { popupShown: true } } }, false],
  ['on a phone that stores nothing', { isStorageBroken: true }, true],
])('%s: the welcome flow shows or not', async (_who, phone, isDue) => {
  const { shown, getExperiment } = await setUp(phone);
  expect(shown).toEqual([undefined, isDue]);
  // The experiment may be asked for only when the flow is due.
  expect(getExperiment.mock.calls.length > 0).toBe(isDue);
});

// The write is rejected, so the final false comes from the record merged in memory.
test('finishing the flow ends it, also when that cannot be stored', async () => {
  const { state, shown } = await setUp({});
  state.completeOnboardingFlow();
  await settle();
  expect(shown).toEqual([undefined, true, false]);
});
