/*
 * Runs the mutual friends store for the current user while mounted, and renders the children
 * unchanged.
 */
import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect } from 'react';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import { useUserId } from '#/data/user/userState';
import { useMutualFriendsFragmentStore } from './mutualFriends';

export const MutualFriendsProvider = observer(function MutualFriendsProvider({
  children,
}: PropsWithChildren) {
  const { Friends } = useTovakBindings();
  const store = useMutualFriendsFragmentStore();
  const userId = useUserId().data;
  // What init returns becomes the effect's cleanup, run on unmount and before a start with another
  // user or service.
  useEffect(() => (userId ? store.init(Friends, userId) : undefined), [Friends, store, userId]);
  return children;
});
