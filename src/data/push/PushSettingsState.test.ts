/*
 * Checks which settings the push state ends up with: those cached on the device, those from the
 * service, or none after a sign-out. Device storage and the service call are replaced, so a test
 * steers the outcome by what the cache holds.
 */
import { deviceStorage } from '#/platform/storage';
import type { TovakMobileGrpcApi } from '#/net/TovakMobileGrpcApi';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import { PushNotificationPreferencesMessage } from '#/proto/com/orvel/pelk/varn/proto/social/social';
import { signInState, Tolva } from '#/state';
import { pushSettingsState } from './PushSettingsState';

const HOUR_MS = 60 * 60 * 1000;
const onlyMessages = { player_online: false, game_invite: false, direct_message: true, friend_invite: false };

function setUp(cache?: object) {
  jest.spyOn(deviceStorage, 'getItem').mockResolvedValue(cache ? JSON.stringify(cache) : null);
  jest.spyOn(deviceStorage, 'setItem').mockResolvedValue();
  const fetchPushNotification = () =>
    Promise.resolve(
      // Of all friends, not only of favourites: a level that the app doesn't offer.
      PushNotificationPreferencesMessage.fromPartial({
        playerOnlinePreference: { playerOnlineSetting: 3 },
        gameInvitePreference: { gameInviteSetting: 3 },
      }),
    );
  const tolva = new Tolva();
  const api = { PushNotificationSettings: { fetchPushNotification } } as unknown as TovakMobileGrpcApi;
  tolva.addExternalSingletonState(tovakGrpcApiState, api);
  return { tolva, state: tolva.get(pushSettingsState) };
}

// The cache has only direct messages on, the service only game invites, so the one setting that
// isn't off tells the source. At 23 hours the cache is within its 24 and is used; at 25 hours, or
// with another account's id, the service is asked.
test.each([
  ['young and the own', 23, 'juno', 'push_notifications_msg all_friends'],
  ['old', 25, 'juno', 'push_notifications_game_invite all_friends'],
  ["another player's", 1, 'marlow', 'push_notifications_game_invite all_friends'],
])('a stored answer that is %s', async (_case, hours, accountId, expected) => {
  const lastUpdatedTs = Date.now() - hours * HOUR_MS;
  const { state } = setUp({ lastUpdatedTs, accountId, settings: onlyMessages });
  expect(state.telemetrySettings).toBeUndefined();
  await state.init('juno');
  const on = state.telemetrySettings?.filter(({ value }) => value !== 'off');
  expect(on?.map(({ name, value }) => `${name} ${value}`)).toEqual([expected]);
});

test('an answer that comes after the sign-out is not the next user’s', async () => {
  const { tolva, state } = setUp();
  // init takes its hold on the sign-in before its first await, so the end() that follows makes the
  // answer stale and it is dropped.
  const started = state.init('juno');
  tolva.get(signInState).end();
  await started;
  expect(state.telemetrySettings).toBeUndefined();
});
