import { type Disposer, stopAll } from '#/base/Disposers';
import { friendRecosOrvelPlayerIdsState } from '#/presence/extraPlayers';
import type { Tolva } from '#/state';
import { friendRecoNudgeState } from './FriendRecoNudgeState';
import { friendRecommendationsFragmentStore } from './friendRecommendations';
import { inviteContextFragmentStoreState } from './inviteContexts';

/** Finds players whom the user may know, shows who of them is around, and why they or others were recommended. */
export function followRecommendations(tolva: Tolva): Disposer {
  const store = tolva.get(friendRecommendationsFragmentStore);
  // Its record takes a moment to read.
  tolva.get(friendRecoNudgeState);
  return stopAll(
    store.init(),
    tolva.get(inviteContextFragmentStoreState).init(),
    tolva.autorun(() => {
      const recos = store.get().data ?? [];
      tolva.set(friendRecosOrvelPlayerIdsState, new Set(recos.map(({ orvelPlayerId }) => orvelPlayerId)));
    }),
  );
}
