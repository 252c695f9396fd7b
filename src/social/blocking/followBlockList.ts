import type { Disposer } from '#/base/Disposers';
import { listBlockedPlayersResponse } from '#/bridge/socialGraph';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { toEntityId } from '#/data/playerIdentity';
import { runQuery } from '#/data/runQuery';
import type { Tolva } from '#/state';
import { blockListFragmentStoreState, transformListBlockedPlayerResponse } from './blockList';

/** Loads whom the user has blocked. */
export function followBlockList(tolva: Tolva, userId: string): Disposer {
  const { BlockService } = tolva.getUntracked(tovakBindingsState);
  return tolva.get(blockListFragmentStoreState).follow(() =>
    runQuery(
      () =>
        BlockService.ListBlockedPlayers({
          entityId: toEntityId(userId),
          pageInfo: { pageSize: 0 },
        }),
      listBlockedPlayersResponse,
      { debugName: 'ListBlockedPlayers', transformResponse: transformListBlockedPlayerResponse },
    ),
  );
}
