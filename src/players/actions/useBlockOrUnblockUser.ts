/*
 * Binds a player and an action, block or unblock, to the current services and page view, and hands
 * back the function that carries it out. Rendering starts nothing; the caller runs the function
 * and gets the result, errors included.
 */
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import type { QueryResult } from '#/data/runQuery';
import { type BlockAction, getBlockOrUnblockControl } from '#/social/blocking/blockOrUnblock';
import { useTolva } from '#/state';
import { usePageViewState } from '#/telemetry/pageViews';

/** What the confirmation screens of blocking and unblocking run. */
export function useBlockOrUnblockUser(
  tovakPlayerId: string,
  action: BlockAction,
): () => Promise<QueryResult<unknown>> {
  const tolva = useTolva();
  const { BlockService } = useTovakBindings();
  const { previousTelemetryRoute } = usePageViewState();
  return getBlockOrUnblockControl(tolva, BlockService, tovakPlayerId, action, previousTelemetryRoute);
}
