/*
 * Tells a device which player is signed in on it. Both methods take the player from the caller,
 * ignore the request and give the whole account, token and persona together.
 */
import { IdentityServiceDefinition } from '#/proto/native/identity/identity';
import { tokenFor } from '../callers';
import type { GrpcWebServices } from '../grpcWeb';
import type { World } from '../world/world';

/** What a device knows of the player who is signed in on it. */
export function accountOf(world: World, playerId: string) {
  return {
    tokenInfo: { userId: playerId, isUnderage: false, ageGroup: 'adult', accessToken: tokenFor(playerId) },
    personaInfo: {
      personaId: `${playerId}-orvel`,
      displayName: world.player(playerId).displayName,
      devicePlatformId: { id: 'ANDROID' },
      playerNetworkId: { id: 'ORVEL' },
    },
  };
}

export function serveIdentity(services: GrpcWebServices, world: World): void {
  services.add(IdentityServiceDefinition, {
    getTokenInfo: (_, { playerId }) => accountOf(world, playerId),
    getPersonaInfo: (_, { playerId }) => accountOf(world, playerId),
  });
}
