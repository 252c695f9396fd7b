import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect } from 'react';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import { toSingletonFragmentResult } from '#/data/fragments/fragmentResults';
import { runQuery } from '#/data/runQuery';
import { useUserId } from '#/data/user/userState';
import { listBlockedPlayersResponse } from '#/schema/socialGraph';
import { keepCollection } from '../keepCollection';
import { transformListBlockedPlayerResponse, useBlockListFragmentStore } from './blockList';

export const BlockListProvider = observer(function BlockListProvider({ children }: PropsWithChildren) {
  const { BlockService } = useTovakBindings();
  const store = useBlockListFragmentStore();
  const userId = useUserId().data;
  useEffect(() => {
    if (!userId) return undefined;
    return store.setSeedStrategy({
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
  }, [BlockService, store, userId]);
  return children;
});
