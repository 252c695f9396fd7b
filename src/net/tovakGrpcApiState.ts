/*
 * Assembles the gRPC facade. `createTovakGrpcApi` gathers the metrics, the kind of build and the
 * token lookup; `createTovakGrpcApiClients` makes a client for each service from them, and
 * `createClient` wraps each new one in metrics and logging. The finished facade is both returned
 * and put into the store.
 */
import { DebugFeature, isDebugEnabled } from '#/base/buildFlags';
import type { TovakJsBindings } from '#/bridge/TovakJsBindings';
import { isProductionBuild } from '#/device/environment';
import { type Tolva, tolvaExternalSingleton } from '#/state';
import { metricClientState } from '#/telemetry/metricClientState';
import { getAuthorization } from './accessToken';
import { type CallMetrics, withLogging, withMetrics } from './callLayers';
import { getPelkServiceEndpoint, PelkService } from './endpoints';
import type { CallHeaders } from './GrpcError';
import { GrpcWebWrapper } from './GrpcWebWrapper';
import { type GrpcClients, TovakMobileGrpcApi } from './TovakMobileGrpcApi';

/** The facade of the publisher's own services; start-up puts it in. */
export const [tovakGrpcApiState] = tolvaExternalSingleton<TovakMobileGrpcApi>({
  debugName: 'tovakGrpcApi',
});

/** Creates the facade and puts it into the store. With an override, every service goes through that client. */
export function createTovakGrpcApi(
  bindings: TovakJsBindings,
  tolva: Tolva,
  overrideClient?: GrpcWebWrapper,
): TovakMobileGrpcApi {
  // The authorization goes in as a function, not as a value: a token fetched here would be frozen
  // for the life of the clients.
  const clients = createTovakGrpcApiClients(
    tolva.get(metricClientState),
    isProductionBuild(tolva),
    overrideClient,
    () => getAuthorization(bindings),
  );
  const api = new TovakMobileGrpcApi(clients);
  tolva.addExternalSingletonState(tovakGrpcApiState, api);
  return api;
}

export function createTovakGrpcApiClients(
  metrics: CallMetrics,
  isProduction: boolean,
  overrideClient: GrpcWebWrapper | undefined,
  headersProvider: () => Promise<CallHeaders>,
): GrpcClients {
  // An override is used as it is: no endpoint is looked up, and no metrics or logging layer is put
  // around it.
  const client = (service: PelkService) =>
    overrideClient ?? createClient(getPelkServiceEndpoint(service, isProduction), metrics, headersProvider);
  return {
    Rudo: client(PelkService.Rudo),
    BiteAdmin: client(PelkService.BiteAdmin),
    PushNotificationSettings: client(PelkService.PushNotifications),
    Feeds: client(PelkService.Feeds),
    FriendRecommendations: client(PelkService.FriendRecommendations),
    Follow: client(PelkService.Follow),
    Group: client(PelkService.Group),
    GroupMembership: client(PelkService.GroupMembership),
    UnifiedMessaging: client(PelkService.UnifiedMessaging),
  };
}

/**
 * Read once, when the module loads; a later change of the flag doesn't reach the clients.
 */
const loggingMode = isDebugEnabled(DebugFeature.GRPC) ? 'verbose' : 'off';

function createClient(
  endpoint: string,
  metrics: CallMetrics,
  headersProvider: () => Promise<CallHeaders>,
): GrpcWebWrapper {
  const [scheme, address = ''] = endpoint.split('://');
  const client = new GrpcWebWrapper(address, scheme === 'https' || scheme === 'wss', headersProvider);
  return withLogging(withMetrics(client, metrics), loggingMode);
}
