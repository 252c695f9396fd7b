/*
 * Ties the functions that follow a user's social data to the lifetime of React components.
 * `createUserProvider` makes components that render their children unchanged and run such a
 * function in an effect. `OrvelFriendsProvider` adds a refetch of the lists on resume.
 */
import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect } from 'react';
import type { Disposer } from '#/base/Disposers';
import { useUserId } from '#/data/user/userState';
import { useTriggerOnResume } from '#/net/accessToken';
import { type Tolva, useTolva } from '#/state';
import { followBlockList } from './blocking/followBlockList';
import { followMutualFriends } from './mutualFriends';
import { followFriends, reseedSocialStores } from './notifications/followFriends';
import { followFriendRequests } from './requests/followFriendRequests';

/** Runs something for each user, while they are signed in. */
const createUserProvider = (follow: (tolva: Tolva, userId: string) => Disposer) =>
  observer(function UserBoundProvider({ children }: PropsWithChildren) {
    const tolva = useTolva();
    const userId = useUserId().data;
    // The disposer serves as the effect's cleanup: when the user changes, React runs it before
    // following the next one. Without a user nothing is followed.
    useEffect(() => (userId ? follow(tolva, userId) : undefined), [tolva, userId]);
    return children;
  });

const FriendsProvider = createUserProvider(followFriends);
export const FriendInvitesProvider = createUserProvider(followFriendRequests);
export const BlockListProvider = createUserProvider(followBlockList);
export const MutualFriendsProvider = createUserProvider(followMutualFriends);

export function OrvelFriendsProvider({ children }: PropsWithChildren) {
  const tolva = useTolva();
  const onResume = useTriggerOnResume();
  // What `onResume` returns becomes the cleanup, so it has to be a function or undefined.
  useEffect(() => onResume(() => void reseedSocialStores(tolva)), [onResume, tolva]);
  return <FriendsProvider>{children}</FriendsProvider>;
}
