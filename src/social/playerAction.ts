import { WARN_INTERNAL } from '#/base/logging';
import { toError } from '#/base/toError';
import { playerTurnsState } from '#/data/decisions/playerTurns';
import { isOrvelTovakPlayerId, toOrvelPlayerIdentifiers } from '#/data/playerIdentity';
import type { QueryResult } from '#/data/runQuery';
import { getUser } from '#/data/user/userState';
import { showErrorToast } from '#/overlays/showToast';
import { signInState, type Tolva } from '#/state';

export const failedResult = (error: unknown): QueryResult<never> => ({
  error: toError(error),
  loading: false,
  skipped: false,
});

/** The user and the player whom an action concerns. */
export interface Accounts {
  userId: string;
  orvelPlayerId: string;
}

/** What has been decided, and shown, about a player. */
interface PlayerDecision<T> {
  /** Tells the server, and throws when it doesn't come to be. */
  carryOut: (isCurrent: () => boolean) => Promise<QueryResult<T>>;
  settle?: (isDone: boolean) => void;
}

/**
 * Runs what a button does to another player: decides at once, and carries that out after all that was decided about them
 * before. It never rejects: the person is told of a failure, unless they have signed out by then.
 */
export async function runPlayerAction<T>(
  tolva: Tolva,
  tovakPlayerId: string,
  decide: (accounts: Accounts) => PlayerDecision<T>,
  warning?: string,
): Promise<QueryResult<T>> {
  const isCurrent = tolva.get(signInState).hold();
  let settle: PlayerDecision<T>['settle'];
  try {
    const accounts = getAccounts(tolva, tovakPlayerId);
    const decision = decide(accounts);
    settle = decision.settle;
    const result = await tolva
      .get(playerTurnsState)
      .take(accounts.orvelPlayerId, () => decision.carryOut(isCurrent));
    settle?.(true);
    return result;
  } catch (error) {
    settle?.(false);
    if (warning) WARN_INTERNAL(warning, error);
    if (isCurrent()) showErrorToast(tolva);
    return failedResult(error);
  }
}

function getAccounts(tolva: Tolva, tovakPlayerId: string): Accounts {
  const userId = getUser(tolva).data?.tokenInfo.userId;
  if (!isOrvelTovakPlayerId(tovakPlayerId) || !userId) {
    throw new Error(`No ORVEL tovak player for ${tovakPlayerId}`);
  }
  return { userId, orvelPlayerId: toOrvelPlayerIdentifiers(tovakPlayerId).orvelPlayerId };
}
