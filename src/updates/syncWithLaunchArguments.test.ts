/*
 * Runs the launch sync against a real config state and a fake updates client, and checks how it
 * ends, what is stored and whether a restart follows. The helper turns each run into one plain
 * result, so a test needs only launch arguments and an expected shape. A sync that restarts never
 * settles, which is why the helper races it against a timer.
 */
import { AppConfigState } from '#/device/AppConfigState';
import { deviceStorage } from '#/platform/storage';
import type { LaunchArguments } from './launchArguments';
import { syncWithLaunchArguments } from './syncWithLaunchArguments';
import type { UpdateOptions, UpdatesClient } from './UpdatesClient';
import { UpdatesStatus } from './UpdatesStatus';

jest.mock('#/platform/storage');

/**
 * The service counts as unchanged only if both address and port equal these.
 */
const stored = { devServiceUrl: 'h:8082', httpsPort: '8443', loggedOnLastSession: true };

/** Tells how the sync ended, and what it changed. */
async function sync(launchArguments: LaunchArguments, status = UpdatesStatus.UP_TO_DATE) {
  const config = new AppConfigState({ overrideNativeConfig: stored });
  // The typed mock keeps its argument, so the requested bundle can be read back below.
  const forceUpdateToBundle = jest.fn<Promise<UpdatesStatus>, [UpdateOptions]>().mockResolvedValue(status);
  const updatesClient = { forceUpdateToBundle, restartApp: jest.fn() };
  // A rejection becomes its message, and a promise still pending after 20 ms becomes "waits".
  const outcome = await Promise.race([
    syncWithLaunchArguments(launchArguments, config, updatesClient as unknown as UpdatesClient).then(
      () => 'goes on',
      (error: Error) => error.message,
    ),
    new Promise((resolve) => setTimeout(() => resolve('waits'), 20)),
  ]);
  // The bundle is undefined when no other bundle was asked for.
  return {
    outcome,
    restarts: updatesClient.restartApp.mock.calls.length,
    config: config.nativeConfig,
    bundle: forceUpdateToBundle.mock.calls[0]?.[0],
  };
}

test('the stored service again changes nothing', async () => {
  const result = await sync({ devserviceUrlOverride: 'h:8082', httpsPortOverride: '8443' });
  expect(result).toMatchObject({ outcome: 'goes on', restarts: 0, config: stored });
});

test('another service is stored, signs out and restarts before anything else starts', async () => {
  // No port is given here, so the stored 8443 must be cleared and not carried over to the new
  // address.
  const result = await sync({ devserviceUrlOverride: 'other:8082/dev' });
  expect(result).toMatchObject({
    outcome: 'waits',
    restarts: 1,
    config: {
      devServiceUrl: 'other:8082/dev',
      httpsPort: undefined,
      useDevService: true,
      loggedOnLastSession: false,
    },
  });
});

// Both cases must fail in the check that runs before anything is stored, hence the untouched
// config.
test.each<[string, LaunchArguments]>([
  ['an address without a port', { devserviceUrlOverride: 'other' }],
  ['a port that is no number', { devserviceUrlOverride: 'other:1', httpsPortOverride: '80/x' }],
])('%s is not stored', async (_, launchArguments) => {
  const result = await sync(launchArguments);
  expect(result.outcome).toContain('Invalid');
  expect(result).toMatchObject({ restarts: 0, config: stored });
});

test('a device that cannot store the service is not restarted again and again', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  // Only the first write fails. The sync must then reject before it reaches the restart, or the
  // next launch would find the old service and restart again.
  jest.spyOn(deviceStorage, 'setItem').mockRejectedValueOnce(new Error('full'));
  const result = await sync({ devserviceUrlOverride: 'other:8082' });
  expect(result).toMatchObject({ outcome: 'The developer service cannot be stored', restarts: 0 });
});

// A build number is forced, "latest" is not, and the branch falls back to main in both cases.
test.each([
  ['latest', { forced: false, branch: 'main', buildNumber: 'latest' }],
  ['77', { forced: true, branch: 'main', buildNumber: '77' }],
])('the bundle "%s" is asked for', async (bundleIdOverride, bundle) => {
  expect(await sync({ bundleIdOverride })).toMatchObject({ outcome: 'goes on', restarts: 0, bundle });
});

test('a build that takes no other bundle says so', async () => {
  // The status comes from the fake client; the sync turns it into a rejection.
  const result = await sync({ bundleIdOverride: '77' }, UpdatesStatus.NOT_AVAILABLE);
  expect(result.outcome).toBe('This build takes no other bundle');
});
