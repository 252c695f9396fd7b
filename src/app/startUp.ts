import { transaction } from 'mobx';
import { DebugFeature, isDebugEnabled } from '#/base/buildFlags';
import { crashlyticsLog, crashlyticsSetAttribute } from '#/base/crashReports';
import { errorHandler } from '#/base/errorHandler';
import { MobileNativeApi } from '#/bridge/MobileNativeApi';
import { initTovakMobile, TovakJsBindings } from '#/bridge/TovakJsBindings';
import { TovakJsBindingsWithLogging } from '#/bridge/TovakJsBindingsWithLogging';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { AppConfigState, FriendsSortOrder } from '#/device/AppConfigState';
import type { AppData } from '#/device/appData';
import { appStateObserverState } from '#/device/AppStateObserver';
import { generateId, getMetricDeviceId, KV_METRIC_DEVICE_ID_LENGTH } from '#/device/deviceId';
import {
  appLocalConfigState,
  appNativeConfigState,
  isProductionStoreBuild,
  usesDevserviceState,
} from '#/device/environment';
import { initTranslations, mapDeviceLocaleToNative } from '#/i18n/locale';
import type { overrideWithDevservice } from '#/net/devservice/overrideWithDevservice';
import { tovakMobileModule } from '#/platform/nativeModule';
import { friendsListSortOrder } from '#/social/friendsList/friendsListSortOrder';
import type { Tolva } from '#/state';
import { patchTovakMobileJsBindingsWithMetrics } from '#/telemetry/bridgeMetrics';
import { metricClientState } from '#/telemetry/metricClientState';
import { createVeskClient, veskClientState } from '#/telemetry/veskClientState';
import { laterCode } from './later';

export function createBindings(): TovakJsBindings {
  const isLogging = isDebugEnabled(DebugFeature.TovakBindings) && !__TEST__;
  return new (isLogging ? TovakJsBindingsWithLogging : TovakJsBindings)(new MobileNativeApi());
}

interface StoredState {
  appConfigState: AppConfigState;
  device: { deviceId: string; isFirstBoot?: boolean };
  /** For a tester who has chosen a developer service. */
  overrideWithDevservice?: typeof overrideWithDevservice;
}

/** What start-up reads from the device before anything else. A failing storage means a start with defaults. */
export async function loadStoredState(): Promise<StoredState> {
  const language = initTranslations();
  const appConfigState = new AppConfigState();
  await appConfigState.getData();
  const { loggedOnLastSession, useDevService } = appConfigState.nativeConfig;
  // The screens fetch it again if this fails.
  if (loggedOnLastSession) laterCode.load().catch(() => undefined);
  const overrideWithDevservice = useDevService
    ? (await laterCode.load()).laterParts.overrideWithDevservice()
    : undefined;
  const device = await getMetricDeviceId().catch((error: unknown) => {
    errorHandler(error, 'getMetricDeviceId');
    return { deviceId: generateId(KV_METRIC_DEVICE_ID_LENGTH) };
  });
  // The first metrics name it, and nothing is drawn before it.
  await language;
  return { appConfigState, device, overrideWithDevservice };
}

/**
 * Brings the app up, in one transaction. The order matters: from the native configuration on, whatever is created
 * may ask for the build's flavour; services are replaced before their calls are measured and before anybody uses them.
 */
export function startUp(tolva: Tolva, tovakJsBindings: TovakJsBindings, stored: StoredState): AppData {
  const { appConfigState, device } = stored;
  return transaction(() => {
    const { nativeConfig } = appConfigState;
    crashlyticsSetAttribute('deviceId', device.deviceId);
    crashlyticsLog('[JS] Init app called');
    tovakJsBindings.registerBinding();
    tolva.addExternalSingletonState(tovakBindingsState, tovakJsBindings);
    // A language chosen in the app reaches the native part when it is chosen.
    const appNativeConfig = tovakMobileModule.initApp({ ...nativeConfig, locale: mapDeviceLocaleToNative() });
    tolva.addExternalSingletonState(appNativeConfigState, appNativeConfig);
    tolva.addExternalSingletonState(appLocalConfigState, appConfigState);

    tolva.addExternalSingletonState(veskClientState, createVeskClient(tolva));
    const usesDevservice = connectServices(stored, tovakJsBindings, tolva);
    tolva.set(usesDevserviceState, usesDevservice);

    const { sortFriendsOrder } = appConfigState.jsConfig;
    // Another version may have stored an order that this one doesn't know.
    if (sortFriendsOrder !== undefined && sortFriendsOrder in FriendsSortOrder) {
      tolva.set(friendsListSortOrder, sortFriendsOrder);
    }

    const metricClient = tolva.get(metricClientState);
    metricClient.updateGeneralInformation(device);
    patchTovakMobileJsBindingsWithMetrics(
      tovakJsBindings,
      metricClient,
      tolva.get(appStateObserverState).onResume,
    );
    const api = initTovakMobile(usesDevservice);
    metricClient.addEvent({ eventType: 'tovak_mobile_boot_start', status: 'success' });
    return { appConfigState, api, tovakJsBindings };
  });
}

/**
 * Tells whether a developer service answers in place of the usual services. An unusable stored address must not
 * keep the app from starting, or nobody could correct it. A store build has no screen to leave a developer service.
 */
function connectServices(stored: StoredState, bindings: TovakJsBindings, tolva: Tolva): boolean {
  const { appConfigState, overrideWithDevservice } = stored;
  if (overrideWithDevservice && !isProductionStoreBuild(tolva)) {
    try {
      overrideWithDevservice(appConfigState.nativeConfig, bindings, tolva);
      return true;
    } catch (error) {
      errorHandler(error, 'Developer service');
    }
  }
  return false;
}
