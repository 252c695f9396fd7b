/*
 * Supplies what `ExperimentsClient` needs from the app: address and domain by build flavour, a
 * `post` with a time limit, the user's details, and a metric event for each post.
 * `createExperimentsClient` ties these together behind `experimentsState`. `telemetryExpInfo`
 * derives the list of running assignments from that client, so it changes as the fragments fill.
 */
import { compareStructural } from 'mobx';
import { DebugFeature, isDebugEnabled } from '#/base/buildFlags';
import { LOG_DEV, LOG_INTERNAL, LogStyles } from '#/base/logging';
import { setting } from '#/base/settings';
import { isProductionBuild } from '#/device/environment';
import { MobileProductId } from '#/device/productIds';
import { getCurrentLocale } from '#/i18n/locale';
import { fetchText } from '#/net/fetchText';
import { developmentServerUrl } from '#/platform/developmentServer';
import { operatingSystem } from '#/platform/operatingSystem';
import { tolvaComputed, tolvaSingleton, untrackedContext, type Tolva } from '#/state';
import { metricClientState } from '#/telemetry/metricClientState';
import { getUser, getUserPlayerInfo } from '../user/userState';
import { ExperimentsClient, type CommonExperimentsRequestProps } from './ExperimentsClient';

/** The first screens of a new user wait for the answer. */
const REQUEST_TIMEOUT_MS = 5000;

const isVerbose = () => isDebugEnabled(DebugFeature.Experiments);

async function post(url: string, body: string) {
  if (isVerbose()) LOG_DEV('PELK Experiments Request', body, LogStyles.query);
  const request = { method: 'POST', headers: { 'content-type': 'application/json' }, body };
  const { status, text } = await fetchText(url, request, REQUEST_TIMEOUT_MS);
  if (isVerbose()) LOG_DEV('PELK Experiments Resp', text, LogStyles.query);
  // Passes the status on as it is; `apiCall` in the client decides what counts as a failure.
  return { statusCode: status, text };
}

function getCommonRequestProps(tolva: Tolva): CommonExperimentsRequestProps | undefined {
  const user = getUser(tolva).data;
  const playerInfo = untrackedContext(() => getUserPlayerInfo(tolva)?.data);
  // Both must be there: the client turns `undefined` into an error before anything is sent.
  if (!user || !playerInfo) return undefined;
  return {
    playerId: { type: 'brannic', id: user.tokenInfo.userId },
    secondaryPlayerIds: playerInfo.personaId ? [{ type: 'persona', id: playerInfo.personaId }] : [],
    platform: operatingSystem,
    attributes: { locale: getCurrentLocale(), productId: MobileProductId, platform: operatingSystem },
    isDebug: !isProductionBuild(tolva),
  };
}

function createExperimentsClient(tolva: Tolva): ExperimentsClient {
  const metricClient = tolva.get(metricClientState);
  // Picks address and domain together: outside production the keys are `experiments.url.test` and
  // `experiments.domain.test`.
  const flavour = isProductionBuild(tolva) ? 'prod' : 'test';
  return new ExperimentsClient({
    baseUrl: setting(`experiments.url.${flavour}`, developmentServerUrl),
    domainId: setting(`experiments.domain.${flavour}`, '1'),
    post,
    trackEvent: (url, status_code, message, duration) => {
      metricClient.addEvent({ eventType: 'tovak_mobile_experiments', url, duration, message, status_code });
      if (isVerbose()) {
        LOG_INTERNAL('PELK Experiments', { url, status_code, message, duration }, LogStyles.network);
      }
    },
    // A function rather than a value, because the client outlives a sign-in and has to read the
    // user anew for each request.
    getCommonRequestProps: () => getCommonRequestProps(tolva),
    tolva,
  });
}

export const [experimentsState, useExperiments] = tolvaSingleton({
  debugName: 'experimentsState',
  create: createExperimentsClient,
});

/** The experiments that every telemetry event names. */
export const telemetryExpInfo = tolvaComputed({
  debugName: 'telemetryExpInfo',
  // `toTelemetryInfo` builds a new array each time; the structural comparison below keeps readers
  // from being notified when a fragment changes but the running assignments don't.
  get: ({ get }) => get(experimentsState).toTelemetryInfo(),
  equals: compareStructural,
});
