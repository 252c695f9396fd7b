import { userFragmentStoreState } from '#/data/user/userState';
import { tolvaComputed, tolvaState } from '#/state';

type AccountIds = ReadonlySet<string>;

const nobody: AccountIds = new Set();

/** Filled by the list of recently met players. */
export const recentlyMetOrvelPlayerIdsState = tolvaState({
  debugName: 'recentlyMetOrvelPlayerIdsState',
  default: nobody,
  userBound: true,
});

/** Filled by the friend recommendations. */
export const friendRecosOrvelPlayerIdsState = tolvaState({
  debugName: 'friendRecosOrvelPlayerIdsState',
  default: nobody,
  userBound: true,
});

/** Everybody besides friends whose presence the user sees, by account id: first of all the user. */
export const extraPresenceOrvelPlayerIdsState = tolvaComputed<AccountIds>({
  debugName: 'extraPresenceOrvelPlayerIdsState',
  get: ({ get }) => {
    const user = get(userFragmentStoreState).get().data;
    return new Set([
      ...(user ? [user.tokenInfo.userId] : []),
      ...get(recentlyMetOrvelPlayerIdsState),
      ...get(friendRecosOrvelPlayerIdsState),
    ]);
  },
});
