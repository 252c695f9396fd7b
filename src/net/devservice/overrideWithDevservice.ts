import { SimpleEvent } from '#/base/SimpleEvent';
import { NativeError } from '#/bridge/NativeError';
import type { IdentityService } from '#/bridge/services';
import { TovakJsBindings } from '#/bridge/TovakJsBindings';
import type { Tolva } from '#/state';
import { createTovakGrpcApi } from '../tovakGrpcApiState';
import { getDevserviceGrpc, testDevserviceUrl } from './devserviceClient';
import { DevserviceGrpcApi } from './DevserviceGrpcApi';
import { DevserviceSearchService } from './DevserviceSearchService';
import { createPresenceSessionApi } from './presenceSessionApi';

/**
 * Serves the bridge's social services, and the publisher's own, from a developer service. Throws before it
 * changes anything when the address is missing or malformed.
 */
export function overrideWithDevservice(
  nativeConfig: { devServiceUrl?: string },
  bindings: TovakJsBindings,
  tolva: Tolva,
): void {
  const address = nativeConfig.devServiceUrl;
  if (!address) throw new Error('Devservice URL is missing');
  const { grpcClient } = getDevserviceGrpc(address);
  createTovakGrpcApi(bindings, tolva, grpcClient);

  const api = new DevserviceGrpcApi(grpcClient);
  bindings.PlayerCardService = api.PlayerCardService;
  bindings.Identity = createIdentity(api, address);
  bindings.PresenceSession = createPresenceSessionApi(api.PresenceService, api.IdentityService);
  bindings.Friends = api.Friends;
  bindings.PlayerSearch = new DevserviceSearchService(api);
  bindings.Invites = api.Invites;
  bindings.BlockService = api.Block;
  bindings.Vendra = api.CrossplayVendraService;
  bindings.GameInvite = api.GameInviteService;
  bindings.FriendsNotificationsService = api.FriendsNotificationsService;
  bindings.FavoriteFriendsService = api.Favorites;
}

/** The developer service itself says who the user is, so signing in only tests that it answers. */
function createIdentity({ IdentityService }: DevserviceGrpcApi, address: string): IdentityService {
  const userAuthenticated: IdentityService['userAuthenticated'] = new SimpleEvent();
  const userDeauthenticated: IdentityService['userDeauthenticated'] = new SimpleEvent();
  return {
    ...IdentityService,
    userAuthenticated,
    userDeauthenticated,
    userAuthenticationRefreshing: new SimpleEvent(),
    userAuthenticationRefreshed: new SimpleEvent(),
    login: async () => {
      if (!(await testDevserviceUrl(address))) {
        throw new NativeError('DevServiceSignIn', `App could not connect to ${address}`, address);
      }
      userAuthenticated.trigger({ token: 'devservice' });
    },
    logout: () => {
      userDeauthenticated.trigger({});
      return Promise.resolve();
    },
    getStatus: () => Promise.resolve({ status: TovakJsBindings.Identity.Status.READY }),
  };
}
