import { useEffect } from 'react';
import type { FragmentsState } from '#/data/fragments/fragmentsState';
import { FragmentPatience } from '#/data/fragments/fragmentWaits';
import { usePresenceFragmentStore } from '#/presence/PresenceFragmentStore';
import { friendsListState, waitingForInitialPresence } from '#/social/friendsList/friendsListState';
import type { FriendsListSection } from '#/social/friendsList/sections';
import { useTolva } from '#/state';

type FriendsList = Omit<FragmentsState, 'data'> & { data?: FriendsListSection[] };

/**
 * The friends in sections. First they wait for presence, so that nobody jumps from one section into another, but not
 * for ever. What is shown stays through later loads and failures.
 */
export function useFriendsList(): FriendsList {
  const tolva = useTolva();
  const presence = usePresenceFragmentStore().get();
  const isPresenceSettled = !presence.loading && !presence.uninitialized;
  useEffect(() => {
    const stopWaiting = () => tolva.set(waitingForInitialPresence, false);
    const timer = setTimeout(stopWaiting, isPresenceSettled ? 0 : FragmentPatience.Page);
    return () => clearTimeout(timer);
  }, [tolva, isPresenceSettled]);

  const { data, loading, uninitialized, error } = tolva.get(friendsListState);
  const hasData = data !== undefined;
  return {
    data,
    hasData,
    error,
    loading: !hasData && Boolean(loading),
    uninitialized: !hasData && Boolean(uninitialized),
  };
}
