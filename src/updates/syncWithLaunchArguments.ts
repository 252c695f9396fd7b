import { withDeadline } from '#/base/withDeadline';
import type { AppConfigState } from '#/device/AppConfigState';
import { parseDevserviceAddress } from '#/net/devservice/devserviceAddress';
import type { LaunchArguments } from './launchArguments';
import type { UpdatesClient } from './UpdatesClient';
import { UpdatesStatus } from './UpdatesStatus';

const MAX_PORT = 65_535;

/**
 * Does what the tester asked for at launch: another developer service, another bundle. Resolves when the app may go
 * on, rejects when it cannot have what was asked for, and restarts the app when that is due.
 */
export async function syncWithLaunchArguments(
  { devserviceUrlOverride, httpsPortOverride, bundleIdOverride, bundleBranchOverride }: LaunchArguments,
  appConfigState: AppConfigState,
  updatesClient: UpdatesClient,
): Promise<void> {
  const { devServiceUrl, httpsPort } = appConfigState.nativeConfig;
  const isNewService =
    !!devserviceUrlOverride && (devserviceUrlOverride !== devServiceUrl || httpsPortOverride !== httpsPort);
  if (isNewService) {
    checkService(devserviceUrlOverride, httpsPortOverride);
    const isStored = await appConfigState.persistNativeConfig({
      devServiceUrl: devserviceUrlOverride,
      httpsPort: httpsPortOverride,
      useDevService: true,
      loggedOnLastSession: false,
    });
    // The restarted app would find the old service, and restart for ever.
    if (!isStored) throw new Error('The developer service cannot be stored');
  }
  if (bundleIdOverride) {
    const check = updatesClient.forceUpdateToBundle({
      forced: bundleIdOverride !== 'latest',
      branch: bundleBranchOverride ?? 'main',
      buildNumber: bundleIdOverride,
    });
    const status = await withDeadline(check);
    if (status === UpdatesStatus.NOT_AVAILABLE) throw new Error('This build takes no other bundle');
  }
  if (isNewService) {
    updatesClient.restartApp();
    // Nothing below may start with the old service.
    await new Promise(() => {});
  }
}

function checkService(address: string, httpsPort: string | undefined): void {
  parseDevserviceAddress(address);
  if (httpsPort !== undefined && !(/^\d+$/.test(httpsPort) && Number(httpsPort) <= MAX_PORT)) {
    throw new Error(`Invalid HTTPS port: "${httpsPort}"`);
  }
}
