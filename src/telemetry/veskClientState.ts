/*
 * Creates the telemetry client, wires it to the network and to the end of the sign-in, and
 * declares the singleton state through which the app reaches it.
 */
import { DebugFeature, isDebugEnabled } from '#/base/buildFlags';
import { LOG_DEV, LogStyles } from '#/base/logging';
import { setting } from '#/base/settings';
import { isProductionBuild } from '#/device/environment';
import { developmentServerUrl } from '#/platform/developmentServer';
import { signInState, tolvaExternalSingleton, type Tolva } from '#/state';
import { postReport } from './postReport';
import { triggerTelemetrySessionEnd } from './uiSession';
import { VeskClient } from './VeskClient';

const jsonHeaders = { Accept: 'application/json', 'Content-Type': 'application/json' };

export function createVeskClient(tolva: Tolva): VeskClient {
  // Chosen once, when the client is created; later reports from this client keep going to the same
  // host.
  const host = setting(`telemetry.${isProductionBuild(tolva) ? 'prod' : 'test'}`, developmentServerUrl);
  // The client hands over a finished payload and gets the HTTP status back; a network failure
  // rejects the promise.
  const client = new VeskClient((payload) => {
    if (isDebugEnabled(DebugFeature.Telemetry)) LOG_DEV('VeskClient', payload, LogStyles.query);
    return postReport(`${host}/veskEvents`, payload, jsonHeaders);
  });
  // The order matters: the running session queues its last events before the client is told to
  // forget whose they are.
  tolva.get(signInState).onEnd(() => {
    triggerTelemetrySessionEnd(client);
    client.forgetUser();
  });
  return client;
}

export const [veskClientState, useVeskClient] = tolvaExternalSingleton<VeskClient>({
  debugName: 'veskClientState',
});

/**
 * For code that needs the client now but shouldn't run again when the state changes.
 */
export const getVeskClient = (tolva: Tolva): VeskClient => tolva.getUntracked(veskClientState);
