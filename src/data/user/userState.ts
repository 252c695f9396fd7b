/*
 * Holds the signed-in user and gives the rest of the app its ways to read them. The store keeps
 * personas as ids, and userState joins these with the player info store, so a persona that loads
 * later appears without the user being seeded again. Hooks follow changes, while getUser reads the
 * present state once.
 */
import { createDefinedContext } from '#/base/createDefinedContext';
import { type Tolva, tolvaComputed, tolvaSingleton, useTolvaGet } from '#/state';
import type { Fragment, FragmentProps } from '../fragments/Fragment';
import { flatMap } from '../fragments/fragmentsState';
import { SingletonFragmentStore } from '../fragments/SingletonFragmentStore';
import type { PlayerInfo } from '../players/PlayerInfo';
import { playerInfoFragmentStoreState } from '../players/playerInfoState';
import type { UserRecord } from './UserRecord';

export class UserFragmentStore extends SingletonFragmentStore<UserRecord> {}

export const [userFragmentStoreState] = tolvaSingleton({
  debugName: 'userStateStoreState',
  create: (tolva) => new UserFragmentStore(tolva, { debugName: 'User' }),
});

/** The signed-in user, with the personas that have loaded. */
export const userState = tolvaComputed<FragmentProps<UserRecord<PlayerInfo>>>({
  debugName: 'userState',
  get: ({ get }) => {
    const { data, ...props } = get(userFragmentStoreState).get().toProps();
    // Without a user the remaining props, such as loading and error, are still passed on.
    if (!data) return props;
    // Personas that haven't loaded are left out, so the list may be empty or grow later.
    const personas = flatMap(get(playerInfoFragmentStoreState).getByIds(data.personas));
    return { ...props, data: { ...data, personas } };
  },
});

export const [UserContext, useUser] = createDefinedContext<FragmentProps<UserRecord<PlayerInfo>>>('User');

/** The user, for actions and stores: a reader that doesn't follow changes. */
export const getUser = (tolva: Tolva): FragmentProps<UserRecord<PlayerInfo>> => tolva.getUntracked(userState);

const userIdState = tolvaComputed({
  debugName: 'userId',
  // Reads the store directly instead of userState, so the id doesn't depend on personas loading.
  get: ({ get }) => get(userFragmentStoreState).get().data?.tokenInfo.userId,
});

/** The account id of the user; no data while nobody is signed in. */
export const useUserId = (): { data: string | undefined } => ({ data: useTolvaGet(userIdState) });

/**
 * False while no user is known, since undefined equals no id.
 */
export const useIsCurrentUser = (tovakPlayerId: string): boolean =>
  useTolvaGet(userState).data?.tovakPlayerId === tovakPlayerId;

/**
 * Undefined until there is a user. After that it gives the fragment, whose own data may still be
 * loading.
 */
export function getUserPlayerInfo(tolva: Tolva): Fragment<PlayerInfo> | undefined {
  const user = tolva.get(userState).data;
  return user && tolva.get(playerInfoFragmentStoreState).get(user.tovakPlayerId);
}
