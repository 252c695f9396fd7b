import type { Disposer } from '#/base/Disposers';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { toSingletonFragmentResult } from '#/data/fragments/fragmentResults';
import { runQuery } from '#/data/runQuery';
import { listBlockedPlayersResponse } from '#/schema/socialGraph';
import type { Tolva } from '#/state';
import { keepCollection } from '../keepCollection';
import { blockListFragmentStoreState, transformListBlockedPlayerResponse } from './blockList';

/** Loads whom the user has blocked. */
export function followBlockList(tolva: Tolva, userId: string): Disposer {
  const { BlockService } = tolva.getUntracked(tovakBindingsState);
  return tolva.get(blockListFragmentStoreState).setSeedStrategy({
    fetch: async () => {
      const result = await runQuery(
        () =>
          BlockService.ListBlockedPlayers({
            entityId: { playerId: { id: userId } },
            pageInfo: { pageSize: 0 },
          }),
        listBlockedPlayersResponse,
        { debugName: 'ListBlockedPlayers', transformResponse: transformListBlockedPlayerResponse },
      );
      return toSingletonFragmentResult(result);
    },
    updater: keepCollection,
  });
}
