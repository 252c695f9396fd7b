import { WARN_INTERNAL } from '#/base/logging';
import { isOrvelTovakPlayerId, toOrvelPlayerIdentifiers } from '#/data/playerIdentity';
import { type QueryResult, toError } from '#/data/runQuery';
import { getUser } from '#/data/user/userState';
import { showErrorToast } from '#/overlays/showToast';
import { signInState, type Tolva } from '#/state';

export const failedResult = (error: unknown): QueryResult<never> => ({
  error: toError(error),
  loading: false,
  skipped: false,
});

/**
 * Runs what a button does to another player. It never rejects: the person is told of a failure, unless they have
 * signed out by then.
 */
export async function runPlayerAction<T>(
  tolva: Tolva,
  act: (isCurrent: () => boolean) => Promise<QueryResult<T>>,
  warning?: string,
): Promise<QueryResult<T>> {
  const isCurrent = tolva.get(signInState).hold();
  try {
    return await act(isCurrent);
  } catch (error) {
    if (warning) WARN_INTERNAL(warning, error);
    if (isCurrent()) showErrorToast(tolva);
    return failedResult(error);
  }
}

/** The accounts of the user and of the player whom an action concerns. */
export function getAccounts(tolva: Tolva, tovakPlayerId: string): { userId: string; orvelPlayerId: string } {
  const userId = getUser(tolva).data?.tokenInfo.userId;
  if (!isOrvelTovakPlayerId(tovakPlayerId) || !userId) {
    throw new Error(`No ORVEL tovak player for ${tovakPlayerId}`);
  }
  return { userId, orvelPlayerId: toOrvelPlayerIdentifiers(tovakPlayerId).orvelPlayerId };
}
