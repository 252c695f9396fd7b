/*
 * Asks the identity service for the user's token and persona, checks the combined answer against a
 * schema and turns it into a UserRecord. The personas are left out of the type here, because they
 * come from the player cards and are added by whoever seeds the store.
 */
import type { IdentityService } from '#/bridge/services';
import { DevicePlatformIdStringParser, PlayerNetworkIdStringParser } from '#/schema/fields';
import { type Infer, t } from '#/schema/t';
import {
  type DevicePlatformId,
  type PlayerNetworkId,
  toAccountPlayerId,
  transformDevicePlatformIdString,
  transformPlayerNetworkIdString,
} from '../playerIdentity';
import { type QueryResult, runQuery } from '../runQuery';

/** The signed-in user. */
export interface UserRecord<Persona = string> {
  tokenInfo: { userId: string; productId?: string; accessToken?: string };
  personaInfo: {
    personaId: string;
    displayName: string;
    devicePlatformId: DevicePlatformId;
    playerNetworkId: PlayerNetworkId;
  };
  tovakPlayerId: string;
  /**
   * Ids by default, as the store keeps them; a reader that has looked them up uses another type
   * for Persona, such as PlayerInfo.
   */
  personas: Persona[];
}

/**
 * The second argument of t.object lists fields that may be missing: an answer without accessToken
 * passes, one without displayName fails.
 */
export const getUseUserResponse = t.object({
  tokenInfo: t.object({ userId: t.string }, { productId: t.nullable(t.string), accessToken: t.string }),
  personaInfo: t.object({
    personaId: t.string,
    displayName: t.string,
    devicePlatformId: DevicePlatformIdStringParser,
    playerNetworkId: PlayerNetworkIdStringParser,
  }),
});

function toUser({ tokenInfo, personaInfo }: Infer<typeof getUseUserResponse>): Omit<UserRecord, 'personas'> {
  const { userId, productId, accessToken } = tokenInfo;
  return {
    tokenInfo: { userId, productId: productId ?? undefined, accessToken },
    personaInfo: {
      ...personaInfo,
      devicePlatformId: transformDevicePlatformIdString(personaInfo.devicePlatformId),
      playerNetworkId: transformPlayerNetworkIdString(personaInfo.playerNetworkId),
    },
    tovakPlayerId: toAccountPlayerId(userId),
  };
}

/** Asks the bridge who is signed in. */
export const initUserSession = (
  identity: Pick<IdentityService, 'getTokenInfo' | 'getPersonaInfo'>,
): Promise<QueryResult<Omit<UserRecord, 'personas'>>> =>
  runQuery(
    async () => {
      // Both are asked at once, and if either rejects the whole query fails, so there is no
      // half-known user. The answers are wrapped as tokenInfo and personaInfo, so spreading them
      // gives the shape the schema expects.
      const [token, persona] = await Promise.all([identity.getTokenInfo({}), identity.getPersonaInfo({})]);
      return { ...token, ...persona };
    },
    getUseUserResponse,
    { debugName: 'initUserSession', transformResponse: toUser },
  );
