/*
 * Finds out whether a newer script bundle exists and keeps the outcome as an observable status for
 * the interface. A check builds an address, fetches a description of the bundle, reads build
 * number and hash from the bundle's own URL and compares the number with the installed one.
 * Without options the bundle service is asked on behalf of the user and device; with options a
 * JSON file in a branch's folder is read instead. The two automatic entry points swallow errors,
 * which by then are logged and shown in the status, while the others pass them on.
 */
import { action, computed, makeObservable, observable } from 'mobx';
import { DebugFeature, isDebugEnabled } from '#/base/buildFlags';
import { LOG_DEV, LogStyles } from '#/base/logging';
import { setting } from '#/base/settings';
import { getUser } from '#/data/user/userState';
import type { JsConfig } from '#/device/AppConfigState';
import { buildInfo as runningBuild, isAvailableForUpdates } from '#/device/buildInfo';
import { appLocalConfigState, isProductionBuild } from '#/device/environment';
import { getStaticFromNow } from '#/i18n/fromNow';
import { appVersion } from '#/platform/appVersion';
import { operatingSystem } from '#/platform/operatingSystem';
import { deviceStorage } from '#/platform/storage';
import { tolvaSingleton, type Tolva, untrackedContext } from '#/state';
import { DevLogType, devLogState } from '#/telemetry/devLog';
import { metricClientState } from '#/telemetry/metricClientState';
import { restartApp } from './restartApp';
import { UpdatesStatus } from './UpdatesStatus';

/**
 * Passing any object, even an empty one, switches from the bundle service to the branch folders,
 * with main and latest as defaults.
 */
export interface UpdateOptions {
  branch?: string;
  /** A build number or "latest". */
  buildNumber?: string;
  /** Any other build counts as an update, older ones too. */
  forced?: boolean;
}

interface BundleVersion {
  buildNumber: number;
  bundleUrl: string;
  hash: string;
}

/**
 * Captures build number and hash: "/42/tovak-mobile-ios-3fa9.zip" gives 42 and 3fa9. Steps such as
 * "../" may stand between the number and the file name.
 */
export const bundleUrlRegex = /\/(\d+)\/(?:\.{1,2}\/)*tovak-mobile-(?:ios|android)-([0-9a-f]+)\.zip$/;

const LAST_CHECK_KEY = 'lastUpdateCheck';
const COOLDOWN_MS = 8 * 60 * 60 * 1000;

/** Asks whether the bundle service has another script bundle. It can tell so, but not install one. */
export class UpdatesClient {
  currentStatus = UpdatesStatus.IDLE;
  readonly restartApp = restartApp;
  private readonly isProduction: boolean;
  private readonly isVerbose = isDebugEnabled(DebugFeature.Updates);

  /**
   * The status is set after awaits, where MobX wants changes made in an action, hence setStatus.
   * Whether this is a production build is read once, here.
   */
  constructor(
    private readonly tolva: Tolva,
    private readonly buildInfo = runningBuild,
  ) {
    makeObservable(this, { currentStatus: observable, restartNeeded: computed, setStatus: action });
    this.isProduction = isProductionBuild(tolva);
    this.debug('UpdatesClient created');
  }

  get restartNeeded(): boolean {
    return this.currentStatus === UpdatesStatus.RESTART_NEEDED;
  }

  /**
   * For reading the status without making the surrounding reaction depend on it.
   */
  get currentStatusUntracked(): UpdatesStatus {
    return untrackedContext(() => this.currentStatus);
  }

  setStatus(status: UpdatesStatus): void {
    this.currentStatus = status;
  }

  /**
   * The console hears of it only in verbose mode, the dev log in either case. An Error is reduced
   * to its message because JSON.stringify would turn it into {}, and missing data, for which
   * stringify gives undefined, adds no text.
   */
  debug(message: string, data?: unknown): void {
    if (this.isVerbose) LOG_DEV(`UPDATES: ${message}`, data, LogStyles.state);
    const detail = data instanceof Error ? data.message : data;
    this.tolva
      .getUntracked(devLogState)
      .addLog({ type: DevLogType.Updates, message: `${message} ${JSON.stringify(detail) ?? ''}` });
  }

  getUpdateUrl(options?: UpdateOptions): string {
    if (!options) {
      this.debug('Using bundle service option');
      const service = this.isProduction
        ? setting('bundleService.prod', 'http://127.0.0.1:8090')
        : setting('bundleService.test', 'http://127.0.0.1:8090');
      // The request is made without a known user too, with an empty playerId.
      const userId = getUser(this.tolva).data?.tokenInfo.userId ?? '';
      const platform = operatingSystem === 'ios' ? 'IOS' : 'ANDROID';
      return `${service}/bundle?context=TovakMobile&devicePlatformId=${platform}&nativeVersion=${encodeURIComponent(appVersion)}&playerId=${encodeURIComponent(userId)}`;
    }
    const { branch = 'main', buildNumber = 'latest' } = options;
    this.debug('Using build update option');
    this.debug(`Using update options, branch: ${branch}, build: ${buildNumber}`);
    // Each part of the name is encoded by itself so that the slashes remain: "fix/#12" becomes
    // "branch/fix/%2312".
    const folder =
      branch === 'main' ? branch : `branch/${branch.split('/').map(encodeURIComponent).join('/')}`;
    const base = setting('developerBundles', 'http://127.0.0.1:8090');
    // The changing ts keeps a cached answer from being taken for the current one, which matters
    // for "latest".
    return `${base}/bundle/${folder}/${encodeURIComponent(buildNumber)}/tovak-mobile-${operatingSystem}.json?ts=${Date.now()}`;
  }

  async getVersionAvailable(options?: UpdateOptions): Promise<BundleVersion> {
    try {
      const endpoint = this.getUpdateUrl(options);
      this.debug('Getting version from url', { endpoint });
      const response = await fetch(endpoint);
      // Counted before the status is checked, so refused requests are recorded as failures. A
      // fetch that rejects never gets here.
      this.tolva
        .getUntracked(metricClientState)
        .addEvent({ eventType: 'tovak_mobile_updates', value: 'get_version', success: response.ok });
      if (!response.ok) throw new Error(`Failed to fetch version: ${response.statusText}`);
      const { bundleUrl = '' } = (await response.json()) as { bundleUrl?: string };
      // The service's URL is used as it comes, while the one in a branch's file is relative and
      // needs the address it was read from.
      const resolvedBundleUrl = options ? resolveBundleUrl(bundleUrl, endpoint) : bundleUrl;
      const [, buildNumber, hash] = bundleUrlRegex.exec(resolvedBundleUrl) ?? [];
      // A missing or oddly named bundle ends here, as the pattern then captures nothing.
      if (!buildNumber || !hash) {
        this.debug('Error, Found info', { bundleUrl, hash, buildNumber });
        throw new Error('Failed to get version');
      }
      this.debug('Got version', { bundleUrl, resolvedBundleUrl, hash, buildNumber });
      return { buildNumber: parseInt(buildNumber, 10), bundleUrl: resolvedBundleUrl, hash };
    } catch (error) {
      this.debug('Error fetching version', error);
      throw error;
    }
  }

  /**
   * Sets CHECKING first and leaves it on every path: NOT_AVAILABLE for builds that take no
   * updates, UP_TO_DATE, or ERROR, in which case the error is thrown on to the caller.
   */
  async tryDownloadUpdate(options?: UpdateOptions): Promise<void> {
    this.setStatus(UpdatesStatus.CHECKING);
    if (!isAvailableForUpdates(this.buildInfo)) {
      this.debug('Not available for updates');
      this.setStatus(UpdatesStatus.NOT_AVAILABLE);
      return;
    }
    try {
      const remote = await this.getVersionAvailable(options);
      const installed = parseInt(this.buildInfo.buildNumber, 10);
      this.debug('Found installed buildNumber', installed);
      this.debug('Remote buildNumber', remote.buildNumber);
      // The developer's setting counts here even when the call came without options.
      const takesAnyOther = options?.forced || this.isUsingLatestBuildOption()?.enabled;
      // With 50 installed and 48 offered, an ordinary check reports up to date, but a forced one
      // wants the 48.
      const isNeeded = takesAnyOther ? remote.buildNumber !== installed : remote.buildNumber > installed;
      // downloadUpdate throws while still inside this try, so the catch below logs the error and
      // sets the status once more.
      if (isNeeded) return this.downloadUpdate();
      this.debug('No update needed');
      this.setStatus(UpdatesStatus.UP_TO_DATE);
    } catch (error) {
      this.debug('Error when syncing update', error);
      this.setStatus(UpdatesStatus.ERROR);
      throw error;
    }
  }

  /** There is no way yet to install another bundle. */
  downloadUpdate(): never {
    this.setStatus(UpdatesStatus.DOWNLOADING);
    this.debug('Started Download');
    const error = new Error('OTA NOT SUPPORTED');
    console.error('Error downloading update', error);
    this.setStatus(UpdatesStatus.ERROR);
    throw error;
  }

  /**
   * Options are spread last, so a caller's own forced value wins. The status is returned only if
   * the check did not throw.
   */
  async forceUpdateToBundle(options: UpdateOptions): Promise<UpdatesStatus> {
    await this.tryDownloadUpdate({ forced: true, ...options });
    return this.currentStatusUntracked;
  }

  /**
   * Ignores the cooldown and doesn't restart it. An empty branch falls back to main as a missing
   * one does.
   */
  async checkForUpdatesAndUpdateApp(): Promise<void> {
    const latest = this.isUsingLatestBuildOption();
    const options = latest?.enabled
      ? { branch: latest.branch || 'main', buildNumber: latest.buildNumber ?? 'latest' }
      : undefined;
    await this.tryDownloadUpdate(options).catch(() => undefined); // logged there
  }

  /**
   * nextCheckIn is a point in time, not a duration: a check at 10:00 gives 18:00. With nothing
   * stored, or something that is no number, the last check counts as 0, long past, and the way is
   * free.
   */
  async isInCooldown(): Promise<{ status: boolean; nextCheckIn: number }> {
    const lastCheck = parseInt((await deviceStorage.getItem(LAST_CHECK_KEY)) ?? '', 10) || 0;
    const nextCheckIn = lastCheck + COOLDOWN_MS;
    return { status: Date.now() < nextCheckIn, nextCheckIn };
  }

  async checkForUpdatesWithCooldown(): Promise<void> {
    const { status, nextCheckIn } = await this.isInCooldown();
    if (status) {
      this.debug(`Skipping update check, next automatic check ${getStaticFromNow(nextCheckIn)}`);
      this.setStatus(UpdatesStatus.IN_COOLDOWN);
      return;
    }
    // Stored before the attempt, so a failed check also uses up the eight hours.
    await deviceStorage.setItem(LAST_CHECK_KEY, String(Date.now()));
    await this.tryDownloadUpdate().catch(() => undefined); // logged there
  }

  /** The developer's choice of a bundle channel, which production builds don't have. */
  isUsingLatestBuildOption(): JsConfig['latestBundleUpdates'] | undefined {
    return this.isProduction
      ? undefined
      : this.tolva.getUntracked(appLocalConfigState).jsConfig.latestBundleUpdates;
  }
}

/** Bundles are named relative to the folder of their branch. */
function resolveBundleUrl(bundleUrl: string, endpoint: string): string {
  const folder = endpoint.replace(/\?.*$/, '').replace(/\/[^/]*$/, '');
  return new URL(bundleUrl, folder).href;
}

export const [updatesClientState, useUpdatesClient] = tolvaSingleton({
  debugName: 'updatesClientState',
  create: (tolva) => new UpdatesClient(tolva),
});
