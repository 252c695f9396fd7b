import { DebugFeature, isDebugEnabled } from '#/base/buildFlags';
import { LOG_DEV, LogStyles } from '#/base/logging';
import { setting } from '#/base/settings';
import { isProductionBuild } from '#/device/environment';
import { developmentServerUrl } from '#/platform/developmentServer';
import { tolvaExternalSingleton, type Tolva } from '#/state';
import { postReport } from './postReport';
import { VeskClient } from './VeskClient';

const jsonHeaders = { Accept: 'application/json', 'Content-Type': 'application/json' };

export function createVeskClient(tolva: Tolva): VeskClient {
  const host = setting(`telemetry.${isProductionBuild(tolva) ? 'prod' : 'test'}`, developmentServerUrl);
  return new VeskClient((payload) => {
    if (isDebugEnabled(DebugFeature.Telemetry)) LOG_DEV('VeskClient', payload, LogStyles.query);
    return postReport(`${host}/veskEvents`, payload, jsonHeaders);
  });
}

export const [veskClientState, useVeskClient] = tolvaExternalSingleton<VeskClient>({
  debugName: 'veskClientState',
});

export const getVeskClient = (tolva: Tolva): VeskClient => tolva.getUntracked(veskClientState);
