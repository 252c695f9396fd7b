/*
 * Creates the metric client that the state container keeps as a singleton, with an account and key
 * chosen by build flavour and the general facts about app and device. The client gets its way of
 * sending as a function, which ties `postMetrics` to that key and account.
 */
import { setting } from '#/base/settings';
import { appStateStatus } from '#/device/appStatus';
import { buildInfo } from '#/device/buildInfo';
import { getNativeConfig, isProductionBuild } from '#/device/environment';
import { getCurrentLocale } from '#/i18n/locale';
import { onAppStateChange } from '#/platform/appLifecycle';
import { appVersion } from '#/platform/appVersion';
import { operatingSystem } from '#/platform/operatingSystem';
import { tolvaSingleton, type Tolva } from '#/state';
import { MetricClient } from './MetricClient';
import { postMetrics } from './postMetrics';

function createMetricClient(tolva: Tolva): MetricClient {
  const flavour = isProductionBuild(tolva) ? 'prod' : 'test';
  // The setting is text, so it has to hold digits; anything else would become NaN and end up in
  // the request path.
  const accountId = Number(setting(`metrics.account.${flavour}`, '1'));
  const key = setting(`metrics.key.${flavour}`, 'development');

  const client = new MetricClient((payload) => postMetrics(key, accountId, payload), {
    deviceId: 'not_set',
    accountId,
    appId: Number(setting('metrics.app', '1')),
    eventType: 'tovak_mobile_generic',
    platform: operatingSystem,
    env: getNativeConfig(tolva).environment,
    bundle: buildInfo.buildNumber,
    game: appVersion,
    locale: getCurrentLocale(),
    state: tolva.getUntracked(appStateStatus),
  });
  // The state above is only the value at creation, and this listener keeps it current. It
  // refreshes nothing else: the locale, for one, is read here once.
  onAppStateChange((state) => client.updateGeneralInformation({ state }));
  return client;
}

export const [metricClientState, useMetricClient] = tolvaSingleton({
  debugName: 'metricClientState',
  create: createMetricClient,
});
