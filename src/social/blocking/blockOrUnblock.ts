import { assertDefined } from '#/base/assertions';
import { Icons } from '#/base/icons';
import { WARN_INTERNAL } from '#/base/logging';
import type { BlockService } from '#/bridge/services';
import { FragmentPatience, fragmentPromise } from '#/data/fragments/fragmentWaits';
import { isOrvelTovakPlayerId, toPlayerIdentifiers } from '#/data/playerIdentity';
import { getPlayerInfo } from '#/data/players/playerInfoAccessors';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { getUser } from '#/data/user/userState';
import { __ } from '#/i18n/translate';
import { showErrorToast, showFeedbackToast } from '#/overlays/showToast';
import { emptyResponse } from '#/schema/fields';
import { signInState, type Tolva, untrackedContext } from '#/state';
import { TelemetryAction } from '#/telemetry/vocabulary';
import { failedResult } from '../failedResult';
import { getTriggerTelemetryPlayerGrievanceCallback } from './playerGrievance';

export type BlockAction = TelemetryAction.Block | TelemetryAction.Unblock;
type BlockCalls = Pick<BlockService, 'BlockPlayer' | 'UnblockPlayer'>;

const kinds = {
  [TelemetryAction.Block]: { method: 'BlockPlayer', toast: 'TOVAK-MOBILE_REPORT_PLAYER-BLOCK_PLAYER_TOAST' },
  [TelemetryAction.Unblock]: {
    method: 'UnblockPlayer',
    toast: 'TOVAK-MOBILE_PLAYER_SEARCH_UNBLOCK_CONFIRM',
  },
} as const;

export const sendBlockOrUnblockQuery = (
  action: BlockAction,
  service: BlockCalls,
  userId: string,
  orvelPlayerId: string,
): Promise<QueryResult<unknown>> => {
  const { method } = kinds[action];
  return runQuery(
    () =>
      service[method]({
        entityId: { playerId: { id: userId } },
        targetEntityId: { playerId: { id: orvelPlayerId } },
      }),
    emptyResponse,
    { debugName: `BlockService.${method}` },
  );
};

/**
 * Blocks or unblocks a player, as asked, whatever the block list says by then. The list itself changes with the
 * server's notification. The action never rejects.
 */
export function getBlockOrUnblockControl(
  tolva: Tolva,
  service: BlockCalls,
  tovakPlayerId: string,
  action: BlockAction,
  source: string | undefined,
): () => Promise<QueryResult<unknown>> {
  const act = async (isCurrent: () => boolean) => {
    const userId = getUser(tolva).data?.tokenInfo.userId;
    if (!isOrvelTovakPlayerId(tovakPlayerId) || !userId) {
      throw new Error(`No ORVEL tovak player for ${tovakPlayerId}`);
    }
    const fragment = untrackedContext(() => getPlayerInfo(tolva, tovakPlayerId));
    const { data: player } = await fragmentPromise(fragment, FragmentPatience.Page);
    assertDefined(player, 'Player card did not load');
    const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
    assertDefined(orvelPlayerId, `No account for ${tovakPlayerId}`);
    if (!isCurrent()) return failedResult('Signed out');

    const grievance = { source, tovakPlayerId, action, target: orvelPlayerId };
    const reportGrievance = getTriggerTelemetryPlayerGrievanceCallback(tolva, grievance);
    const result = await sendBlockOrUnblockQuery(action, service, userId, orvelPlayerId);
    if (!isCurrent()) return result;
    reportGrievance(result.error?.message);
    if (result.error) throw result.error;
    showFeedbackToast(tolva, {
      title: __(kinds[action].toast, { '%playerID%': player.displayName }),
      icon: Icons.Block,
    });
    return result;
  };

  return async () => {
    const isCurrent = tolva.get(signInState).hold();
    try {
      return await act(isCurrent);
    } catch (error) {
      WARN_INTERNAL('Block Player', error);
      if (isCurrent()) showErrorToast(tolva);
      return failedResult(error);
    }
  };
}
