/*
 * Checks how the push settings are loaded, kept per account and saved, with device storage and the
 * gRPC service mocked. The server's answer has game invites on and the stored one direct messages,
 * so the list from shown tells which of the two was used. The tests on ordering hold back a reply
 * by keeping its resolve or reject function, and so decide whether a fetch or a change finishes
 * first.
 */
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import type { TovakMobileGrpcApi } from '#/net/TovakMobileGrpcApi';
import { deviceStorage } from '#/platform/storage';
import {
  type PushNotificationPreferences,
  PushNotificationPreferencesMessage,
} from '#/proto/com/orvel/pelk/varn/proto/social/social';
import { signInState, Tolva } from '#/state';
import { VeskClient } from '#/telemetry/VeskClient';
import { veskClientState } from '#/telemetry/veskClientState';
import { pushSettingsState, PushSettingType } from './PushSettingsState';

const HOUR_MS = 60 * 60 * 1000;

/** Of all friends, not only of favourites: a level that the app doesn't offer. */
const ONLINE_ALL_FRIENDS = { playerOnlineSetting: 3 };
/**
 * Only the game invite shows as on: the level for online friends is not one the app offers, yet it
 * has to survive a save.
 */
const fetched = PushNotificationPreferencesMessage.fromPartial({
  playerOnlinePreference: ONLINE_ALL_FRIENDS,
  gameInvitePreference: { gameInviteSetting: 3 },
});
const onlyMessages = PushNotificationPreferencesMessage.fromPartial({
  directMessagePreference: { directMessageSetting: 3 },
});

function setUp(cache?: object) {
  jest.spyOn(deviceStorage, 'getItem').mockResolvedValue(cache ? JSON.stringify(cache) : null);
  jest.spyOn(deviceStorage, 'setItem').mockResolvedValue();
  // The service answers a save with the very preferences it was given, and a fetch with the same
  // answer each time unless a test overrides it.
  const service = {
    fetchPushNotification: jest.fn(() => Promise.resolve(fetched)),
    updatePushNotification: jest.fn((saved: PushNotificationPreferences) => Promise.resolve(saved)),
  };
  const tolva = new Tolva();
  const api = { PushNotificationSettings: service } as unknown as TovakMobileGrpcApi;
  tolva.addExternalSingletonState(tovakGrpcApiState, api);
  tolva.addExternalSingletonState(veskClientState, new VeskClient(() => Promise.resolve(200)));
  const state = tolva.get(pushSettingsState);
  // Lists the types in the order of the settings object, which the expectations below rely on;
  // before anything is loaded the list is empty.
  const shown = () =>
    Object.entries(state.settings ?? {})
      .filter(([, isOn]) => isOn)
      .map(([type]) => type);
  return { tolva, state, service, shown };
}

// A stored answer 23 hours old is used and one of 25 hours is not, so the limit lies between them.
// One from another account is passed over even after a single hour.
test.each([
  ['young and the own', 23, 'juno', PushSettingType.DirectMessage],
  ['old', 25, 'juno', PushSettingType.GameInvite],
  ["another player's", 1, 'marlow', PushSettingType.GameInvite],
])('a stored answer that is %s', async (_case, hours, accountId, expected) => {
  const lastUpdatedTs = Date.now() - hours * HOUR_MS;
  // The stored settings are empty on purpose: direct messages can show as on only if the settings
  // are worked out from the stored preferences.
  const { state, shown } = setUp({ lastUpdatedTs, accountId, settings: {}, preferences: onlyMessages });
  expect(state.telemetrySettings).toBeUndefined();
  await state.init('juno');
  expect(shown()).toEqual([expected]);
});

test('an answer that comes after the sign-out is not the next user’s', async () => {
  const { tolva, state } = setUp();
  const started = state.init('juno');
  // Ends the sign-in while init is still waiting, so its answer arrives for a user who has gone.
  tolva.get(signInState).end();
  await started;
  // Still loading, because the late answer was dropped and nothing was taken over from it.
  expect(state.isLoading).toBe(true);
});

test('a change leaves the other preferences as they are, finer levels included, and tells those that are missing', async () => {
  const { state, service } = setUp();
  await state.load();
  await state.updateSetting(PushSettingType.GameInvite, false);
  // Game invites go from 3 to 1, the level for off. Direct messages and friend invites were absent
  // from the fetched answer and are sent as 1 too, while the level 3 for online friends stays
  // untouched.
  expect(service.updatePushNotification.mock.calls[0]?.[0].message).toEqual({
    playerOnlinePreference: ONLINE_ALL_FRIENDS,
    gameInvitePreference: { gameInviteSetting: 1 },
    directMessagePreference: { directMessageSetting: 1 },
    friendInvitePreference: { friendInviteSetting: 1 },
  });
});

test('changes show at once and are saved one after the other; a failed one is taken back', async () => {
  const { state, service, shown } = setUp();
  await state.load();
  let refuse: (error: Error) => void = () => {};
  // Holds the first save open, so that the second change is made while it is still running.
  service.updatePushNotification.mockReturnValueOnce(new Promise((_, reject) => (refuse = reject)));
  const off = state.updateSetting(PushSettingType.GameInvite, false);
  const on = state.updateSetting(PushSettingType.DirectMessage, true);
  // Neither save has been answered yet, but both changes already show.
  expect(shown()).toEqual([PushSettingType.DirectMessage]);
  await Promise.resolve();
  expect(service.updatePushNotification).toHaveBeenCalledTimes(1);
  refuse(new Error('down'));
  await Promise.all([off, on]);
  // Only the refused change is taken back; the one queued behind it is still saved and stays on.
  expect(shown()).toEqual([PushSettingType.GameInvite, PushSettingType.DirectMessage]);
});

test.each([
  ['made', 'fetch', 'change'],
  ['saved', 'change', 'fetch'],
])('a fetch that began before a change was %s does not undo it', async (_case, ...order) => {
  const { state, service, shown } = setUp();
  await state.load();
  let answer: (preferences: typeof fetched) => void = () => {};
  // The held-back answer has game invites on, so taking it over after the change would switch them
  // on again.
  service.fetchPushNotification.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const start = {
    fetch: () => state.load(),
    change: () => state.updateSetting(PushSettingType.GameInvite, false),
  };
  // Both steps start in the order of the row without waiting in between, so a fetch listed second
  // begins while the change is not yet saved.
  const started = order.map((step) => ({ step, done: start[step as keyof typeof start]() }));
  // Waits for the change alone; the fetch can't finish before answer is called, so waiting for
  // both here would never end.
  await started.find(({ step }) => step === 'change')?.done;
  answer(fetched);
  await Promise.all(started.map(({ done }) => done));
  expect(shown()).toEqual([]);
});
