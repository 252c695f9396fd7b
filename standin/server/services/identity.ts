import { IdentityServiceDefinition } from '#/proto/native/identity/identity';
import { tokenFor } from '../callers';
import type { GrpcWebServices } from '../grpcWeb';
import type { World } from '../world/world';

export function serveIdentity(services: GrpcWebServices, world: World): void {
  services.add(IdentityServiceDefinition, {
    getTokenInfo: (_, { playerId }) => ({
      tokenInfo: { userId: playerId, accessToken: tokenFor(playerId), ageGroup: 'adult' },
    }),
    getPersonaInfo: (_, { playerId }) => ({
      personaInfo: {
        personaId: `${playerId}-orvel`,
        displayName: world.player(playerId).displayName,
        devicePlatformId: { id: 'ANDROID' },
        playerNetworkId: { id: 'ORVEL' },
      },
    }),
  });
}
