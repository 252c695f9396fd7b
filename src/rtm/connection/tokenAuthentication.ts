/*
 * Supplies another factory with a user id and a token reader in place of a fixed token. The id is
 * settled once for each connection, while the reader asks getTokenInfo again whenever it is
 * called.
 */
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import type { Tolva } from '#/state';
import type { ClientFactory, ConnectParams } from './ClientFactory';
import type { RtmData } from './codec';
import type { UserParams } from './session';

export interface TokenInfo {
  accessToken?: string;
  userId?: string;
}

export async function readTokenInfo(tolva: Tolva): Promise<TokenInfo> {
  const { tokenInfo } = await tolva.getUntracked(tovakBindingsState).Identity.getTokenInfo({});
  if (!tokenInfo) throw new Error('No tokenInfo');
  return tokenInfo;
}

/** Adds who the user is. Each login reads the token anew, and never takes one of another user. */
export function tokenAuthFactory<Client>(
  productId: string,
  getTokenInfo: () => Promise<TokenInfo>,
  factory: ClientFactory<UserParams, Client>,
): ClientFactory<ConnectParams<RtmData>, Client> {
  return async (params) => {
    // This token only proves that there is one to start with; it is not passed on.
    const { accessToken, userId: playerId } = await getTokenInfo();
    if (!accessToken) throw new Error('No access token available');
    if (!playerId) throw new Error('No playerId available');
    const token = async () => {
      const current = await getTokenInfo();
      // If user A began connecting and B has signed in since, playerId is still A, so this throws.
      if (!current.accessToken || current.userId !== playerId) throw new Error('No access token available');
      return current.accessToken;
    };
    return factory({ ...params, credentials: { token, productId }, playerId });
  };
}
