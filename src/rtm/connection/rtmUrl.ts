/*
 * Chooses the web socket address for chat: the regular endpoint for a production build or without
 * a developer service, and otherwise one put together from the local configuration.
 */
import { appLocalConfigState, isProductionBuild, isUsingDevservice } from '#/device/environment';
import { isHostedDevservice } from '#/net/devservice/devserviceAddress';
import { getPelkServiceEndpoint, PelkService } from '#/net/endpoints';
import { type Tolva, untrackedContext } from '#/state';

/** The chat service's address: the build's own, or that of the developer service in use. */
export function getRtmUrl(tolva: Tolva): string {
  const isProduction = isProductionBuild(tolva);
  if (isProduction || !isUsingDevservice(tolva))
    return getPelkServiceEndpoint(PelkService.Chat, isProduction);

  const { devServiceUrl, httpsPort } = untrackedContext(() => tolva.get(appLocalConfigState).nativeConfig);
  if (!devServiceUrl) throw new Error('devServiceUrl is not configured');
  // With no httpsPort and a host that isn't hosted, 'box:9000/blue' gives host box, port 8443,
  // environment blue and profile default; the 9000 is dropped.
  const [hostAndPort = '', environment, profile] = devServiceUrl.split('/');
  const [host = ''] = hostAndPort.split(':');
  const port = httpsPort || (isHostedDevservice(host) ? '443' : '8443');
  return `wss://${host}:${port}/api/${environment || 'default'}/${profile || 'default'}`;
}
