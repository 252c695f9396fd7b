import { assertDefined } from '#/base/assertions';
import { Icons } from '#/base/icons';
import type { BlockService } from '#/bridge/services';
import { toAccountPlayerId, toEntityId } from '#/data/playerIdentity';
import { loadPlayerInfo } from '#/data/players/playerInfoAccessors';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { __ } from '#/i18n/translate';
import { showFeedbackToast } from '#/overlays/showToast';
import { emptyResponse } from '#/schema/fields';
import type { Tolva } from '#/state';
import { TelemetryAction } from '#/telemetry/vocabulary';
import { type Accounts, failedResult, runPlayerAction } from '../playerAction';
import { friendRecommendationsFragmentStore } from '../recommendations/friendRecommendations';
import { blockListFragmentStoreState } from './blockList';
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
        entityId: toEntityId(userId),
        targetEntityId: toEntityId(orvelPlayerId),
      }),
    emptyResponse,
    { debugName: `BlockService.${method}` },
  );
};

/** Blocks or unblocks a player, as asked, whatever the block list says by then. The action never rejects. */
export function getBlockOrUnblockControl(
  tolva: Tolva,
  service: BlockCalls,
  tovakPlayerId: string,
  action: BlockAction,
  source: string | undefined,
): () => Promise<QueryResult<unknown>> {
  const decide = ({ userId, orvelPlayerId }: Accounts) => {
    const entry = {
      orvelPlayerId,
      createTimeMs: Date.now(),
      tovakPlayerId: toAccountPlayerId(orvelPlayerId),
    };
    if (action === TelemetryAction.Block) {
      tolva.get(friendRecommendationsFragmentStore).removeFriendRecommendation(tovakPlayerId);
    }
    const settle = tolva
      .get(blockListFragmentStoreState)
      .decide(orvelPlayerId, action === TelemetryAction.Block ? entry : undefined);

    const carryOut = async (isCurrent: () => boolean) => {
      const player = await loadPlayerInfo(tolva, tovakPlayerId);
      assertDefined(player, 'Player card did not load');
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
    return { carryOut, settle };
  };

  return () => runPlayerAction(tolva, tovakPlayerId, decide, 'Block Player');
}
