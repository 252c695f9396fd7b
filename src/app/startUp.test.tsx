/*
 * Runs startUp on a fresh Tolva and checks what reaches the native module, the telemetry and the
 * settings. Storage is filled before loadStoredState, because startUp works from what that has
 * read.
 */
import './testing/phone';
import { APP_CONFIG_JS_LS_KEY, FriendsSortOrder } from '#/device/AppConfigState';
import { Environment, isUsingDevservice } from '#/device/environment';
import { LS_LOCALE_KEY } from '#/i18n/locale';
import { tovakMobileModule } from '#/platform/nativeModule';
import { deviceStorage } from '#/platform/storage';
import { friendsListSortOrder } from '#/social/friendsList/friendsListSortOrder';
import { Tolva } from '#/state';
import { UploadQueue } from '#/telemetry/UploadQueue';
import { createBindings, loadStoredState, startUp } from './startUp';

// With laterCode empty, starting up loads no later screens.
jest.mock('./later', () => ({ laterCode: {} }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('each start tells the native part the language of the device, and metrics the chosen one, which device it is and whether it is new', async () => {
  await deviceStorage.setItem(LS_LOCALE_KEY, 'de-de');
  const initApp = jest.spyOn(tovakMobileModule, 'initApp');
  const report = jest.spyOn(UploadQueue.prototype, 'add');
  // Two starts over the same storage: the first must report isFirstBoot as true, the second as
  // false, so the state is loaded anew for each.
  for (const isFirstBoot of [true, false]) {
    startUp(new Tolva(), createBindings(), await loadStoredState());
    // The stored de-de does not reach the native part, which hears en-US. The report below carries
    // de-de.
    expect(initApp.mock.lastCall).toMatchObject([{ locale: 'en-US' }]);
    expect(JSON.parse(report.mock.lastCall![0])).toMatchObject({
      eventType: 'tovak_mobile_boot_start',
      deviceId: expect.stringMatching(/^\w{32}$/) as string,
      locale: 'de-de',
      isFirstBoot,
    });
  }
});

test('an order of friends that only another version knows leaves the usual one', async () => {
  await deviceStorage.setItem(APP_CONFIG_JS_LS_KEY, JSON.stringify({ sortFriendsOrder: 9 }));
  const tolva = new Tolva();
  startUp(tolva, createBindings(), await loadStoredState());
  expect(tolva.getUntracked(friendsListSortOrder)).toBe(FriendsSortOrder.ONLINE_STATUS);
});

test.each([
  [Environment.ProdInternal, true],
  [Environment.ProdStore, false],
])(
  'a developer service that a tester has left chosen is used by a %s build: %s',
  async (environment, isUsed) => {
    // Holds for one call, the one that startUp makes.
    jest.spyOn(tovakMobileModule, 'initApp').mockReturnValueOnce({ environment });
    const tolva = new Tolva();
    // Both builds get the same override on top of the stored state, so the environment alone
    // decides: ProdInternal uses it, ProdStore does not.
    startUp(tolva, createBindings(), { ...(await loadStoredState()), overrideWithDevservice: () => {} });
    expect(isUsingDevservice(tolva)).toBe(isUsed);
  },
);
